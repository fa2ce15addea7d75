#pragma once
// The count of the player's letters, on the level's event button while that shows the letter bank.

#include "app/KestrelSingleton.h"

class TweenCoinsText;

class LetterBankEventGameplayUIController
    : public KestrelSingleton<LetterBankEventGameplayUIController> {
 public:
  SceneObject* glowMoldkit = nullptr;
  Ref<SceneObject> currencyTextDisplayGroup;
  Ref<TweenCoinsText> tweenCoinsText;

  static bool IsFeaturedGameEvent();
  void RefreshUI();
  void UpdateCurrency(int from, int to);

  void OnStart() override;
  void OnLateUpdate() override;

 private:
  bool ShowIfFeatured();

  Ref<SceneObject> eventButton, glowEffect;
};
