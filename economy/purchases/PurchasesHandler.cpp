/*
 * Takes what the store reports about payments and brings each to an end: granted, restored,
 * pending or failed. OnPurchaseComplete sorts the reports; a paid one must pass Deliverable, which
 * says whether all of it can be given now, before Grant gives, marks, tracks and saves it. What
 * cannot be delivered yet stays in waiting_ until a timer finds it ready. Receipts that came with
 * another save reach Grant by a timer of their own. The purchase token is what tells one payment
 * from another on all these paths.
 */
#include "economy/purchases/PurchasesHandler.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Receipts.h"
#include "app/econ/GameEcon.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/support/D.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDebug.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/Checkout.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/PurchaseClaim.h"
#include "economy/purchases/PurchaseExtra.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "net/tracking/TrackedPurchase.h"
#include "net/tracking/TrackingHandler.h"

#include <algorithm>
#include <cmath>

// Listeners get the purchase by a reference they can write to, and Grant runs them before it gives
// the goods, so an amount added here is given too.
Event<PurchaseModel&>& PurchasesHandler::OnProcessPurchase = PerWorld();
Event<const PurchaseModel&>& PurchasesHandler::OnPurchaseCompleted = PerWorld();
Event<const PurchaseModel&>& PurchasesHandler::OnPurchaseFailure = PerWorld();
Event<const PurchaseModel&>& PurchasesHandler::OnPurchasePending = PerWorld();

namespace {

DESCRIBE(PurchasesHandler, Component) {
  Function(ServerHandler::ONSERVERRESPONDED, &PurchasesHandler::OnServerResponded);
}

const Step purchasesHandlerStart(kAllGames, App::Modules(), 10, [](App&) {
  App::SetPurchases(InAppPurchasesManager::Instance());
  if (!PurchasesHandler::Instance())
    Log::Error("PurchasesHandler.Instance was not instantiated for some odd reason.");
});

InAppPurchasesManager& Manager() {
  return *InAppPurchasesManager::Instance();
}

// None while nobody can tell what it gives.
std::optional<PurchaseModel> Rebuild(const std::string& id) {
  PurchaseModel purchase;
  purchase.id = id;
  purchase.Sku = StoreConfig::Current().GetSku(id).value_or("");
  purchase.AddInstruction(PurchaseCommands::Resumed);
  PurchasesHandler::PurchasedCredits(purchase);
  // A claim with its own rebuild decides alone, whatever the catalogue listed.
  if (const auto rebuild = PurchaseClaim::Of(id).rebuild)
    return rebuild(purchase) ? std::optional(purchase) : std::nullopt;
  // The catalogue writes zeros for types a package lacks, so a key alone proves nothing and an
  // amount above 0 is needed. A package that gives no goods still passes if it is non-consumable.
  const bool givesSomething =
      PackagesManager::IsNonConsumable(purchase) ||
      std::ranges::any_of(purchase.rewards.Members(),
                          [](const auto& reward) { return reward.value.Decimal() > 0; });
  return givesSomething ? std::optional(purchase) : std::nullopt;
}

// Grant opens the ledger entry under this name, and GiveWhatCameAlong passes the same one to the
// claim's `ready`, so both must build it alike.
std::string ReceiptOf(std::string_view token) {
  return Concat(Ledger::kReceipt, token);
}

// What could be given now, in full, for a paid package.
std::optional<PurchaseModel> Deliverable(const std::string& id,
                                         const std::optional<PurchaseModel>& started,
                                         std::string_view receipt = {}) {
  // None means wait, not refuse: the callers try again later. The record of the started purchase
  // is preferred to a rebuilt one.
  const PurchaseClaim::Goods claim = PurchaseClaim::Of(id);
  if (claim.ready && !claim.ready(receipt)) return std::nullopt;
  const std::optional<PurchaseModel> purchase = started ? started : Rebuild(id);
  // A claim that delivers or closes the purchase itself skips the test of reward types below.
  if (!purchase || claim.deliver || claim.close) return purchase;
  // All or nothing: with 500 credits and 3 pet cards, the credits wait too as long as pet cards
  // cannot be given.
  for (const auto& [type, amount] : purchase->rewards.Members())
    if (amount.Decimal() > 0 && !Rewards::CanGive(type)) return std::nullopt;
  return purchase;
}

// No screen waits to let these goods fly.
void RefreshCounters(const Decimal& coins) {
  for (const char* notice :
       {"CoinsStatViewUpdate", "GemStatViewUpdate", "OnSpinAmountUpdate", "OnPetsFoodUpdated"})
    NotificationCenter::DefaultCenter()->PostNotification(
        nullptr, notice, Json().Set("animate", true).Set("coins_came", coins));
}

}  // namespace

