#include "games/trivia/experts/QZRAskExpertButton.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "games/trivia/experts/QZRAskExpertPopup.h"
#include "games/trivia/round/QZRMainController.h"

using This = QZRAskExpertButton;
static const auto described = Describe<This, QZRPowerupButton>("QZRAskExpertButton");

bool This::IsPowerupAvailable() const {
  return !QZRMainController::Instance()->IsPlayingChallenge();
}

void This::OnPowerupSuccess() {
  popup_ = MetaGame().ShowPanelryFlyOut<QZRAskExpertPopup>();
  if (popup_) popup_->onRefundAction = Action(this, &This::SetupButtonUI);
}

void This::OnGivenByReminder(Action remindAgain) {
  if (!popup_) return;
  popup_->forceFree = true;
  popup_->onRefundAction = Action(this, [this, remindAgain] {
    SetupButtonUI();
    remindAgain();
  });
}

std::string This::GetFtuxText() const {
  return Localization::Localize("experts_ftux_tooltip",
                                "Ask an Expert when you are not sure. Try for free!");
}
