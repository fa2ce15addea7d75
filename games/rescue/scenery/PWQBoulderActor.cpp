/*
 * Rolls the boulder across the columns at constant speed and reports the front tile of each filled
 * column as it is reached. The times of contact are worked out beforehand from positions, so there
 * is no collision test, and a tile that moves later is still reported at its old time.
 */
#include "games/rescue/scenery/PWQBoulderActor.h"

#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Particles.h"
#include "games/rescue/board/PWQGameColumn.h"

namespace Pawlexa {

DESCRIBE(PWQBoulderActor, Component) {
  REQUIRED(boulderRoot, boulderImage);
  FIELDS(boulderEfx, animationDuration);
}

void PWQBoulderActor::ExecuteAction(const std::vector<Ref<PWQGameColumn>>& columnList,
                                    const SceneObject* columnParent,
                                    Callback<void(PWQGameTile*)> onTileCollide, Action onComplete) {
  std::vector<Ref<PWQGameTile>> tiles;
  for (const auto& column : columnList)
    if (!column->myTiles.empty()) tiles.push_back(column->myTiles.front());

  const float width = boulderImage->object()->width();
  const float left = -columnParent->pivot().x * columnParent->width();
  const float from = columnParent->ToWorld({left - width, 0}).x;
  const float to = columnParent->ToWorld({left + columnParent->width() + width, 0}).x;
  // With no tiles at all, the boulder still rolls, at the height of the column parent.
  const float y = (tiles.empty() ? columnParent : tiles.front()->object())->worldPosition().y;
  boulderRoot->SetWorldPosition({from, y});

  Sequence roll(this);
  roll.Append(Tween::WorldX(boulderRoot, to, animationDuration).SetEase(Ease::kLinear))
      .Join(Tween::Shake(boulderImage->object(), 5, animationDuration, 50, Shaking::kSteady));
  for (const Ref<PWQGameTile>& tile : tiles) {
    // Contact comes half a boulder before the tile's origin. Rolling from -600 to 600 in 1.5
    // seconds with width 100, a tile at 0 is met at -50, after 550 / 1200 * 1.5 = 0.6875 seconds.
    const float contact = tile->object()->ToWorld({-width / 2, 0}).x;
    roll.Insert(0, Tween::Delay(this, (contact - from) / (to - from) * animationDuration,
                                [tile, onTileCollide] {
                                  if (tile && onTileCollide) onTileCollide(tile);
                                }));
  }
  roll.OnComplete(std::move(onComplete));
}

}  // namespace Pawlexa
