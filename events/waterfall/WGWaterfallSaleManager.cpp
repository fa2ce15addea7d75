/*
 * Offers a coin package from a ladder of eight rungs, going down a rung for each interval that
 * passes since the sale began. The offer opens on arrival or when coins run out, if
 * CanDisplayWaterfallSale() agrees. ShowPopup() then settles the start time, picks the package and
 * keeps the store's callback, which is answered when the popup closes. The start and last showing
 * live in Prefs, so the ladder goes on between runs; a completed purchase deletes the start and
 * the next showing begins a new ladder.
 */
#include "events/waterfall/WGWaterfallSaleManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/EconConfig.h"
#include "app/econ/FeatureEcon.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/timing/TrueTime.h"
#include "common/AmountText.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/purchases/Checkout.h"
#include "economy/purchases/PurchasesHandler.h"
#include "economy/store/StoreHooks.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "events/waterfall/WGWaterfallSalePopup.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/ServerHandler.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

DESCRIBE(WGWaterfallSaleManager, Component) {
  FUNCTIONS(OnServerSync, OnHintUsed);
}

static constexpr std::string_view pref_waterfall_started = "waterfall_started";
static constexpr std::string_view pref_waterfall_last_seen = "waterfall_last_seen";
static constexpr std::string_view pref_hint_used = "waterfall_hint_used";
static constexpr std::string_view kPackages = "id_waterfall_";
static constexpr int PriceReductionLevels = 8;
// The rung is the index and the value is the end of the package id: rung 0 is id_waterfall_7, rung
// 3 is id_waterfall_0 and the last rung is id_waterfall_4. The numbers of the ids do not follow
// the ladder's order.
static constexpr int packageMapping[PriceReductionLevels] = {7, 6, 5, 0, 1, 2, 3, 4};  // by rung

static const SceneManager<WGWaterfallSaleManager> manager(kAllGames, "WGWaterfallSaleManager",
                                                          SceneType::Bootstrap, 60);

// When this returns false the callback has not been kept and will not be called, so the caller
// must carry on by itself.
static bool ShowIfDue(bool oocFlow, WGWaterfallSaleManager::SaleClosed closed) {
  WGWaterfallSaleManager* const sale = WGWaterfallSaleManager::Instance();
  if (!sale || !sale->CanDisplayWaterfallSale(oocFlow)) return false;
  sale->ShowPopup(oocFlow, std::move(closed));
  return true;
}
static const StartOffer onArrival(kAllGames, 160, [](Arrival&) { ShowIfDue(false, {}); });
static const Answer outOfCoins(kAllGames, StoreHooks::Get().showWaterfallSale,
                               [](WGWaterfallSaleManager::SaleClosed closed) {
                                 return ShowIfDue(true, closed);
                               });

void WGWaterfallSaleManager::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, {"OnServerSync", "OnHintUsed"});
  // The config's values must be read before OnServerSync(), or they would overwrite what the knobs
  // have set.
  const EconConfig& asset = *App::Configuration()->econConfig;
  waterfallEnabled = asset.WGWaterfall;
  PriceReductionInterval = asset.WGWaterfallIntervalDays;
  MinutesToDisplay = asset.WaterfallDisplayMinutes;
  OnServerSync();  // the knobs of the last run
  PurchasesHandler::OnProcessPurchase.Add(this, &WGWaterfallSaleManager::OnProcessPurchase);
  PurchasesHandler::OnPurchaseCompleted.Add(this, &WGWaterfallSaleManager::OnPurchaseCompleted);
}

void WGWaterfallSaleManager::OnServerSync() {
  knobs.Follow();
}

const FeatureKnobs WGWaterfallSaleManager::knobs("sales_logic", []() -> KnobTable {
  WGWaterfallSaleManager* const sale = Instance();
  if (!sale) return {};
  return {{"wgwaterfall", sale->waterfallEnabled},
          {"wgwaterfall_interval", sale->PriceReductionInterval, 0, 36500},
          {"wgwaterfall_display", sale->MinutesToDisplay, 1, 24 * 60},
          {"wgwaterfall_level", sale->LevelLock},
          {"wgwaterfall_ooc", sale->waterfallOOC}};
});

// ---- when ----

void WGWaterfallSaleManager::OnHintUsed() {
  // Only the presence of the key counts, as the readers ask HasKey() and not its value.
  Prefs::SetInt(pref_hint_used, 1);
}

static DateTime Stored(std::string_view key) {
  DateTime time = Prefs::GetTime(key);
  // A mended time is written back, so that later reads begin from the corrected value.
  if (TrueTime::MendKept(time)) Prefs::SetTime(key, time);
  return time;
}

