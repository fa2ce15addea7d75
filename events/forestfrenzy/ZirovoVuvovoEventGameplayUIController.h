#pragma once
// Counts the player's shovels below Forest Frenzy's button in a level, while it has one there.

#include "app/KestrelSingleton.h"

class TweenCoinsText;

class ZirovoVuvovoEventGameplayUIController
    : public KestrelSingleton<ZirovoVuvovoEventGameplayUIController> {
 public:
  SceneObject *glowMoldkit = nullptr, *currencyTextDisplayMoldkit = nullptr;

  bool IsFeaturedGameEvent() const;
  void UpdateCurrency(int from, int to);
  void RefreshUI();

  void OnStart() override;

 private:
  bool Place();  // whether it is to be seen

  Ref<SceneObject> eventButton, _CurrencyTextDisplayGroup;
  Ref<TweenCoinsText> _ShovelsTweenText;
};
