#pragma once
// The tutorial on the board: the player is led to two words that carry the sun or moon, and is then
// shown the bar of stars. The helper stands in the game scene and opens the window.

#include "app/KestrelSingleton.h"
#include "features/daily/tutorial/DailySpotlight.h"
#include "ui/windows/Popup.h"

#include <string>

class DailyChallengeTutorialGameplayHelper
    : public KestrelSingleton<DailyChallengeTutorialGameplayHelper> {
 public:
  void ShowFirstWord() { StartRoutine(wait_ShowFTUX()); }
  void HandleGameplayTutorialComplete();

 private:
  Routine wait_ShowFTUX();
};

class DailyChallengeTutorialGameplayWindow : public Popup {
 public:
  void CloseWindow() { Close(); }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  static int& state();
  void OnWordFound(const std::string& foundWord);
  void OnGotItClicked();
  void ProgressSoon();
  void Progress();
  void AskForWord(const std::string& text);
  void ShowStars();

  std::string currentTargetWord;  // empty: any word leads on
  DailySpotlight spotlight_;
};
