#pragma once
// The cards on which single rewards are shown, in the gift popup and wherever else pets' cards are
// won. Their templates are "features/gifts/Coins", "PetCoins", "Food", "Dice", "Golden" and
// "PetCard".

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

struct PetCardInfo;

class GiftRewardUI_Coins : public Component {
 public:
  Ref<Label> rewardValue;

  virtual void Setup(const Decimal& value);
};

class GiftRewardUI_PetCoins : public GiftRewardUI_Coins {};
class GiftRewardUI_Food : public GiftRewardUI_Coins {};
class GiftRewardUI_Dice : public GiftRewardUI_Coins {
 public:
  Ref<Label> rewardName;  // often a single one

  void Setup(const Decimal& value) override;
};
class GiftRewardUI_GoldenCurrency : public GiftRewardUI_Coins {};

// A pet, with a bar that fills towards its next level.
class GiftRewardUI_PetCard : public Component {
 public:
  Ref<Label> cardName, level, upgradeProgress;
  Ref<Image> petCardIcon, progressBar, upgradeFill;
  Ref<SceneObject> levelGroup, upgradeArrow;
  SpriteRef upgradeSp, inProgressSp;

  static float Progress(const PetCardInfo& pet, const Decimal& cards);  // 0 to 1

  void Setup(const PetCardInfo& pet, const Decimal& progressStartBalance);
  void OnPetCardRewardAction(const PetCardInfo& pet, float endProgressValue);
  void ResetUI();

 private:
  void ShowProgress(float progress);
};
