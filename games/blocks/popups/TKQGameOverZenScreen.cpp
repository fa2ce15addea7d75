/*
 * Ends a Zen game in two stages: a short prelude, then the results with the current and best
 * scores. From there a held button hides the content to bare the board, and the restart button
 * drops the saved game and loads the scene anew. Holding fades the root group, while the stages
 * fade their own groups, so the two do not disturb each other.
 */
#include "games/blocks/popups/TKQGameOverZenScreen.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "economy/ads/AdsUIController.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/save/GameProgressManager.h"
#include "ui/windows/KVQWindow.h"

namespace Tessarock {

DESCRIBE(HoldTrigger, Component) {}
DESCRIBE(TKQGameOverZenScreen, Component) {
  REQUIRED(buttonRestartLevel, buttonReview, textScoreCurrent, textScoreBest, background,
           contentGroupRoot, contentGroupPrelude, contentGroupResults);
}

void TKQGameOverZenScreen::OnStart() {
  const auto* const player = SlabwisePlayer::Instance();
  // The player is null when the app's player is not the block puzzle's; the screen then stays as
  // it was laid out.
  if (!player) return;
  buttonRestartLevel->clicked.Add(this, &TKQGameOverZenScreen::OnClickRestartLevel);
  buttonReview->down.Add(this, &TKQGameOverZenScreen::OnReviewPointerDown);
  buttonReview->up.Add(this, &TKQGameOverZenScreen::OnReviewPointerUp);
  textScoreCurrent->SetText(AmountText(player->zenModeScoreCurrent));
  textScoreBest->SetText(Format("BEST: {0}", AmountText(player->zenModeScoreBest)));
  // The results come after 0.2 + 1 = 1.2 seconds.
  Sequence(this)
      .Append(Tween::Alpha(contentGroupPrelude->object(), 1, 0.2f))
      .Wait(1)
      .Call(this, &TKQGameOverZenScreen::ShowResults);
}

void TKQGameOverZenScreen::ShowResults() {
  contentGroupPrelude->object()->SetActive(false);
  contentGroupResults->object()->SetActive(true);
  Tween::Alpha(background->object(), 1, 0.5f);
  Tween::Alpha(contentGroupResults->object(), 1, 0.3f);
  // Last, so that the results come whatever becomes of it.
  AdsUIController::ShowBetweenLevels();
}

// Earlier fades are stopped first. Otherwise a release within 0.15 seconds of the press would
// leave two tweens pulling the same alpha towards 0 and 1.
void TKQGameOverZenScreen::FadeContent(float alpha) {
  Tween::KillAll(contentGroupRoot->object());
  Tween::Alpha(contentGroupRoot->object(), alpha, 0.15f);
}

void TKQGameOverZenScreen::OnClickRestartLevel() {
  // Has to come before the scene is loaded, so that the finished game's progress is gone by then.
  GameProgressManager::ClearProgress(GameMode::Zen);
  KVQWindow::CloseWindow(object());
  MetaGame().LoadScene(SceneType::GameMode02, false);
}

}  // namespace Tessarock
