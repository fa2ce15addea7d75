#pragma once
// The head of the store in a game with the loyalty programme: the player's level and the way to the
// next. It counts a purchase's points and announces a new level. A tap explains the levels.

#include "economy/counters/CurrencyParticles.h"

struct PurchaseModel;

// Points have no counter that could be told of them.
class BonusRewardCurrencyParticles : public CurrencyParticles {};

class WGBonusRewardsStoreDisplay : public Component {
 public:
  Ref<Label> playerBonusPointsText, playerBonusLevelText;
  Ref<Button> bonusRewardInfoButton;
  Ref<BonusRewardCurrencyParticles> brcParticles;
  Ref<SceneObject> progressFill;

  void OnInfoPressed();
  void SetText(const PurchaseModel&);

  void OnCreated() override;

 private:
  void ShowProgress(int progress);

  // What it last showed.
  int currentBonusRewardPoints = 0, currentBonusRewardLevel = 0, currentDisplayPoints = 0;
};