DateTime WGWaterfallSaleManager::StartedAt() {
  return Stored(pref_waterfall_started);
}

DateTime WGWaterfallSaleManager::LastSeenAt() {
  return Stored(pref_waterfall_last_seen);
}

// One length serves as the wait after a purchase, the wait after a showing and the stay on a rung.
// An interval of 0 makes both waits empty, while GetSaleInterval() still divides by at least 1.
TimeSpan WGWaterfallSaleManager::Step() const {
  return qahack_useMinutes ? TimeSpan::FromMinutes(PriceReductionInterval)
                           : TimeSpan::FromDays(PriceReductionInterval);
}

bool WGWaterfallSaleManager::IsSaleWaterfallEnabled() const {
  return waterfallEnabled && GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), LevelLock);
}

bool WGWaterfallSaleManager::BoughtLately() const {
  const Player& player = *App::Player();
  // With an interval of 3 days, a purchase 2 days ago blocks the sale and one exactly 3 days ago
  // no longer does.
  return player.total_purchased != 0 && ServerHandler::ServerTime() - player.last_purchase < Step();
}

bool WGWaterfallSaleManager::SeenLately() const {
  return ServerHandler::ServerTime() - LastSeenAt() < Step();
}

// Running out of coins ignores when the sale was last seen and asks for its own switch instead; on
// arrival it is the other way round. The package is looked up last, so no popup opens for one that
// the catalogue lacks.
bool WGWaterfallSaleManager::CanDisplayWaterfallSale(bool oocFlow) const {
  return IsSaleWaterfallEnabled() && NetworkConnectivityPinger::Connected() &&
         Prefs::HasKey(pref_hint_used) && !WGStarterPackController::IsInStarterPackDelay() &&
         !BoughtLately() && (oocFlow ? waterfallOOC : !SeenLately()) &&
         PackagesManager::GetPackageById(Concat(kPackages, GetSaleInterval()));
}

// Gives the first of the checks below that blocks, and for a wait the time at which it ends.
std::string WGWaterfallSaleManager::QAHACK_CurrentShowLogic() const {
  if (!IsSaleWaterfallEnabled()) return "Feature Disabled";
  if (!NetworkConnectivityPinger::Connected()) return "No Network Connection";
  if (!Prefs::HasKey(pref_hint_used)) return "Hint not used";
  if (BoughtLately())
    return Format("Blocked by purchase until {0}", App::Player()->last_purchase + Step());
  if (SeenLately()) return Format("Already seen, next showing {0}", LastSeenAt() + Step());
  return "Ready To Show";
}

// ---- what ----

static int FirstRung() {
  const Player& player = *App::Player();
  // Tested from the highest price down, so the first match wins: a last purchase at 24.99 starts
  // on rung 1. Bigger spenders start higher on the ladder and take longer to reach its end.
  if (player.lastPurchasePrice >= 49.99f) return 0;
  if (player.lastPurchasePrice >= 19.99f) return 1;
  if (player.lastPurchasePrice >= 9.99f) return 2;
  // Who let the starter pack pass is not offered the same coins at the same price.
  return player.num_purchase == 0 && WGStarterPackController::HasSeenExpiredStarterPack() ? 4 : 3;
}

// The coin pack that a package of the ladder gives.
static PurchaseModel ValueOfPackage(std::string_view id) {
  // Goes from the package to the pack named in its credit_package. If either is not found the
  // result is a default model, not an error.
  const JsonDictionary package = PackagesManager::GetPackageById(id).value_or(JsonDictionary());
  return PurchaseModel::Of(package.getSafeString("credit_package")).value_or(PurchaseModel());
}

int WGWaterfallSaleManager::GetSaleInterval() const {
  // Without a stored start no time has passed, which gives the first rung.
  const DateTime started = StartedAt();
  const TimeSpan elapsed =
      started == DateTime::Earliest() ? TimeSpan() : ServerHandler::ServerTime() - started;
  // Steps are fractional. With 7 days gone, an interval of 3 and first rung 3, the sum is 5.33, so
  // rung 5 and package 2.
  const double steps = (qahack_useMinutes ? elapsed.totalMinutes() : elapsed.totalDays()) /
                       std::max(PriceReductionInterval, 1);
  // A start that lies in the future counts as no steps. The cap is applied before the cast, so a
  // very long wait still fits an int and ends on rung 7.
  int rung =
      static_cast<int>(std::min(FirstRung() + std::max(steps, 0.0), PriceReductionLevels - 1.0));
  // A game may lack the largest packs, and a rung without its pack would give nothing.
  while (rung + 1 < PriceReductionLevels &&
         ValueOfPackage(Concat(kPackages, packageMapping[rung])).Credits() <= 0)
    ++rung;
  // The last rung is returned even if its pack has no coins, because the search stops there.
  return packageMapping[rung];
}

