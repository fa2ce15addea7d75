#pragma once
// The end of a level that was given up: back to the lobby, or on to another phrase for the fee.

#include "engine/scene/Component.h"

class SWQLevelFailDisplay : public Component {
 public:
  Ref<FadeGroup> canvasGroup;
  Ref<Label> starsEarnedLabel, entryCostText;
  Ref<Button> buttonQuit, buttonPlayAgain;

  void Show();
  void Hide() { object()->SetActive(false); }

  void OnCreated() override;

 private:
  void ShowEntryCost();
  void Quit();
  void PlayAgain();
};
