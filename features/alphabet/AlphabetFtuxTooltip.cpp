#include "features/alphabet/AlphabetFtuxTooltip.h"

#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "ui/windows/OneAtATime.h"
#include "words/board/WordRegion.h"

DESCRIBE(AlphabetFtuxTooltip, Component) {
  REQUIRED(button, toolTipPick);
}

Routine AlphabetFtuxTooltip::ShowAt(Ref<SceneObject> tile) {
  co_await Seconds(0.5);
  co_await While([&tile] { return tile && OneAtATime::MustWait(); });
  if (!tile) co_return;
  if (const SceneObject* const look = MoldkitLoader::LoadMoldkit("AlphabetTile", "alphabetTooltip"))
    SceneObject::Copy(look, WordRegion::instance()->SafeTransform())
        ->Get<AlphabetFtuxTooltip>()
        ->Setup(*tile);
}

// As wide as the board, above the tile's line.
void AlphabetFtuxTooltip::Setup(const SceneObject& tile) {
  const Vec2 top = tile.ToWorld({0, tile.height() / 2});
  object()->SetSize({WordRegion::instance()->getSafeAreaRect().size().x, object()->height()});
  object()->SetWorldPosition({object()->worldPosition().x, top.y + toolTipPick->height()});
  toolTipPick->SetWorldPosition({top.x, toolTipPick->worldPosition().y});
  OneAtATime::Begin(*object());
  Tween::Alpha(object(), 1, 0.25f).From(0);
  button->clicked.Add(this, [this] { object()->Destroy(); });
  object()->DestroyAfter(3);
}
