/*
 * Copies amounts, discount, prices and end time from the one handler instance into the window
 * whenever it is enabled. SetupSale tests that the instance exists; SetRewardAmounts and
 * SetupReady use it directly, so a call from elsewhere needs that test first.
 */
#include "events/superbundle/SuperBundleEventPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "events/superbundle/SuperBundleEventHandler.h"

DESCRIBE(SuperBundleEventPopup, OfferPopup) {}

bool SuperBundleEventPopup::usesGems() const {
  return MetaGame().SuperBundleUsesGems();
}

void SuperBundleEventPopup::SetupSale() {
  if (!SuperBundleEventHandler::Instance) return;  // the window is about to close
  SetRewardAmounts();
  SetupReady();
}

void SuperBundleEventPopup::SetRewardAmounts() {
  ShowRewards(SuperBundleEventHandler::Instance->GetCoinReward(),
              SuperBundleEventHandler::Instance->GetGoldReward());
}

void SuperBundleEventPopup::SetupReady() {
  SuperBundleEventHandler& bundle = *SuperBundleEventHandler::Instance;
  ShowDeal(bundle.GetDiscountPercent(), bundle.GetUsualPrice(), bundle.PricePurchaseString(),
           bundle.GetBundleExpireTime());
}
