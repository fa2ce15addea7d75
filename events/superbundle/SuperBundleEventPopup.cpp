#include "events/superbundle/SuperBundleEventPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "events/superbundle/SuperBundleEventHandler.h"

using Popup = SuperBundleEventPopup;
using Bundle = SuperBundleEventHandler;
static const auto described = Describe<Popup, OfferPopup>("SuperBundleEventPopup");

bool Popup::usesGems() const {
  return MetaGame().SuperBundleUsesGems();
}

void Popup::SetupSale() {
  if (!Bundle::Instance) return;  // the window is about to close
  SetRewardAmounts();
  SetupReady();
}

void Popup::SetRewardAmounts() {
  ShowRewards(Bundle::Instance->GetCoinReward(), Bundle::Instance->GetGoldReward());
}

void Popup::SetupReady() {
  Bundle& bundle = *Bundle::Instance;
  ShowDeal(bundle.GetDiscountPercent(), bundle.GetUsualPrice(), bundle.PricePurchaseString(),
           bundle.GetBundleExpireTime());
}
