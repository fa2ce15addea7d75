#pragma once
// What the level-complete popup tells about golden apples that were won besides those for words:
// by the multiplier, for a challenging level, and by a pet that was fed.

#include "words/completion/CompletionPart.h"

class GoldenCurrencyCollectAnimationInstantiator;

class LevelCompleteGoldenApplesUI : public CompletionPart {
 public:
  Ref<SceneObject> goldenMultiplierGroup, goldenApplesGroup_difficulty, goldenApplesGroup_pets,
      petFtuxGroup;
  Ref<Label> goldenMultiplierBonusApples, goldenApplesBonus_difficulty, goldenApplesBonus_pets,
      petFtuxDescription;
  Ref<Button> difficultySettingButton, petFtuxOkButton;
  Ref<GoldenCurrencyCollectAnimationInstantiator> collector;

  void Setup(LevelCompletePopup& popup) override;
  void Play() override;
  void SetupDifficultySettingUI();
  void SetupPetsUI();

  void OnCreated() override;

 private:
  Routine PlayGoldenCurrencyGet(int amount);
  Routine ExplainPet();
};
