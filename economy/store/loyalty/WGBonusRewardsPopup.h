#pragma once
// The levels of the loyalty programme and what each brings, with an explanation behind the table.

#include "engine/scene/Component.h"

struct BonusRewardsContainer;

class WGBonusRewardsRow : public Component {
 public:
  Ref<Label> levelText, goldenCurrencyText, gemText, coinText;
  Ref<SceneObject> ownMark;  // on the row of the player's level

  void Show(const BonusRewardsContainer& tier, bool own);
};

class WGBonusRewardsPopup : public Component {
 public:
  Ref<WGBonusRewardsRow> rowObject;  // the first row; the others are copies
  Ref<SceneObject> rowParent;
  Ref<Button> infoButton, closeButton, infoPopupCloseButton;
  Ref<SceneObject> primaryPopup, infoPopup;
  Ref<Label> bonusLevelText, bonusPointsText;
  Ref<SceneObject> progressFill;

  void OnStart() override;

 private:
  void ShowInfo(bool info);
};
