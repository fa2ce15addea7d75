/*
 * A component that draws itself from the multiplier's manager on start and after a successful
 * purchase.
 */
#pragma once
// Sells the next step of the multiplier for golden apples.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

#include <string_view>

class WGGoldenMultiplierPopup : public Component {
 public:
  static constexpr float BASE_HEIGHT = 1060, BONUSUI_HEIGHT = 150, BONUSUI_SPACE = 20;

  Ref<Label> multiplierText, addMultiplierButtonText, addMultiplierButtonCostText;
  Ref<SceneObject> addMultiplierButtonCostGroup, notEnoughTooltip;
  Ref<Button> addMultiplierButton, closeButton;
  // This and bonusMoldkit are patterns: the code only copies them, and fills or destroys the
  // copies.
  SceneObject* flourishParticle = nullptr;
  SceneObject* bonusMoldkit = nullptr;
  Ref<SceneObject> bonusesParent, mainUI;
  SpriteRef subs, difficulty;

  void UpdateUI();

  void OnCreated() override;
  void OnStart() override { UpdateUI(); }

 private:
  bool FillBonus(Ref<SceneObject>& row, float points, const SpriteRef& icon, std::string_view text);
  void Buy();
  Routine TellNotEnough();

  // Empty until FillBonus first meets such a bonus, then kept for the next update.
  Ref<SceneObject> subsBonusUI, difficultyBonusUI;
};
