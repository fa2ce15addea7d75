#include "economy/ads/popups/VideoReward.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "economy/ads/AdsHooks.h"

Decimal VideoReward::Coins() {
  const GameEcon& econ = *App::getGameEcon();
  const int purchases = App::Player()->num_purchase;
  if (purchases < 1) return econ.nonPurchaserVidReward;
  return purchases == 1 ? econ.oneTimePurchaserVidReward : econ.repeatPurchaserVidReward;
}

Decimal VideoReward::PetBonus() {
  return AdsHooks::Get().videoPetBonus();
}
