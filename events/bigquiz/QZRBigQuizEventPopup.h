#pragma once
// The window of the Big Quiz: how far the player is and until when, or the prize to collect.

#include "events/frame/goal/PrizePopup.h"

class QZRBigQuizEventPopup : public PrizePopup {
 public:
  Ref<Label> descText, progressText, rewardText, contineButtonText;
  Ref<Image> fillBar;
  Ref<Button> continueButton;
  Ref<Counter> gemAnim;
  std::string prizeSign;  // before the prize that is ready

  void Collect();
  void OnEnabled() override { SetupUI(); }

 private:
  void SetupUI();
};
