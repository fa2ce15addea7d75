#pragma once
// The power-up that leads to the experts of a question. It costs nothing by itself: gems are taken
// when one of them answers.

#include "games/trivia/powerups/QZRPowerupButton.h"

class QZRAskExpertPopup;

class QZRAskExpertButton : public QZRPowerupButton {
 public:
  QZRAskExpertButton() : QZRPowerupButton(QZRPowerupType::ASK_EXPERT) {}
  bool IsPowerupAvailable() const override;
  void OnGivenByReminder(Action remindAgain) override;

 protected:
  std::string_view pref_ftux_shown_key() const override { return "ftux_ask_expert_shown"; }
  void OnPowerupSuccess() override;
  std::string GetFtuxText() const override;
  bool IsEligibleToShowInQOTD() const override { return false; }

 private:
  Ref<QZRAskExpertPopup> popup_;
};
