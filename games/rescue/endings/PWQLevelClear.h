#pragma once
// The level is won: who was rescued, how far the chapter has come, and the way to the next level.

#include "engine/scene/Component.h"

class PWQLevelClear : public Component {
 public:
  Ref<SceneObject> upperGroup, centerGroup, levelDisplay, chapterDisplay, petCapturedTransform;
  Ref<Label> chapterText, progressText, journalButtonText;
  Ref<Image> progressSlider;
  SceneObject* petCapturedMoldkit = nullptr;
  Ref<Button> continueButton, journalButton;

  void OnContinueButtonClicked();
  void OnJournalButtonClicked();

  void OnStart() override;

 private:
  void ShowPercent(int percent);
  Routine Reveal(float initial, float current);

  std::vector<Ref<SceneObject>> petDisplayList;
};
