#pragma once
// The window of hint mania, and the small button beside the hint button that leads to it while a
// prize waits.

#include "events/frame/goal/GoalPopup.h"

class HintManiaEventPopup : public GoalPopup {
 public:
  std::vector<Ref<PrizeView>> chances;  // what a hint may win

  void OnEnabled() override;

 protected:
  void OnClick_PlayButton() override;
  void OnClick_CollectButton(bool) override;
};

class HintManiaGameplayButton : public Component {
 public:
  Ref<Button> hintManiaButton;

  void CheckShowButton();
  void OnCreated() override;
  void OnEnabled() override { CheckShowButton(); }
};