void PurchasesHandler::AwakeLogic() {
  object()->Survive();
  Manager().addPurchaseListener({this, &PurchasesHandler::OnPurchaseComplete},
                                {this, &PurchasesHandler::OnPurchaseFailed});
  NotificationCenter::DefaultCenter()->AddObserver(this, ServerHandler::ONSERVERRESPONDED);
  AwaitWhatCameAlong();
  Manager().NoteName();  // if the game was killed right after he got it
  if (Manager().Buyer().empty()) Every(1, "name", {this, &PurchasesHandler::AwaitName});
}

void PurchasesHandler::OnServerResponded(Notification& notification) {
  Manager().HearOfBuyers(notification.data["response"]["buyers"]);
}

// After a new installation the store may hold something for him before he is known again.
void PurchasesHandler::AwaitName() {
  if (Manager().Buyer().empty()) return;
  CancelTimer("name");
  Manager().NoteName();
  Manager().QueryHistory();
}

static const Step synchronised(kAllGames, ServerHandler::PurchasesSynchronised(), 0, [] {
  Manager().QueryHistory();  // the store may forget some now
  PurchasesHandler::Instance()->AwaitWhatCameAlong();
});

void PurchasesHandler::AwaitWhatCameAlong() {
  if (!Receipts::Due().empty())
    Every(1, "came along", {this, &PurchasesHandler::GiveWhatCameAlong});
}

bool PurchasesHandler::DeterminePackageType(std::string_view packageId) {
  // True for what this handler delivers. Ids with a golden or silver ticket in them give false,
  // and OnPurchaseComplete then leaves them alone.
  return !Contains(packageId, PackagesManager::GOLDEN_TICKET) &&
         !Contains(packageId, PackagesManager::SILVER_TICKET);
}

// ---- success ----

void PurchasesHandler::OnPurchaseComplete(const NativePurchase& purchaseInfo) {
  KVQDebug::Log("PurchasesHandler.OnPurchaseComplete :: " + purchaseInfo.sku, "#5452EA");
  const auto id = StoreConfig::Current().GetId(purchaseInfo.sku);
  if (!id || !DeterminePackageType(*id) || Manager().IsGranted(purchaseInfo.token)) return;
  if (Receipts::Due().Has(purchaseInfo.token)) return;  // comes along, with all that it gave
  if (purchaseInfo.isPending) return TellPending(*id);
  if (purchaseInfo.isAcknowledged) return Restore(purchaseInfo, *id);

  const std::optional<PurchaseModel> started = Manager().StartedPurchase(*id);
  const std::optional<PurchaseModel> purchase = Deliverable(*id, started);
  if (!purchase) {
    Log::Warning("PurchasesHandler: ", *id, " is paid, and waits for somebody to deliver it");
    // The record is kept even if it is empty, so that RetryWaiting asks Deliverable the very same
    // question. TellPending then lets the asker go while the timer runs.
    waiting_[*id] = started;
    Every(1, "waiting", {this, &PurchasesHandler::RetryWaiting});
    return TellPending(*id);
  }
  if (!started) {
    KVQDebug::Log("PurchasesHandler.OnPurchaseComplete :: taking care of malformed purchase",
                  "#FF0000");
    PurchasePoint::current = TrackerPurchasePoints::Unknown;
    Log::Error(
        "PurchasesHandler: currentPurchase was null and was not recovered, attempting "
        "reconstruction");
  }
  Grant(*purchase, purchaseInfo);
}

