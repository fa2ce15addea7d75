/*
 * Shows the goals of the current Challenge level and offers to play on or to restart for a life.
 * The content fades in first and takes input only at the end of that. Restarting charges the life
 * at once, shows the loss, and then restarts the board and closes the window. The input flag of
 * the content group doubles as the guard against a second restart.
 */
#include "games/blocks/popups/TKQGameOverScreen.h"

#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/goals/GoalDisplayIcon.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/save/GameProgressManager.h"
#include "ui/windows/KVQWindow.h"

namespace Tessarock {

DESCRIBE(TKQGameOverScreen, Component) {
  REQUIRED(goalDisplayIconMoldkit, displayContainer, buttonKeepPlaying, buttonRestartLevel,
           labelLifeDeductionAmt, groupLabelLifeDeduction, background, contentGroup);
}

void TKQGameOverScreen::OnStart() {
  const auto* const game = GamePlay::Instance();
  // Without a level there are no goals to show, and the buttons stay unconnected.
  if (!game || !game->currentLevel) return;
  buttonKeepPlaying->clicked.Add(this, &TKQGameOverScreen::OnClickKeepPlaying);
  buttonRestartLevel->clicked.Add(this, &TKQGameOverScreen::OnClickRestartLevel);
  for (const Goal& goal : game->currentLevel->goals)
    SceneObject::Copy(goalDisplayIconMoldkit, displayContainer)
        ->Get<GoalDisplayIcon>()
        ->Initialize(goal);
  labelLifeDeductionAmt->SetText(Concat(SlabwiseGameEcon::Instance()->lifePenaltyGameOver));
  // The fades run one after the other, so input opens after 0.5 + 0.3 = 0.8 seconds.
  Sequence(this)
      .Append(Tween::Alpha(background->object(), 1, 0.5f))
      .Append(Tween::Alpha(contentGroup->object(), 1, 0.3f))
      .Call([this] { contentGroup->SetBlocksInput(true); });
}

void TKQGameOverScreen::OnClickKeepPlaying() {
  contentGroup->SetBlocksInput(false);
  KVQWindow::CloseWindow(object());
}

// The life and the lost board go in the same frame, so that a kill cannot part them.
void TKQGameOverScreen::OnClickRestartLevel() {
  // The flag is off once either button has been used, so a second tap during the animation cannot
  // take another life.
  if (!contentGroup->blocksInput()) return;
  contentGroup->SetBlocksInput(false);
  ++GamePlay::currentLevelFailCount;
  SlabwisePlayer::Instance()->DebitLife(SlabwiseGameEcon::Instance()->lifePenaltyGameOver);
  GameProgressManager::ClearProgress(GameMode::Challenge);

  SceneObject* const lost =
      SceneObject::Copy(groupLabelLifeDeduction, buttonRestartLevel->object());
  Tween::AnchoredY(lost, -180, 1.5f);
  // The end of this fade, at 0.5 + 0.5 = 1 second, triggers the restart. The move above would last
  // 1.5 seconds, so it is cut short when the copy is destroyed.
  Tween::Alpha(lost, 0, 0.5f).SetDelay(0.5f).OnComplete(this, [this, lost] {
    lost->Destroy();
    GamePlay::Instance()->Restart();
    KVQWindow::CloseWindow(object());
  });
}

}  // namespace Tessarock
