/*
 * Shows a short-lived bubble next to a letter tile on the board. ShowAt waits until the board is
 * free, copies the template and hands it to Setup, which starts the fade and the timer; Place then
 * runs each late update and removes the bubble once the tile is gone.
 */
#include "features/alphabet/AlphabetFtuxTooltip.h"

#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "events/board/CellThing.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/windows/OneAtATime.h"
#include "words/board/WordRegion.h"

#include <algorithm>

DESCRIBE(AlphabetFtuxTooltip, Component) {
  REQUIRED(button, toolTipPick);
}

Routine AlphabetFtuxTooltip::ShowAt(Ref<CellThing> tile) {
  co_await Seconds(0.5);
  // A tile that vanishes ends the wait too; the next line then gives up.
  co_await While([&tile] { return tile && OneAtATime::MustWait(); });
  if (!tile || !tile->onBoard()) co_return;
  if (const SceneObject* const look = MoldkitLoader::LoadMoldkit("AlphabetTile", "alphabetTooltip"))
    SceneObject::Copy(look, WordRegion::instance()->SafeTransform())
        ->Get<AlphabetFtuxTooltip>()
        ->Setup(*tile);
}

void AlphabetFtuxTooltip::Setup(CellThing& tile) {
  tile_ = &tile;
  Place();
  OneAtATime::Begin(*object());
  Tween::Alpha(object(), 1, 0.25f).From(0);
  button->clicked.Add(this, [this] { object()->Destroy(); });
  object()->DestroyAfter(3);
}

// Beside the tile's line and within the board, whatever shape the screen takes.
void AlphabetFtuxTooltip::Place() {
  // A board 800 wide gives a bubble of 800, one of 1400 a bubble of 1000.
  constexpr float kWidest = 1000;
  if (!tile_ || !tile_->onBoard()) return object()->Destroy();
  const Rect board = WordRegion::instance()->safeAreaWithinParent->worldRect();
  object()->SetSize({std::min(board.w, kWidest), object()->height()});
  DynamicToolTip::StandOver(*object(), *toolTipPick, *tile_->object(), toolTipPick->height(),
                            board);
}