// Amounts of 0 or less are passed over, but the events of golden currency are told in any case.
// "remove" in the id ends the ads without any amount, and Restore relies on that.
void PurchasesHandler::RewardPlayerPurchase(const PurchaseModel& purchase) {
  const auto give = [](std::string_view type, const Decimal& amount, std::string_view source = "") {
    if (amount > Decimal()) RewardPlayer(type, amount, source);
  };
  give("credits", purchase.Credits(), "PurchasesHandler");
  give("golden_currency", purchase.GoldenCurrency());
  give("gems", purchase.Gems());
  give("pets_food", purchase.PetsFood(), "purchase_food");
  give("pet_cards", purchase.PetCards());
  Rewards::TellEventsOfGoldenCurrency(purchase.GoldenCurrency());
  give("spins", purchase.Spins());
  give("dice_rolls", purchase.DiceRolls(), "Snakes and Ladders Event");
  if (purchase.id.find("remove") != purchase.id.npos) Rewards::RemoveAds();
}

// An earlier installation had its coins; the freedom from ads stays the player's.
void PurchasesHandler::Restore(const NativePurchase& purchaseInfo, const std::string& id) {
  // No rewards are filled in, so RewardPlayerPurchase gives no currency and acts only on the id.
  // Marking the token makes OnPurchaseComplete ignore the next report of it.
  PurchaseModel purchase;
  purchase.id = id;
  purchase.Sku = purchaseInfo.sku;
  purchase.AddInstruction(PurchaseCommands::Resumed);
  RewardPlayerPurchase(purchase);
  Manager().MarkGranted(purchaseInfo);
  Manager().SaveGoods();
  Manager().settled({PurchaseResult::kBought, purchase});
}

// Bought with another save, before this one took its place. The features may still be starting.
void PurchasesHandler::GiveWhatCameAlong() {
  const Json due = Receipts::Due();
  if (due.empty()) CancelTimer("came along");
  for (const auto& [token, goods] : due.Members()) {
    const std::optional<PurchaseModel> bought = PurchaseModel::From(goods);
    if (!bought) {
      // Goods that cannot be read as a purchase are passed on with their token. The others stay
      // due until Deliverable agrees.
      Receipts::CameAlong().Run(token, goods);
    } else if (const auto purchase = Deliverable(bought->id, bought, ReceiptOf(token))) {
      // Only the SKU and the token are known of this payment. The `false` below makes Grant skip
      // the tracking and the claim's `close`.
      NativePurchase info;
      info.sku = bought->Sku;
      info.token = token;
      Grant(*purchase, info, false);
    }
  }
}

// Only what differs from any other purchase, as each save keeps them for good. What came on top for
// a loyal buyer is among them.
static Json GoodsOf(const PurchaseModel& purchase) {
  // The copy lacks the loyalty bonus, so it is folded into the amounts: 1000 credits with 200
  // added are written as 1200.
  PurchaseModel whole = purchase.PendingCopy();
  whole.vipApplied = purchase.vipApplied;
  if (purchase.vipAddedCredits > 0) whole.AddReward("credits", purchase.vipAddedCredits);
  if (purchase.vipAddedGems > 0) whole.AddReward("gems", purchase.vipAddedGems);
  // A field equal to that of a new purchase is left out, and From has to supply it on reading. So
  // a default changed in PurchaseModel also changes what older receipts mean.
  const Json usual = PurchaseModel().Encode(), all = whole.Encode();
  Json goods = Json::EmptyObject();
  for (const auto& [name, value] : all.Members())
    if (value != usual[name]) goods.Set(name, value);
  return goods;
}