void WGWaterfallSaleManager::GeneratePackages() {
  const std::string id = Concat(kPackages, GetSaleInterval());
  // purchaseModel is what the player pays for and valueModel is the coin pack it stands for;
  // GetCoins() shows the latter.
  purchaseModel = PurchaseModel::Of(id).value_or(PurchaseModel());
  valueModel = ValueOfPackage(id);
}

std::string WGWaterfallSaleManager::GetCoins() const {
  return AmountText(valueModel.Credits());
}

// ---- its popup ----

void WGWaterfallSaleManager::ShowPopup(bool oocFlow, SaleClosed storeCloseCallback) {
  using enum TrackerPurchasePoints;
  const DateTime now = ServerHandler::ServerTime();
  Prefs::SetTime(pref_waterfall_last_seen, now);
  waterFallSeen = true;
  // A start older than the last purchase belongs to a finished ladder, so it begins again now.
  // This must come before GeneratePackages(), whose rung depends on the start.
  if (StartedAt() == DateTime::Earliest() || StartedAt() < App::Player()->last_purchase)
    Prefs::SetTime(pref_waterfall_started, now);

  GeneratePackages();
  PurchasePoint::current = oocFlow                          ? Sale_OOC
                           : SceneDictator::IsInGameScene() ? Game_Sale
                                                            : Lobby_Sale;
  purchaseModel.trackerPurchasePoint = PurchasePoint::current;
  canPurchase = true;
  WGStoreProxyAction = std::move(storeCloseCallback);
  currentPopup = oocFlow ? MetaGame().ShowPanelryFlyOut<WGWaterfallSalePopup>()
                         : MetaGame().ShowPanelryMonolith<WGWaterfallSalePopup>();
  // The callback is already kept at this point, so the store gets its answer even when no popup
  // could be shown.
  if (!currentPopup) return TellStore(false);
  currentPopup->Get<KVQWindow>()->Action_OnClose = {this, [this] { TellStore(false); }};
}

void WGWaterfallSaleManager::TellStore(bool purchased) {
  // Emptied before the call, so a callback that opens the sale again can leave a new one here
  // without losing it.
  std::exchange(WGStoreProxyAction, {})(purchased);
}

// ---- buying ----

void WGWaterfallSaleManager::BuyWaterfallSpecial() {
  // Taken away by the first tap and given back when the checkout answers, so a second tap
  // meanwhile starts no second purchase.
  if (!std::exchange(canPurchase, false)) return;
  const auto then = [this](const PurchaseResult& result) {
    canPurchase = true;
    if (result.bought()) return HandlePurchaseSuccess(result.purchase.Credits().ToInt());
    HandlePurchaseFailure(result);
  };
  Checkout::Buy(currentPopup, purchaseModel, then, Checkout::kSilent);
}

// The coins are in the purchase from its start; this adds what only tracking needs.
void WGWaterfallSaleManager::OnProcessPurchase(PurchaseModel& purchase) {
  // This is told of purchases that are not from the ladder too; the id's prefix picks out its own.
  if (!purchase.id.starts_with(kPackages)) return;
  const PurchaseModel value = ValueOfPackage(purchase.id);
  purchase.targetSalePrice = value.sale_price;
  purchase.price = value.LocalPrice();
  purchase.ltoModifier = Format("sale_waterfall_{0}", purchase.PurchaseScale());
}

// Also for one that arrives long after its popup.
void WGWaterfallSaleManager::OnPurchaseCompleted(const PurchaseModel& purchase) {
  if (purchase.id.starts_with(kPackages)) Prefs::DeleteKey(pref_waterfall_started);
}

void WGWaterfallSaleManager::HandlePurchaseSuccess(int coins) {
  if (!currentPopup) return;
  // From here on closing means bought, so the answer is changed before the animation, during which
  // the popup may close. Without a popup only the show is lost.
  currentPopup->Get<KVQWindow>()->Action_OnClose = {this, [this] { TellStore(true); }};
  currentPopup->AnimateCoins(coins);
}

// The store waits until the popup has come back and closed.
void WGWaterfallSaleManager::HandlePurchaseFailure(const PurchaseResult& result) {
  if (!currentPopup) return;
  // A failure that needs no message leaves the popup open and goes back to its countdown.
  if (!result.needsMessage()) return currentPopup->CountDown();
  // The popup that comes back is another object, so currentPopup must be pointed at it for the
  // next purchase to reach the one on screen.
  Checkout::GiveWay(currentPopup, result, {}, [](Component& again) {
    Instance()->currentPopup = static_cast<WGWaterfallSalePopup*>(&again);
  });
  currentPopup->Close();
}
