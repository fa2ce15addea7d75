/*
 * Brings a tile into its slot in a column, by a fall from above or by growing on the spot. Init
 * and InitBottom set the column first, which Column, RowIndex and HideTile rely on. Both entrances
 * share one flag, so only the first move of a tile fades it in or starts it from nothing.
 */
#include "games/rescue/tiles/PWQGameTile.h"

#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "games/rescue/board/PWQGameColumn.h"

#include <algorithm>
#include <cmath>

namespace Pawlexa {

DESCRIBE(PWQGameTile, Component) {
  FIELDS(fallSpeed);
}

void PWQGameTile::Init(float startingHeight, PWQGameColumn* myColumn, bool initial, bool moveUp) {
  column = myColumn;
  FallToPosition(startingHeight, initial, moveUp);
}

void PWQGameTile::InitBottom(PWQGameColumn* myColumn) {
  column = myColumn;
  ExpandToPosition();
}

void PWQGameTile::FallToPosition(float yPos, bool initial, bool moveUp) {
  const Vec2 from = object()->position();
  // A fall of 1000 units at a speed of 2000 takes 0.5 s; a move up takes the same time from any
  // distance.
  FallAnimationDuration = moveUp ? 0.35f : std::hypot(from.x, from.y - yPos) / fallSpeed;
  GetOrAdd<FadeGroup>();
  if (!std::exchange(initialised, true)) Tween::Alpha(object(), 1, FallAnimationDuration).From(0.f);
  // An earlier fall would pull the tile towards its old slot, so it ends before the new one
  // starts.
  Tween::KillAll(object(), "fall");
  Tween::Move(object(), {0, yPos}, FallAnimationDuration)
      .SetEase(initial ? Ease::kOutQuad : Ease::kInSine)
      .SetName("fall");
}

void PWQGameTile::ExpandToPosition() {
  if (!std::exchange(initialised, true)) object()->SetScale(0);
  Tween::Scale(object(), 1, 0.35f).SetEase(Ease::kInSine);
}

void PWQGameTile::StandAt(float yPos) {
  Tween::KillAll(object(), "fall");
  object()->SetPosition({0, yPos});
}

void PWQGameTile::SetDimension(float width, float height) {
  // Kept from the first call only, as later ones would measure a size that was already changed.
  if (!defaultTileSize) defaultTileSize = object()->size();
  object()->SetSize({width, height});
}

void PWQGameTile::HideTile() {
  Column()->RemoveTile(this);
  object()->SetActive(false);
}

PWQGameColumn* PWQGameTile::Column() const {
  return static_cast<PWQGameColumn*>(column.get());
}

int PWQGameTile::RowIndex() const {
  if (!column) return -1;
  // The index is the place in the column's list, so it drops by one when a tile below is removed;
  // ask again rather than keep it.
  const auto& tiles = Column()->myTiles;
  const auto found = std::ranges::find(tiles, this, &Ref<PWQGameTile>::get);
  return found == tiles.end() ? -1 : int(found - tiles.begin());
}

}  // namespace Pawlexa
