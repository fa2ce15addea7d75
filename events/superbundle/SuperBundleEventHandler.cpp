/*
 * Runs a repeating offer whose state lives in Prefs: which bundle, until when, and when the next
 * may come. UpdateStateLogic is the hub: it restores the kept bundle, starts a new cycle or clears
 * the old one, and the other entry points call it before they rely on isShowing. ShowPopup starts
 * the countdown at the first sight of the window. Purchases come in through static functions that
 * work from the package id and Prefs, so they also succeed when no handler exists.
 */
#include "events/superbundle/SuperBundleEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/FeatureEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/TrueTime.h"
#include "common/AmountText.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/PurchaseClaim.h"
#include "economy/store/StoreHooks.h"
#include "events/frame/EventHooks.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/offer/EventSale.h"
#include "events/superbundle/SuperBundleEventPopup.h"
#include "net/tracking/TrackerManager.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

using enum TrackerPurchasePoints;

static constexpr Games kGames = kAllGames.Except(GameId::Saywheel);
static const LiveEvent<SuperBundleEventHandler> bundle(
    kGames, {.type = SuperBundleEventHandler::EVENT_ID,
             .name = LocalizedText("super_bundle", "SUPER BUNDLE"),
             .picture = "events/superbundle/bundle",
             .color = "#4a9be8",
             .row = EventRow<EventListItemContentSuperBundle>,
             .textSeconds = 5});
static const PurchaseClaim claim(kGames, "super_bundle",
                                 {.rebuild = SuperBundleEventHandler::RebuildPurchase,
                                  .close = SuperBundleEventHandler::OnPurchaseSuccess});
// The store learns from the result whether a window took over; on false, closed has not been run.
static const Answer outOfCoins(kGames, StoreHooks::Get().showSuperBundle, [](Action closed) {
  return SuperBundleEventHandler::Instance &&
         SuperBundleEventHandler::Instance->CanShowSuperBundleOnStoreOOCFlow(std::move(closed));
});
DESCRIBE(EventListItemContentSuperBundle, EventListItemContent) {}

// By spend segment.
static constexpr std::string_view kPackages[] = {"id_super_bundle_nonbuyer",
                                                 "id_super_bundle_lapse1", "id_super_bundle_lapse2",
                                                 "id_super_bundle_lapse3"};
static constexpr int kMost = 1'000'000'000;

// ---- what is kept ----

static constexpr std::string_view expirePref = "sb_expire";  // the latest time: not seen yet
static constexpr std::string_view nextPref = "sb_next";
static constexpr std::string_view bundlePref = "sb_bundleID";
// Kept so that a purchase can be matched with the run in which its bundle was on offer.
static constexpr std::string_view runPref = "sb_run";  // in which it is on offer
static constexpr std::string_view seenPref = "sb_seenB";
static constexpr std::string_view restPref = "sb_rest";  // days, for a purchase without a handler

// The limit itself still counts as before, which is why a purchase sets the time a minute back.
static bool BeforeExpire() {
  return DateTimeCheat::UtcNow() <= Prefs::GetTime(expirePref);
}

static bool isReadyForNext() {
  const DateTime now = DateTimeCheat::UtcNow();
  DateTime next = Prefs::GetTime(nextPref);
  // The bound is the furthest time that a cycle begun now could set: now plus the kept rest days,
  // or 7 if none are kept. The time is written back only when MendKept returns true.
  if (TrueTime::MendKept(next, now.AddDays(Prefs::GetInt(restPref, 7))))
    Prefs::SetTime(nextPref, next);
  return now > next;
}

static void CancelNotification() {
  LocalNotificationsPlugin::KillNotification(NotificationType::SB_REMINDER);
}

static void KillBundle() {
  // An empty id means that no bundle is kept, so repeated calls while nothing is on offer end
  // here.
  if (Prefs::GetString(bundlePref).empty()) return;
  Prefs::SetString(bundlePref, "");
  CancelNotification();
}

// Replaces any earlier reminder, so it can be called again whenever the end moves. It reads
// GetTimeEnd, so the expire time must be stored first.
void SuperBundleEventHandler::SetNotification() {
  CancelNotification();
  LocalNotificationsPlugin::PostNotif(
      {.type = NotificationType::SB_REMINDER,
       .when = GetTimeEnd() - TimeSpan::FromHours(1),
       .message = Localization::Localize(
           "super_bundle_reminder", "Your Super Bundle Offer is bursting with Coins! Collect Now!"),
       .until = GetTimeEnd()});
}

