#pragma once
// On the card that ends a level of a pack: how far the pack has come, and after its last level the
// word that it is complete.

#include "words/completion/CompletionPart.h"

class CategoryPackProgressMeter;

class CategoryPackCompleteDisplay : public CompletionPart {
 public:
  Ref<CategoryPackProgressMeter> catPackMeterInstance;
  Ref<FadeGroup> messageGroup, messageTextGroup, messageIcon;
  float heightForMessage = 0;  // to which the card grows

  void Setup(LevelCompletePopup& popup) override;
  void ShowProgressMeter(bool isChapterComplete, bool isPackComplete);
  void OnPackCompleteClicked();
  void ShowPackCompleteMessage();
  void OnContinueClicked();

 private:
  Ref<LevelCompletePopup> levelCompletePopup;
};
