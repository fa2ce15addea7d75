/*
 * Opens the list of experts as a power-up and keeps hold of that popup, so that a reminder can
 * make it free afterwards.
 */
#include "games/trivia/experts/QZRAskExpertButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "games/trivia/experts/QZRAskExpertPopup.h"
#include "games/trivia/round/QZRMainController.h"

DESCRIBE(QZRAskExpertButton, QZRPowerupButton) {}

bool QZRAskExpertButton::IsPowerupAvailable() const {
  // With a single answer left, an expert would have nothing to narrow down.
  return !QZRMainController::Instance()->IsPlayingChallenge() &&
         QZRMainController::getCurrentGame()->currentGameplayState.possibleAnswers().size() > 1;
}

void QZRAskExpertButton::OnPowerupSuccess() {
  popup_ = MetaGame().ShowPanelryFlyOut<QZRAskExpertPopup>();
  if (popup_) popup_->onRefundAction = Action(this, &QZRAskExpertButton::SetupButtonUI);
}

void QZRAskExpertButton::OnGivenByReminder(Action remindAgain) {
  if (!popup_) return;
  popup_->forceFree = true;
  // Replaces the refund action set in OnPowerupSuccess, so the button has to be set up again here
  // too, before the reminder returns.
  popup_->onRefundAction = Action(this, [this, remindAgain] {
    SetupButtonUI();
    remindAgain();
  });
}

std::string QZRAskExpertButton::GetFtuxText() const {
  return Localization::Localize("experts_ftux_tooltip",
                                "Ask an Expert when you are not sure. Try for free!");
}
