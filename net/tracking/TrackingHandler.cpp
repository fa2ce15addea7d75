/*
 * Turns a purchase, or a failed one, into tracking calls. For a success it first makes sure the
 * coins arrived, then sends the revenue, one "Transaction" event put together by the Add
 * functions, and last the smaller milestone events. Balances and totals are read from the player
 * as they stand after the purchase, while PrePurchaseUserInfo holds them as they were before it.
 * The tests for a first purchase and for missing coins depend on that difference, so these calls
 * belong after the goods are given and counted.
 */
#include "net/tracking/TrackingHandler.h"

#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackedPurchase.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/WGSerialTracker.h"

#include <algorithm>
#include <cmath>

static void CheckPurchaseForAnomalies(const TrackedPurchase& purchase) {
  // The same balance as just before the coins were given: they never came. Any other one has seen
  // them, even if some were spent since.
  const Decimal before = purchase.PrePurchaseUserInfo.total_credits;
  const Player& player = *App::Player();
  // A purchase without coins leaves the balance as it was, so it must not pass for a lost one.
  // With 500 before and 200 bought, a balance of 500 gives the 200 again; 700, or 650 after
  // spending 50, gives nothing.
  if (purchase.Credits == 0 || player.credits() != before) return;
  Json facts;
  facts.Set("Current Credits", player.credits()).Set("Credits Before Purchase", before);
  facts.Set("Current Purchase Total", purchase.Credits);
  Rewards::Give("credits", purchase.Credits, {"Purchase Anomaly Correction", {}, facts});
}

static void AddPlayerFacts(Json& facts) {
  facts.Set("Current Lvl", Player::GetLevelForTracking());
  facts.Set("Current Lvl Name", Player::GetLevelNameForTracking());
  facts.Set("Current Difficulty", Player::GetDifficultyForTracking());
  if (const std::string type = Player::GetProgressTypeForTracking(); !type.empty())
    facts.Set(type, Player::GetProgressForTracking());
}

// What was bought, and the balances before and after.
static void AddGoods(Json& facts, const TrackedPurchase& purchase) {
  const Player& player = *App::Player();
  facts.Set("Package", purchase.Sku).Set("Price", purchase.sale_price);
  // Worked out backwards from the balance of now, while the cached one was noted before the
  // purchase. They differ if coins moved in between: 500 noted, 200 bought and 50 spent leave 650,
  // so this says 450 and the cached one 500.
  facts.Set("Previous Balance", player.credits() - purchase.Credits);
  facts.Set("Cached Previous Balance", purchase.PrePurchaseUserInfo.total_credits);
  facts.Set("Current Coins", player.credits());
  if (purchase.GoldenCurrency > 0) facts.Set("Golden Currency", purchase.GoldenCurrency);
  if (purchase.Gems > 0) {
    facts.Set("Gem Amount", purchase.Gems);
    facts.Set("Previous Gems", Decimal(player.gems()) - purchase.Gems);
  }
  if (purchase.Spins > 0) facts.Set("Spins Amount", purchase.Spins);
  facts.Set("Current Food", player.food());
  if (purchase.PetsFood > 0) {
    facts.Set("Previous Food", Decimal(player.food()) - purchase.PetsFood);
    facts.Set("Food", purchase.PetsFood);
  }
}

static void AddOffer(Json& facts, const TrackedPurchase& purchase) {
  using enum TrackerPurchasePoints;
  const MetaGameBehavior& game = MetaGame();
  const TrackerPurchasePoints point = purchase.trackerPurchasePoint;
  if (game.supportsSales()) {
    facts.Set("Sale Type", purchase.ltoModifier);
    // The target price goes along only for these two sale points.
    if (point == Lobby_Sale || point == Game_Sale)
      facts.Set("Sale Target Price", purchase.targetSalePrice);
  }
  if (game.DailyChallengeSupported())
    facts.Set("Daily Challenge", PlayerHooks::Get().playingDailyChallenge());
  facts.Set("Feature Offer", purchase.isFeaturedOffer);
  if (game.supportsBonusRewards() && purchase.vipApplied) {
    facts.Set("Bonus Level", purchase.vipLevel);
    facts.Set("Coin Amount from Bonus Level", purchase.vipAddedCredits);
    facts.Set("Gem Amount from Bonus Level", purchase.vipAddedGems);
    facts.Set("Reward Points", purchase.vipContribution);
  }
}

// The purchase's own facts never replace one that is already there; a clash is logged and the
// earlier value stays. That is why this must run after the other Add functions.
static void AddOwnFacts(Json& facts, const TrackedPurchase& purchase) {
  for (const auto& [name, value] : purchase.trackingInfo.Members())
    if (facts.Has(name))
      Log::Error("Not adding current purchase tracking info for ", name,
                 " : key already exists in transaction info!");
    else
      facts.Set(name, value);
}

