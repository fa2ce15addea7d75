/*
 * Shows a reward as an amount and a picture. Null changes nothing, so whoever has no reward must
 * hide the view himself.
 */
#include "events/frame/kit/RewardView.h"

#include "common/AmountText.h"
#include "economy/golden/GoldenCurrencyIcon.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventReward.h"

DESCRIBE(RewardView, Component) {
  REQUIRED(rewardImage, rewardAmount);
  FIELDS(rewIconCoins, rewIconFood, rewIconGoldenCurrency);
}

void RewardView::Show(const LDQEventRewardData* reward) {
  using enum LDQEventRewardType;
  if (!reward) return;
  // Set for every kind, so Spins get their new amount beside whatever picture was there before.
  rewardAmount->SetText(AmountText(reward->rewardQty));
  if (reward->rewardType == Coins) rewardImage->SetSprite(rewIconCoins);
  if (reward->rewardType == Food) rewardImage->SetSprite(rewIconFood);
  if (reward->rewardType == GoldenCurrency)
    rewardImage->SetSprite(rewIconGoldenCurrency ? rewIconGoldenCurrency
                                                 : GoldenCurrencyIcon::OfThisGame());
}