// ---- a cycle ----

void SuperBundleEventHandler::Init(const EventRecord& record) {
  OfferHandler::Init(record);
  const EventData economy = EventData::Economy(*record);
  economy["rew"].Read("low", playerSpendLow, 1, kMost);
  economy["rew"].Read("high", playerSpendHigh, 1, kMost);
  economy.Read("lapsed_purchase_days", lapseDurationDays, 0, kMost);
  economy.Read("bundle_expire_minutes", bundleDurationMinutes, 1, kMost);
  economy.Read("feature_cool_days", featureCooldownDays, 0, kMost);
  economy.Read("prompt_cool_seconds", promptCooldownSecs, 0, kMost);
  economy.Read("coin_balance_criteria", coinBalanceCriterion);
  // Comes after the reads, because the choice of a bundle and the start of a cycle depend on these
  // limits.
  if (IsEventValid()) UpdateStateLogic();
}

// Only the reminder goes. The kept id and times stay, so a later handler can go on with the same
// bundle.
void SuperBundleEventHandler::OnEventEnded() {
  CancelNotification();
}

void SuperBundleEventHandler::UpdateStateLogic() {
  // Within a cycle the kept bundle is restored; if its id is empty or unknown, one is chosen
  // afresh. Lapse and coin balance are not tested again here, so a player who wins coins keeps the
  // offer. Outside a cycle both the rest and the conditions of StartCycle must be met.
  const bool live = BeforeExpire()
                        ? SetPurchaseModel(Prefs::GetString(bundlePref)) || DetermineBundle()
                        : isReadyForNext() && StartCycle();
  live ? Prefs::SetInt(runPref, myEvent->id) : KillBundle();
  // The buttons are refreshed only when the offer appears or disappears.
  if (std::exchange(isShowing, live) != live) UpdateProgress();
}

// DetermineBundle stands last among the conditions because it stores the id; a player who fails an
// earlier one leaves Prefs untouched.
bool SuperBundleEventHandler::StartCycle() {
  if (myEvent->GetPhase() != GameEventV2::Phase::Running) return false;
  if (!isLapsedOrNonPurchaser() || !isUnderCoinLimit() || !DetermineBundle()) return false;
  Prefs::SetInt(seenPref, 0);
  Prefs::SetInt(restPref, featureCooldownDays);
  // With the latest time the offer cannot run out before it is seen; until then only the end of
  // the event limits it.
  Prefs::SetTime(expirePref, DateTime::Latest());
  // The rest is counted from the start of the cycle, not from its end. With 7 days, a cycle begun
  // on the 1st and run out on the 3rd can be followed by another after the 8th. A purchase moves
  // this time on.
  Prefs::SetTime(nextPref, DateTimeCheat::UtcNow().AddDays(featureCooldownDays));
  SetNotification();
  return true;
}

// The balance must be strictly below the limit: at 3500 a player with exactly 3500 gets no new
// cycle. It measures the currency that the bundle sells.
bool SuperBundleEventHandler::isUnderCoinLimit() const {
  const Player& player = *App::Player();
  return (MetaGame().SuperBundleUsesGems() ? Decimal(player.gems()) : player.credits()) <
         coinBalanceCriterion;
}

// ---- the offer ----

namespace {
struct SuperBundleEcon : FeatureEcon<SuperBundleEcon> {
  Json goods;  // by spend segment
};
}  // namespace
static const FeatureKnobs superBundleKnobs([]() -> KnobTable {
  return {{"sb_iap", SuperBundleEcon::Get().goods}};
});

// Without a knob it holds as much as the usual pack. Coins, then golden currency.
static std::pair<int, int> GoodsOf(std::string_view id) {
  // Matches kPackages by position, so both tables need the same length and order:
  // id_super_bundle_lapse2 has index 2 and gets 400.
  constexpr int kGolden[] = {100, 150, 400, 1000};
  const auto found = std::ranges::find(kPackages, id);
  // An unknown or empty id gives 0 coins and 0 golden currency, which callers take as no bundle.
  if (found == std::end(kPackages)) return {};
  const auto segment = static_cast<int>(found - kPackages);
  const UsualPack usual = UsualPack::Of(id);
  std::pair goods(MetaGame().SuperBundleUsesGems() ? usual.gems : usual.coins, kGolden[segment]);
  const EventData knob(OfferHandler::SegmentKnob(SuperBundleEcon::Get().goods, segment));
  knob.Read("c", goods.first, 1, kMost);
  knob.Read("g", goods.second, 0, kMost);
  return goods;
}

