#pragma once
// The windows of buy a vowel: the five buttons that lie over the wheel in a level, and the
// explanation that the lobby opens.

#include "engine/data/Decimal.h"
#include "events/frame/kit/EventWindow.h"

#include <vector>

class Cell;
class GameMaskOverlay;
class LineWord;

class WGBuyAVowelEventVowelButton : public Component {
 public:
  Ref<Button> button;
  Ref<Label> costText;
  Ref<SceneObject> coinIcon;

  // A cost below 0 is free; with 0 there is nothing to buy.
  void Setup(char letter, const Decimal& cost, Callback<void(char)> callback);
  void OnCreated() override;

 private:
  char letter_ = 0;
  Callback<void(char)> callback_;
};

class WGBuyAVowelEventPopup : public EventPopup {
 public:
  using Places = std::vector<std::pair<Ref<LineWord>, Ref<Cell>>>;

  Ref<WGBuyAVowelEventVowelButton> aButton, eButton, iButton, oButton, uButton;

  // By how often the vowel stands on the wheel, however many tiles it reveals.
  static Decimal GetCostForVowel(char vowel, const Places& cells);
  void OnVowelClicked(char vowel);
  void Close();

  void OnStart() override;
  void OnDisabled() override;

 private:
  WGBuyAVowelEventVowelButton& ButtonOf(char vowel) const;
  void SetupButtons();
  void AutoClose();
  void StepAside();

  Ref<GameMaskOverlay> overlay_;  // while it holds this window and the board
  bool closing_ = false;
};

class WGBuyAVowelInfoPopup : public EventPopup {
 public:
  Ref<Label> timerText;

  void OnCreated() override;

 private:
  void UpdateEventTimer();
};