static void TrackRevenue(const TrackedPurchase& purchase) {
  TrackerManager& tracker = *App::Tracker();
  // As text, because the counters and trackCharge take it so; the trackers that need a number
  // parse it again.
  const std::string price = ToText(purchase.sale_price);
  tracker.superProperty(Events::MOST_RECENT_PURCHASE, Clock::utcNow().Format("MM/dd/yyyy"));
  tracker.increment(Events::LIFETIME_REVENUE, price);
  tracker.peopleIncrement(Events::LIFETIME_REVENUE, price);
  Json facts;
  facts.Set("Item Purchased", purchase.Sku).Set("Quantity", purchase.Credits);
  // "Purchase_Info" is the key under which AmplitudePlugin::trackCharge looks for the signature
  // and the product, so the two names must stay the same.
  tracker.trackCharge(price, facts.Set("Purchase_Info", purchase.nativePurchase));
}

// Rounds instead of cutting off, since a float seldom holds a price exactly: 4.99 is stored as
// about 4.9899998, which would be cut to 498 cents instead of 499.
static int64_t Cents(float dollars) {
  return std::llround(double{dollars} * 100);
}

// "purchase_499", "purchase_099"
static void TrackPrice(float price) {
  const int64_t cents = Cents(price);
  const std::string event = Concat("purchase_", cents < 100 ? "0" : "", cents);
  // Only names on the list of milestones are sent. A new price therefore needs its entry there, or
  // it ends in the warning below.
  if (std::ranges::count(Events::Milestones(), event) > 0)
    App::Tracker()->track(event);
  else
    Log::Warning("No adjust purchase event found containing purchase price of ", price);
}

static void TrackAdjustPurchaseEvents(const TrackedPurchase& purchase) {
  TrackerManager& tracker = *App::Tracker();
  const Player& player = *App::Player();
  if (purchase.PrePurchaseUserInfo.total_purchase == 0) tracker.track(Events::FIRST_PURCHASE);
  // This purchase is already counted, so 2 means that it is the second one.
  if (player.num_purchase == 2) tracker.track(Events::REPEAT_PURCHASER);
  TrackPrice(purchase.sale_price);

  // The player's total already holds this purchase, so its price is taken off again to get the sum
  // before. A total of 52.00 after buying for 4.99 gives 5200 and 4701 cents.
  const int64_t total = Cents(player.total_purchased);
  const int64_t before = total - Cents(purchase.sale_price);
  for (const int dollars : {50, 100, 500, 1000})
    if (total > dollars * 100 && before < dollars * 100)
      tracker.track(Concat("total_purchase_threshold_", dollars));
  // Looks for the word anywhere in the id, so one purchase can send several events: an id with
  // both "gems" and "bundle" in it sends two.
  for (const std::string_view kind : {"gems", "bundle", "food"})
    if (Contains(purchase.id, kind)) tracker.track(Concat("purchase_", kind));
  // Asks again right after the purchase, so that a goal reached just now is reported on the same
  // day and not missed until the next start.
  if (const auto* retention = WGSerialTracker::Instance()) retention->PurchaseAndRetention();
}

void TrackingHandler::ProcessPurchase(const TrackedPurchase& purchase) {
  // Comes first, so that the balances reported below are read after a correction, not before it.
  // It also runs where tracking stays on the device.
  CheckPurchaseForAnomalies(purchase);
  TrackSubscriptionPurchase(purchase);
}

void TrackingHandler::TrackSubscriptionPurchase(const TrackedPurchase& purchase) {
  if (TrackerManager::StaysOnDevice()) return;
  TrackRevenue(purchase);
  PlayerProperties& player = *Player()->properties;
  // Raised before the facts are gathered, so whoever adds facts below finds this purchase
  // included.
  player.SetCreditsPurchased(player.CreditsPurchased() + purchase.Credits +
                             purchase.vipAddedCredits);
  player.Save(true);

  Json facts;
  // Taken from the state before the purchase, as the player's own total is no longer 0 by now.
  facts.Set("1st_purchase", purchase.PrePurchaseUserInfo.total_purchase == 0);
  facts.Set("Amount", purchase.Credits);
  facts.Set("Entry Point", static_cast<int>(purchase.trackerPurchasePoint));
  AddPlayerFacts(facts);
  AddGoods(facts, purchase);
  AddOffer(facts, purchase);
  AddOwnFacts(facts, purchase);
  MetaGame().AppendPurchaseTracking(
      facts, Json().Set("id", purchase.id).Set("GoldenCurrency", purchase.GoldenCurrency));
  // Runs after the standard facts are set, so a feature gets them all and can still change them
  // before the event goes out.
  TransactionFacts().Run(facts, purchase);
  App::Tracker()->track(Events::TRANSACTION, facts);

  // Comes after "Transaction" has been handed over, so that nothing going wrong here can hold that
  // event back.
  Guard::Run(this, [&] { TrackAdjustPurchaseEvents(purchase); });
}

void TrackingHandler::TrackPurchaseFailed(const TrackedPurchase* purchase,
                                          std::string_view errorCode, std::string_view errorRaw,
                                          std::string_view errorString) {
  if (TrackerManager::StaysOnDevice()) return;
  Json facts;
  // Without a purchase the event still goes out, with the error facts alone.
  if (purchase) facts.Set("Package", purchase->Sku).Set("Price", purchase->sale_price);
  facts.Set("Error Code", errorCode).Set("Error String", errorString).Set("Error", errorRaw);
  App::Tracker()->track(Events::TRANSACTION_FAILED, facts);
}