static void Add(PurchaseModel& purchase, int coins, int golden) {
  purchase.AddReward(MetaGame().SuperBundleUsesGems() ? "gems" : "credits", coins);
  purchase.AddReward("golden_currency", golden);
}

// The id is stored only once its purchase model has been built, so a failed choice never replaces
// the kept one.
bool SuperBundleEventHandler::DetermineBundle() {
  const float average = App::Player()->transactionsAverageAmount;
  const std::string_view id = kPackages[SpendSegment(average, playerSpendLow, playerSpendHigh)];
  if (!SetPurchaseModel(id)) return false;
  Prefs::SetString(bundlePref, id);
  return true;
}

// All or nothing: the members change only after both the goods and the model are found, so price,
// discount and amounts belong to one package.
bool SuperBundleEventHandler::SetPurchaseModel(std::string_view id) {
  const auto [coins, golden] = GoodsOf(id);
  const std::optional<PurchaseModel> model = coins > 0 ? PurchaseModel::Of(id) : std::nullopt;
  if (!model) return false;
  const UsualPack usual = UsualPack::Of(id);
  purchaseModel = model;
  priceUsual = usual.price, discount = usual.discount;
  coinReward = coins, goldReward = golden;
  return true;
}

// Adds the amounts remembered when the bundle was set, the same ones the window reads, rather than
// looking them up anew.
void SuperBundleEventHandler::AddGoods(PurchaseModel& purchase) const {
  Add(purchase, coinReward, goldReward);
}

// Looks the goods up by id, so the amounts are those the knobs give at this moment. An id outside
// kPackages ends with 0 coins and returns false.
bool SuperBundleEventHandler::RebuildPurchase(PurchaseModel& purchase) {
  const auto [coins, golden] = GoodsOf(purchase.id);
  Add(purchase, coins, golden);
  return coins > 0;
}

void SuperBundleEventHandler::OnPurchaseSuccess(const PurchaseModel& purchase) {
  EventHooks::Get().goldenCurrencySold.Run(purchase.GoldenCurrency().ToInt());
  // For example, id_super_bundle_lapse1 is tracked as purchase_sb_lapse1.
  App::Tracker()->track(Replace(purchase.id, "id_super_bundle_", "purchase_sb_"));
  // The sale has been counted by now, but a purchase from another run must not end the bundle that
  // is on offer today.
  if (EventSale::WasInAnotherRun(purchase, Prefs::GetInt(runPref))) return;
  const DateTime now = DateTimeCheat::UtcNow();
  Prefs::SetTime(expirePref, now - TimeSpan::FromMinutes(1));
  // A fresh rest starts at the purchase. Without a handler the days kept by StartCycle are used.
  Prefs::SetTime(
      nextPref, now.AddDays(Instance ? Instance->featureCooldownDays : Prefs::GetInt(restPref, 7)));
  KillBundle();
  // The expire time has passed and the id is cleared, so this normally turns isShowing off and
  // refreshes the buttons.
  if (Instance) Instance->UpdateStateLogic();
}

// ---- when its window opens ----

bool SuperBundleEventHandler::CheckAndShowPopup(TrackerPurchasePoints point, bool flyout,
                                                Action closed) {
  UpdateStateLogic();
  const DateTime now = DateTimeCheat::UtcNow();
  // isShowing looks only at the bundle's own time, so the end of the event needs its own test.
  if (!isShowing || now >= GetTimeEnd()) return false;
  // The fly-out skips the wait between prompts but restarts it below: after one at 10:00:00, a
  // wait of 120 seconds holds back other prompts through 10:02:00.
  if (!flyout && now <= nextPrompt) return false;
  nextPrompt = now + TimeSpan::FromSeconds(promptCooldownSecs);
  ShowPopup(point, flyout, std::move(closed));
  return true;
}

void SuperBundleEventHandler::ShowPopup(TrackerPurchasePoints point, bool flyout, Action closed) {
  purchasePoint = point;
  // Only the first showing in a cycle starts the countdown. At 240 minutes, a window first seen at
  // 10:00 sets the end to 14:00 and moves the reminder to 13:00, unless the event ends sooner.
  if (Prefs::GetInt(seenPref) != 1) {
    Prefs::SetInt(seenPref, 1);
    Prefs::SetTime(expirePref,
                   DateTimeCheat::UtcNow() + TimeSpan::FromMinutes(bundleDurationMinutes));
    SetNotification();
    UpdateProgress();
  }
  auto* const popup = flyout ? MetaGame().ShowPanelryFlyOut<SuperBundleEventPopup>()
                             : MetaGame().ShowPanelryMonolith<SuperBundleEventPopup>();
  // If no window could be made, closed runs at once, so that whoever waits for it can go on.
  popup ? popup->Get<KVQWindow>()->WhenClosed(std::move(closed)) : closed();
}