void PurchasesHandler::Grant(PurchaseModel purchase, const NativePurchase& purchaseInfo,
                             bool isNew) {
  const PurchaseClaim::Goods claim = PurchaseClaim::Of(purchase.id);
  // Both totals are taken before any goods, as tracking reports them and the change of credits is
  // reckoned from them below.
  purchase.PrePurchaseUserInfo.total_purchase = Player()->total_purchased;
  purchase.PrePurchaseUserInfo.total_credits = Player()->credits();
  // A named object, not a temporary, so that it lasts to the end of the method and spans all that
  // is given.
  const Ledger::Once paid(ReceiptOf(purchaseInfo.token));
  // Before GoodsOf, or the receipt would lack what the listeners add.
  OnProcessPurchase(purchase);
  const Json goods = GoodsOf(purchase);

  // Whatever fails from here on must neither undo the goods nor let them come again.
  RewardPlayerPurchase(purchase);
  Manager().MarkGranted(purchaseInfo, goods);
  if (claim.deliver) Guard::Run(this, [&] { claim.deliver(purchase); });
  if (claim.close && isNew) Guard::Run(this, [&] { claim.close(purchase); });
  // Receipts from another save count in the statistics as well.
  RegisterPurchase(purchase);
  if (isNew)
    Guard::Run(this, [&] {
      TrackedPurchase tracked = purchase.ForTracking();
      tracked.nativePurchase = purchaseInfo.ForTracking();
      TrackingHandler::Instance()->ProcessPurchase(tracked);
      Manager().AddTracked(purchaseInfo.token);
    });
  AdsManager::HandlePurchase();
  if (AdsUIController* ads = AdsUIController::Instance()) ads->HandlePurchase();
  OnPurchaseCompleted(purchase);
  PurchaseExtra::PayAll(purchase);  // after the store has begun to count up the goods
  // Comes after the statistics, the claim and the extras, so that one save holds them all with the
  // goods.
  Manager().SaveGoods(isNew);
  // If the asker is there or the checkout is showing, the counters are left alone. Otherwise they
  // are told the difference: 300 credits before and 1300 now send 1000.
  const bool isShown = Manager().IsAnswering() && Checkout::isAskerThere();
  if (!isShown && !Checkout::isShowing())
    RefreshCounters(Player()->credits() - purchase.PrePurchaseUserInfo.total_credits);
  Manager().settled({PurchaseResult::kBought, purchase});
}

void PurchasesHandler::TellPending(const std::string& id) {
  const std::optional<PurchaseModel> purchase = Manager().CurrentPurchase();
  // A report about another package must not answer the player who waits for the current one.
  if (!Manager().IsAnswering() || !purchase || purchase->id != id) return;
  Manager().SetAsideStoredPurchase();
  OnPurchasePending(*purchase);
  Manager().settled({PurchaseResult::kPending, *purchase});
}

// The store still holds them, and reports them again.
void PurchasesHandler::RetryWaiting() {
  const auto ready = [](const auto& paid) {
    return Deliverable(paid.first, paid.second).has_value();
  };
  // waiting_ holds no receipt, so nothing is granted here. One query for all that became ready
  // makes the store report them, and OnPurchaseComplete grants them.
  if (std::erase_if(waiting_, ready) > 0) Manager().QueryHistory();
  if (waiting_.empty()) CancelTimer("waiting");
}

// Amounts are added to what the purchase has, so pass one without rewards, as Rebuild does;
// otherwise 500 credits would become 1000. An unknown id changes nothing.
void PurchasesHandler::PurchasedCredits(PurchaseModel& currentPurchase) {
  const auto listed = PurchaseModel::Of(currentPurchase.id);
  if (!listed) return;
  for (const auto& [type, amount] : listed->rewards.Members())
    currentPurchase.AddReward(type, amount.Decimal());
  currentPurchase.sale_price = listed->sale_price;
  currentPurchase.price = listed->price;
}

