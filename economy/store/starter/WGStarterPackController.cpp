/*
 * Decides who is offered the starter pack, runs its clock, and puts it in the popup and the store.
 * WhyNot holds all the conditions, and featureRelavent is the one question that the banner, the
 * popups, the store card and the purchase ask. The clock is a single stored end time: a game
 * entered at the unlock level sets it, and the remaining time, the expiry and the later delay are
 * all reckoned from it. ShowPopup notes where the player came from, and TryMakePurchase puts that
 * on the purchase.
 */
#include "economy/store/starter/WGStarterPackController.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/purchases/PurchaseClaim.h"
#include "economy/store/GameStoreCategory.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreItem.h"
#include "economy/store/starter/WGStarterPackPopup.h"
#include "engine/data/Log.h"
#include "ui/popups/WGToggleSaleBanner.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/StartPopups.h"

DESCRIBE(WGStarterPackController, Component) {}

static constexpr std::string_view lastShownKey = "starterPackLastShownAt";  // holds the end
static constexpr std::string_view sawPromptedPopup = "starterPackPrompted";

static bool AtItsLevel() {
  // Exactly that level: entering a game above it does not start the clock.
  return App::Player()->level() == App::getGameEcon()->starterPackLevel;
}

static const SceneManager<WGStarterPackController> inLobby(kAllGames, "WGStarterPackController",
                                                           SceneType::Lobby, 60);
static const SceneManagers::Entry inGame(kAllGames, "WGStarterPackController", {SceneType::Game},
                                         60, [](SceneObject& object) {
                                           // Entering further games at this level is harmless,
                                           // because SetTimeShown leaves a running clock alone.
                                           if (AtItsLevel())
                                             WGStarterPackController::SetTimeShown();
                                           object.Add<WGStarterPackController>();
                                         });
static const ShortOffer popup(kAllGames, 150, [](Arrival&) {
  if (auto* const controller = WGStarterPackController::Instance()) controller->TryShowPopup();
});
static const Step banner(kAllGames, WGToggleSaleBanner::Sales(), 10, [](bool& sale) {
  // Keeps a sale that an earlier step has already found.
  sale = sale || WGStarterPackController::featureRelavent();
});

// The coins are a reward on the pack itself; the removal of ads is delivered here.
static const PurchaseClaim noAds(kAllGames, "starter_pack",
                                 {.deliver = [](const PurchaseModel&) { Rewards::RemoveAds(); }});

void WGStarterPackController::InitKestrelSingleton() {
  // One method serves both events, since it adds the card when there is none and otherwise updates
  // it.
  GameStoreUI::OnCreatePackItems.Add(this, &WGStarterPackController::Store_OnRefreshDisplay);
  GameStoreUI::OnRefreshDisplay.Add(this, &WGStarterPackController::Store_OnRefreshDisplay);
}

// ---- who is offered what ----

// Empty when nothing speaks against it.
static std::string_view WhyNot() {
  const GameEcon& econ = *App::getGameEcon();
  const int level = App::Player()->level();
  if (App::Player()->num_purchase >= 1) return "this user is flagged as a purchaser";
  if (!econ.starterPackEnabled) return "the feature knob is set to disabled";
  if (level < econ.starterPackLevel) return "the user is too low level";
  // With an unlock level of 5, a player at 6 without a clock has missed the offer. With a clock he
  // keeps it until the end, whatever level he reaches.
  if (!WGStarterPackController::starterPackTimerStarted() && level > econ.starterPackLevel)
    return "the user did not see it at the unlock level";
  if (WGStarterPackController::HasSeenExpiredStarterPack())
    return "the alloted time to show the feature has expired";
  if (!WGStarterPackController::GetStarterPack()) return "this game does not sell it";
  return {};
}

// The lobby asks several times a second, so the log hears only of changes.
bool WGStarterPackController::featureRelavent() {
  static std::optional<std::string_view> told;
  const std::string_view reason = WhyNot();
  // The reasons are literals, so the view kept between calls stays valid. It starts without a
  // value, so the first answer is logged too.
  if (CompanyDevices::CompanyDevice() && std::exchange(told, reason) != reason)
    Log::Info(reason.empty()
                  ? "Starter Pack feature relevent, should be showing popup at proper level"
                  : "Not Showing Starter pack because ",
              reason);
  return reason.empty();
}

// The package names a coin pack, whose coins it gives at its own price. If that coin pack holds
// 1000 coins for 20 and the starter pack costs 5, the result gives 1000 coins for 5 with 20 as
// targetSalePrice. None if either package is missing.
std::optional<PurchaseModel> WGStarterPackController::GetStarterPack() {
  const auto package = PackagesManager::GetPackageById("id_starter_pack");
  if (!package) return std::nullopt;
  const auto coins = PackagesManager::GetPackageById(package->getString("credit_package"));
  if (!coins) return std::nullopt;
  PurchaseModel pack(*package);
  pack.AddReward("credits", coins->getDecimal("credits"));
  pack.sale_price = package->getFloat("sale_price");
  pack.targetSalePrice = coins->getFloat("sale_price", 1);
  return pack;
}

