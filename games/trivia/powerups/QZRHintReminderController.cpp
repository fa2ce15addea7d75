/*
 * Runs the reminder from the start of a question to the tap that ends it. OnQuestionBegin checks
 * the conditions, ShowPopup makes the power-ups free, lights them up and stops the timer, and
 * OnReminderHintUsed takes it back. The free state and the extra click action live on the buttons
 * themselves, so whatever ShowPopup sets there has to be cleared there.
 */
#include "games/trivia/powerups/QZRHintReminderController.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/powerups/QZRPowerupButton.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>

DESCRIBE(QZRHintReminderController, Component) {}
DESCRIBE(QZRHintReminderPopup, Popup) {
  REQUIRED(toolTipParent);
  FUNCTIONS(Dismiss);
}
static const SceneManager<QZRHintReminderController> hintReminderManager(
    kTrivia, "QZRHintReminderController", SceneType::Game, 51);

void QZRHintReminderPopup::OnEnabled() {
  Tween::Alpha(object(), 1, 0.1f).From(0);
}

void QZRHintReminderPopup::StandAt(SceneObject* place) {
  place_ = place;
  // Places it at once, without waiting for the next update.
  OnUpdate();
}

void QZRHintReminderPopup::OnUpdate() {
  if (place_) toolTipParent->SetWorldPosition(place_->worldPosition());
}

int QZRHintReminderController::numTimesSeen() {
  return CKeystash::GetInt(numShownLookupKey);
}

int QZRHintReminderController::lastLevelSeen() {
  // The reminder keeps no level of its own. It shares the one of the last power-up use, which
  // OnQuestionBegin also writes, so either of them starts the wait anew.
  return QZRPowerupButton::lastLevelAnyPowerupUsed();
}

bool QZRHintReminderController::CheckValid() {
  const QZREcon& econ = QZREcon::Get();
  return econ.hintReminderEnabled &&
         GameEcon::IsEnabledAndLevelMet(App::Player()->level(), econ.hintReminderUnlockLevel) &&
         numTimesSeen() < econ.hintReminderMaxViews;
}

void QZRHintReminderController::OnStart() {
  QZRMainController::Instance()->OnQuestionBegin.Add(this,
                                                     &QZRHintReminderController::OnQuestionBegin);
}

// Knobs can move it to a level where there is nothing to tap yet, or where a tutorial has the word.
static bool HasRoom(int level) {
  const std::vector<QZRPowerupButton*> buttons = QZRGameplayUI::Instance()->getPowerupButtons();
  // The first button must be eligible, and no button may have its tutorial at this level: a
  // tutorial at level 12 rules out level 12, but not 13. The list must hold at least one button.
  return buttons.front()->IsEligible() && std::ranges::none_of(buttons, [level](const auto* one) {
           return one->powerup.econ().ftuxLevel == level;
         });
}

void QZRHintReminderController::OnQuestionBegin(QZRQuizProgress& prog) {
  const int level = App::Player()->level();
  // With an interval of 3 and the last use at level 17, level 19 is too early and level 20 passes.
  // The interval counts as at least 1, so a knob of 0 cannot bring the reminder twice at one
  // level.
  if (!CheckValid() || QZRMainController::entryType() != QZRMainControllerEntry::normal ||
      prog.isEventQuiz() ||
      level - lastLevelSeen() < std::max(1, QZREcon::Get().hintReminderLevelInterval) ||
      !HasRoom(level))
    return;
  ShowPopup();
  prog.InjectTrackingInfo("Hint Reminder", true);
  CKeystash::SetInt(numShownLookupKey, numTimesSeen() + 1);
  QZRPowerupButton::SetLastLevelAnyPowerupUsed(level);
}

void QZRHintReminderController::ShowPopup() {
  if (CompanyDevices::CompanyDevice() && QZRMainController::QAHACK_HURRY) return;
  // This method is also handed on as a callback, and by then the question may no longer be waiting
  // for an answer.
  if (!QZRMainController::getCurrentGame()->currentGameplayState.awaitsAnswer()) return;
  QZRGameplayUI& screen = *QZRGameplayUI::Instance();
  std::vector<SceneObject*> lifted;
  for (QZRPowerupButton* const button : screen.getPowerupButtons()) {
    // Set before the refresh, so that UpdateButton already finds the button free.
    button->powerup.forceFree = true;
    button->UpdateButton();
    button->supplmentalOneTimeOnClickAction =
        Action(this, [this, button] { OnReminderHintUsed(button); });
    // Every button is made free, but only those that can be used are lifted into the spotlight.
    if (button->IsEligible()) lifted.push_back(button->object());
  }
  popup_ = MetaGame().ShowPanelryMonolith<QZRHintReminderPopup>();
  if (popup_) popup_->StandAt(screen.rerollButton->object()->parent());
  QZRPowerupButton::Spotlight(lifted);
  screen.StopTimer();
}

void QZRHintReminderController::OnReminderHintUsed(QZRPowerupButton* pressedButton) {
  // A new question brings its buttons and starts its clock by itself.
  const bool goesOn = pressedButton->powerup.type != QZRPowerupType::REROLL_QUESTION;
  for (QZRPowerupButton* const button : QZRGameplayUI::Instance()->getPowerupButtons()) {
    // All buttons were made free, so all are reset, not just the pressed one. Otherwise the others
    // would stay free after the reminder.
    button->powerup.forceFree = false;
    button->supplmentalOneTimeOnClickAction = {};
    if (goesOn && button != pressedButton) button->UpdateButton();
  }
  pressedButton->OnGivenByReminder({this, &QZRHintReminderController::ShowPopup});
  GameMaskOverlay::Instance()->CloseOverlay(true);
  // Takes up the quiz that ShowPopup had halted by stopping the timer.
  if (goesOn) QZRMainController::Instance()->StartQuiz();
  if (popup_) popup_->Dismiss();
}
