/*
 * Works out what a watched video pays and holds the gala bonus that a player may still earn after
 * it. The offer is one Json in galaOffered, with an id, the coins and the source; OfferGalaBonus
 * replaces or clears it. It is paid by PayGalaBonus, which is reached in two ways: through the
 * purchase of a golden ticket that carries a copy of the offer, or through CollectGalaBonus.
 */
#include "economy/ads/popups/VideoReward.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/due/Orders.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "economy/ads/AdsHooks.h"
#include "economy/purchases/PurchaseExtra.h"
#include "economy/purchases/PurchaseModel.h"
#include "engine/scene/World.h"

// No purchase gives the first amount, exactly one the second, and two or more the third.
Decimal VideoReward::Coins() {
  const GameEcon& econ = *App::getGameEcon();
  const int purchases = App::Player()->num_purchase;
  if (purchases < 1) return econ.nonPurchaserVidReward;
  return purchases == 1 ? econ.oneTimePurchaserVidReward : econ.repeatPurchaserVidReward;
}

Decimal VideoReward::PetBonus() {
  return AdsHooks::Get().videoPetBonus();
}

// ---- the gala's ----

Decimal VideoReward::GalaBonus() {
  const AdsHooks::Gala* const gala = AdsHooks::Get().gala();
  return gala && gala->IsSubscriptionActive() ? gala->adCoinReward() : Decimal();
}

static Json& galaOffered = PerWorld();  // null: none

// The old offer goes first, so an empty source or a missing gala leaves none.
void VideoReward::OfferGalaBonus(std::string_view source) {
  galaOffered = {};
  if (const AdsHooks::Gala* const gala = AdsHooks::Get().gala(); gala && !source.empty())
    galaOffered.Set("id", Orders::NewId()).Set("coins", gala->adCoinReward()).Set("source", source);
}

// A purchase carries its own copy, which may be older than the offer that now stands. Only an
// equal one, id included, is cleared, so a late ticket does not wipe out a newer offer.
static void PayGalaBonus(const Json& bonus) {
  if (galaOffered == bonus) galaOffered = {};
  const Decimal coins = bonus["coins"].Decimal();
  Rewards::Give("credits", coins,
                {bonus["source"].Text(), {}, Json().Set("Golden Gala Bonus", coins)});
}

Decimal VideoReward::CollectGalaBonus() {
  const Decimal bonus = GalaBonus();
  // Paid from a copy, because PayGalaBonus empties galaOffered before it reads the coins and the
  // source from its argument.
  if (bonus > 0 && !galaOffered.IsNull()) PayGalaBonus(Json(galaOffered));
  return bonus;
}

static const PurchaseExtra galaWithTicket(kAllGames, "video_gala_bonus",
                                          {[](const PurchaseModel& purchase) {
                                             return purchase.IsGoldenTicket() ? galaOffered
                                                                              : Json();
                                           },
                                           &PayGalaBonus});
