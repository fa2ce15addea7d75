/*
 * Presents the current level with an icon for each goal, and offers the way back to the lobby or
 * on into play. Init runs on enabling and leaves the popup untouched when there is no current
 * level. To proceed is simply to close. If the player may not play yet, the offer of lives is
 * asked for first, with a callback that shows this popup again.
 */
#include "games/blocks/popups/TKQLevelIntroPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/goals/GoalDisplayIcon.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/popups/TKQOutOfLivesPopup.h"
#include "games/blocks/screens/TKQGotoSceneButton.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "ui/windows/KVQWindow.h"

namespace Tessarock {

DESCRIBE(TKQLevelIntroPopup, Component) {
  REQUIRED(levelLabel, goalDisplayIconMoldkit, displayContainer, buttonClose, buttonProceed);
}

void TKQLevelIntroPopup::OnCreated() {
  buttonClose->clicked.Add(this, &TKQLevelIntroPopup::OnCloseClicked);
  buttonProceed->clicked.Add(this, &TKQLevelIntroPopup::OnProceedClicked);
}

void TKQLevelIntroPopup::Init() {
  const auto* const game = GamePlay::Instance();
  if (!game || !game->currentLevel) return;
  levelLabel->SetText(Format("LEVEL {0}", game->currentLevel->levelId));
  for (const Goal& goal : game->currentLevel->goals) {
    auto* const icon =
        SceneObject::Copy(goalDisplayIconMoldkit, displayContainer)->Get<GoalDisplayIcon>();
    icon->object()->SetScale(0.9f);
    icon->Initialize(goal);
    if (IsFirstTimeGoalShown(goal)) icon->EnableNewText();
  }
}

bool TKQLevelIntroPopup::IsFirstTimeGoalShown(const Goal& goal) {
  // A goal type without a tutorial step is never marked as new. The others are, until the player's
  // status for their step is set.
  const FtuxId step = TKQFtuxData::StepOfGoal(goal.goalType);
  return step != FtuxId::NONE && !SlabwisePlayer::Instance()->GetFtuxStatus(step);
}

void TKQLevelIntroPopup::OnCloseClicked() {
  // Taps while the window is already leaving are ignored, so the lobby is not loaded twice.
  if (Get<KVQWindow>()->leaving()) return;
  MetaGame().LoadScene(SceneType::Lobby, false);
  KVQWindow::CloseWindow(object());
}

void TKQLevelIntroPopup::OnProceedClicked() {
  if (Get<KVQWindow>()->leaving()) return;
  if (!TKQGotoSceneButton::CanProceedToGame()) {
    // Back among the main windows, also when the store is open by then.
    if (auto* const popup = MetaGame().ShowNext<TKQOutOfLivesPopup>())
      popup->Init([] {
        WindowRoutes::Windows().Show(TypeName<TKQLevelIntroPopup>(), false, WindowRoutes::kMain);
      });
  }
  KVQWindow::CloseWindow(object());
}

}  // namespace Tessarock