static const ShortOffer offer(kGames, 147, [](Arrival& arrival) {
  if (SuperBundleEventHandler::Instance)
    SuperBundleEventHandler::Instance->CheckAndShowPopup(
        arrival.inGame ? superbundle_levelcomplete : superbundle_lobby, false);
});

bool SuperBundleEventHandler::CanShowSuperBundleOnStoreOOCFlow(Action closed) {
  return CheckAndShowPopup(superbundle_storeOOC, true, std::move(closed));
}

// A press goes straight to ShowPopup: it neither obeys the wait between prompts nor restarts it.
void SuperBundleEventHandler::OnMainMenuButtonPressed(bool) {
  if (!IsEventHidden()) ShowPopup(superbundle_lobby, false);
}

void SuperBundleEventHandler::OnGameButtonPressed(bool) {
  if (!IsEventHidden()) ShowPopup(superbundle_gamescene_eventbutton, false);
}

void SuperBundleEventHandler::OnMyEventPopupClosed() {
  UpdateStateLogic();
  OfferHandler::OnMyEventPopupClosed();
  // UpdateStateLogic refreshes the buttons only on a change of isShowing, so this covers the case
  // where the offer goes on.
  UpdateProgress();
}

// ---- buttons, row and tracking ----

DateTime SuperBundleEventHandler::GetTimeEnd() {
  // The earlier end wins, so a bundle whose countdown outlasts the event is cut short with it.
  return std::min(Prefs::GetTime(expirePref), myEvent->timeExpire);
}

std::string SuperBundleEventHandler::GetMainMenuButtonText() {
  return Format("{0}\n{1}", GetEventDisplayName(), PricePurchaseString());
}

std::string SuperBundleEventHandler::GetGameButtonText() {
  return ClockText::Short(GetTimeLeft());
}

void SuperBundleEventHandler::AppendLevelCompleteData(Json& facts) {
  if (!purchaseModel) return;
  if (const auto sku = StoreConfig::Current().GetSku(purchaseModel->id))
    facts.Set("SuperBundle", *sku);
}

// Prints the state as it stands, without UpdateStateLogic, so the kept times can be compared with
// isShowing.
std::string SuperBundleEventHandler::GetHackPanelEventData() {
  const DateTime now = DateTimeCheat::UtcNow();
  const std::string id = Prefs::GetString(bundlePref);
  std::string text;
  const auto line = [&](std::string_view pattern, const auto& value) {
    text += Format(pattern, ToText(value)) + "\n";
  };
  line("TIME NOW {0}", now);
  line("Has Seen Popup This Cycle {0}", Prefs::GetInt(seenPref) == 1);
  line("Bundle Expire Time: {0}", Prefs::GetTime(expirePref));
  line("Event Expire Time: {0}", myEvent->timeExpire);
  line("Next Cycle Start: {0}", Prefs::GetTime(nextPref));
  line("Is Showing: {0}", isShowing);
  line("Next Popup: {0}", nextPrompt);
  line("Is Before Expire: {0}", BeforeExpire());
  line("Is After Next Cycle: {0}", isReadyForNext());
  line("Is Hidden: {0}", IsEventHidden());
  line("Popup Ready: {0}", now > nextPrompt);
  line("Current Package ID: {0}", id.empty() ? std::string("not set") : id);
  line("Current Package SKU: {0}", StoreConfig::Current().GetSku(id).value_or(""));
  line("Is Lapsed Or Non {0}", isLapsedOrNonPurchaser());
  line("Is under coin criteria {0}", isUnderCoinLimit());
  // Times 100, to be read beside the spend limits, which are in cents.
  line("Player Purchase Amt {0}", App::Player()->transactionsAverageAmount * 100);
  text += "KNOB DATA / ECON\n";
  line("lapse days {0}", lapseDurationDays);
  line("bundle mins {0}", bundleDurationMinutes);
  line("spend low {0}", playerSpendLow);
  line("spend high {0}", playerSpendHigh);
  line("cooldown days {0}", featureCooldownDays);
  line("prompt secs {0}", promptCooldownSecs);
  line("coin criteria {0}", coinBalanceCriterion);
  return text;
}