// ---- statistics ----

void PurchasesHandler::CountPurchase(const PurchaseModel& purchase, DateTime now) {
  ::Player& player = *Player();
  const float price = purchase.sale_price;
  // Copied before the next line can replace it, as the end of the method compares the two.
  const std::string dearest = player.max_item_purchased;
  // lastPurchasePrice holds the highest price so far, as the max below shows; the price of the
  // last purchase is in lastItemPrice.
  if (player.lastPurchasePrice < price) player.max_item_purchased = purchase.id;
  player.last_item_purchased = purchase.id;
  player.lastItemPrice = price;
  player.last_purchase = now;
  player.total_purchased += price;
  // Whole cents. Rounding matters, since 4.99 as a float times 100 may fall just short of 499, and
  // a bare cast would make it 498.
  player.totalRevenue += static_cast<int>(std::lround(price * 100));

  float& average = player.transactionsAverageAmount;
  // `before` is the count without this purchase. An average of 5 over 2 purchases and a new price
  // of 8 give (8 + 5 * 2) / 3 = 6.
  const auto before = static_cast<float>(player.num_purchase++);
  average = average == 0 ? price : (price + average * before) / (before + 1);
  player.lastPurchasePrice = std::max(player.lastPurchasePrice, price);
  if (Trim(dearest).empty())
    player.samePurchases = true;
  else if (dearest != player.max_item_purchased)
    player.samePurchases = false;
}

void PurchasesHandler::RegisterPurchase(const PurchaseModel& purchase) {
  CountPurchase(purchase, DateTimeCheat::UtcNow());
  const int from = App::getGameEcon()->extraReqPostPurchaseLvl;
  if (GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), from))
    Player()->properties->LevelsPlayedPostPurchase = 0;
  if (MetaGame().purchasesAlwaysRemoveAds()) Player()->SetRemovedAds(true);
}

// ---- failure ----

void PurchasesHandler::OnPurchaseFailed(const NativePurchase& purchase) {
  using enum NativePurchaseErrorCode;
  const std::optional<PurchaseModel> failed = Manager().CurrentPurchase();
  if (!failed || !Manager().IsAnswering()) return;

  const std::string code = ToText(purchase.errorCode);
  const std::string text =
      Format("Failed purchase: {0} Original Error Message: {1}", code, purchase.errorString);
  const bool cancelled = purchase.errorCode == User_Cancelled;
  // Players may change their mind, or ask again for what the server has not yet confirmed.
  if (cancelled || purchase.errorCode == Item_already_owned)
    Log::Warning(text);
  else
    D::LogClientError(DFilters::dev::NA, DFilters::DEFAULT, text);
  const TrackedPurchase tracked = failed->ForTracking();
  TrackingHandler::Instance()->TrackPurchaseFailed(&tracked, code, purchase.errorString,
                                                   purchase.token);

  // An order that may still be paid is set aside rather than cleared, so that a later success can
  // find its record.
  purchase.MayBePaid() ? Manager().SetAsideStoredPurchase() : Manager().ClearPurchaseFromPrefs();
  const bool isOwned = purchase.errorCode == Item_already_owned;
  const bool isAnothers = isOwned && Manager().WaitsForAnother(failed->Sku);
  if (isOwned) Manager().QueryHistory();
  // What the store has been paid for, or may have been, comes by itself.
  const bool onItsWay = purchase.MayBePaid() || (isOwned && !isAnothers);
  onItsWay ? OnPurchasePending(*failed) : OnPurchaseFailure(*failed);
  // The order of the tests matters: an item already owned ends as kAnothers if it is held for
  // another player and as kPending if not, and a cancelled order is kCancelled whatever else is
  // true.
  Manager().settled({cancelled    ? PurchaseResult::kCancelled
                     : isAnothers ? PurchaseResult::kAnothers
                     : onItsWay   ? PurchaseResult::kPending
                                  : PurchaseResult::kFailed,
                     *failed});
}
