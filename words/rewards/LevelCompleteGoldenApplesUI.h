#pragma once
// What the level-complete popup tells about golden apples won on top: for a challenging level, and
// by a pet that was fed.

#include "words/completion/CompletionPart.h"

class Button;
class Label;

class LevelCompleteGoldenApplesUI : public CompletionPart {
 public:
  Ref<SceneObject> goldenApplesGroup_difficulty, goldenApplesGroup_pets, petFtuxGroup;
  Ref<Label> goldenApplesBonus_difficulty, goldenApplesBonus_pets, petFtuxDescription;
  Ref<Button> difficultySettingButton, petFtuxOkButton;

  void Setup(LevelCompletePopup& popup) override;
  void SetupDifficultySettingUI();
  void SetupPetsUI();

  void OnCreated() override;

 private:
  Routine ExplainPet();
};
