#pragma once
// Announces the level challenge: what to do, the prize, and how many prizes are left. Its
// EventWindow closes it and tells the handler.

#include "events/frame/kit/EventWindow.h"

class WGLevelChallengePopup : public EventPopup {
 public:
  Ref<Label> mainText, coinsRewardText, goldenCurrencyRewardText, winsRemainingText;
  Ref<Button> button_close;
  Ref<Button> button_play, buttonContinue;  // in the lobby; everywhere else
  Ref<Label> playButtonText;

  void OnClick_Close();
  void OnClick_Play();

  void OnCreated() override;
  void OnEnabled() override { UpdateUI(); }

 private:
  void UpdateUI();
};