std::optional<PurchaseModel> WGStarterPackController::Store_DetermineStarterPack() {
  return featureRelavent() ? GetStarterPack() : std::nullopt;
}

// ---- its time ----

bool WGStarterPackController::starterPackTimerStarted() {
  return CKeystash::HasKey(lastShownKey);
}

void WGStarterPackController::SetTimeShown() {
  // Only the first call counts, so the end is never pushed back by showing the offer again.
  if (starterPackTimerStarted()) return;
  const DateTime end = DateTimeCheat::UtcNow() + App::getGameEcon()->starterPackTimeSpan;
  CKeystash::SetTime(lastShownKey, end);
}

// An end that cannot be read lies in the past: as "now" it would never pass.
DateTime WGStarterPackController::starterPackEndedAt() {
  if (!starterPackTimerStarted()) return DateTimeCheat::UtcNow();
  DateTime end = CKeystash::GetTime(lastShownKey);
  if (TrueTime::MendKept(end, DateTimeCheat::UtcNow() + App::getGameEcon()->starterPackTimeSpan))
    CKeystash::SetTime(lastShownKey, end);
  return end;
}

TimeSpan WGStarterPackController::timeRemaining() {
  // Before the clock starts the whole span is left, so the entry has a time to show. After the end
  // the result is negative.
  if (!starterPackTimerStarted()) return App::getGameEcon()->starterPackTimeSpan;
  return starterPackEndedAt() - DateTimeCheat::UtcNow();
}

bool WGStarterPackController::HasSeenExpiredStarterPack() {
  // At exactly zero the offer still stands.
  return starterPackTimerStarted() && timeRemaining() < TimeSpan();
}

// True from the start of the clock until the delay after its end has passed, because the negated
// time is below zero while the offer runs. With a delay of 3 days, a day before the end gives -1
// and two days after it gives 2, both true; four days after is false.
bool WGStarterPackController::IsInStarterPackDelay() {
  return starterPackTimerStarted() &&
         -timeRemaining() < App::getGameEcon()->starterPackWaterfalDelay;
}

// ---- its window ----

bool WGStarterPackController::OfferInsteadOfStore(const Action& back) {
  WGStarterPackController* const controller = Instance();
  // False tells the caller that nothing was opened and that back will not be run from here.
  if (!controller || !featureRelavent()) return false;
  controller->ShowPopup(TrackerPurchasePoints::StarterPackOOCFlow, back);
  return true;
}

bool WGStarterPackController::TryShowPopup() {
  if (CompanyDevices::CompanyDevice()) Log::Info("Trying to show starter pack");
  // Comes up unasked only until NotePrompted has been called; this method does not set that mark
  // itself.
  if (CKeystash::GetInt(sawPromptedPopup) >= 1 || !featureRelavent()) return false;
  if (CompanyDevices::CompanyDevice()) Log::Info("Starter pack should be showing");
  ShowPopup(TrackerPurchasePoints::StarterPackLevelComplete);
  return true;
}

void WGStarterPackController::ShowPopup(TrackerPurchasePoints point, Action back) {
  // Kept until TryMakePurchase, which is called later and is not told where the popup was opened
  // from.
  _ap = point;
  auto* const popup = MetaGame().ShowPanelryMonolith<WGStarterPackPopup>();
  // Without a popup there is no window to close, and back is dropped.
  if (popup) popup->Get<KVQWindow>()->Action_OnClose = std::move(back);
}

void WGStarterPackController::NotePrompted() {
  CKeystash::SetInt(sawPromptedPopup, 1);
}

void WGStarterPackController::TryMakePurchase(Component* asker, Checkout::Then purchaseResult) {
  // Asked again at the moment of buying, since the time may have run out while the popup was open.
  // The asker then hears of a failure and no checkout begins.
  std::optional<PurchaseModel> pack = Store_DetermineStarterPack();
  if (!pack) return purchaseResult({PurchaseResult::kFailed, {}});
  pack->trackerPurchasePoint = _ap;
  Checkout::Buy(asker, *pack, std::move(purchaseResult), Checkout::kSilent);
}

// ---- in the store ----

void WGStarterPackController::Store_OnRefreshDisplay() {
  const std::optional<PurchaseModel> pack = Store_DetermineStarterPack();
  if (!pack) {
    // Once the offer has ended or the player has bought something, the next refresh takes the card
    // away.
    if (storeItemInstance) storeItemInstance->object()->Destroy();
    return;
  }
  GameStoreUI* const store = GameStoreUI::Instance();
  // The card is added once; later refreshes only update it.
  if (!storeItemInstance)
    if (SceneObject* item = store->CoinCategory()->AddFirst("WGStarterPackStoreItem"))
      storeItemInstance = item->Get<WGStoreItem>();
  if (storeItemInstance) storeItemInstance->UpdateUI(*pack, 1, 1, store);
}
