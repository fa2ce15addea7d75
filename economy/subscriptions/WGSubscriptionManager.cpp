/*
 * Stands between the ticket screens and SubscriptionHandler: it answers what is held, offered and
 * due, starts purchases and pays out the daily reward. Collecting runs from UITryCollect to the
 * handler, whose answer comes back through HandleCollectionResponse; that pays through
 * GiveDailyReward and then raises onCollectAttemptResult. Purchases go through Checkout and end in
 * purchaseResult. What was ever bought is kept in Prefs, apart from what is active now, and Ledger
 * entries keep one collection from being paid twice.
 */
#include "economy/subscriptions/WGSubscriptionManager.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/purchases/Checkout.h"
#include "economy/subscriptions/SubscriptionHandler.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"

TrackerPurchasePoints& WGSubscriptionManager::subEntryPoint =
    PerWorld(TrackerPurchasePoints::Unknown);

namespace {

using enum SubScriptionType;

DESCRIBE(WGSubscriptionManager, Component) {}

const Step subscriptionManagerStart(kAllGames, App::Modules(), 12,
                                    [](App& app) { app.GetOrAdd<WGSubscriptionManager>(); });
const Answer points(kAllGames, GoldenHooks::Get().ticketPoints,
                    WGSubscriptionManager::GetPointMultiplier);

SubscriptionHandler& Handler() {
  return *SubscriptionHandler::Instance();
}

JsonDictionary PackageOf(SubScriptionType kind) {
  return PackagesManager::GetPackageBySubscriptionID(PackagesManager::SPECIAL, kind);
}

std::string TicketPrice(const Json& price) {
  return "$" + PlainAmountText(price.Decimal(), "0.00");
}

// Returns null, after logging an error, when no such ticket is active, so callers test the pointer
// before they use it.
const SubscriptionModel* ActiveRecord(SubScriptionType kind) {
  if (Handler().IsActive(kind)) return Handler().getCurrentModel(kind);
  Log::Error("trying to get the time of a subscription when none is active..");
  return nullptr;
}

}  // namespace

void WGSubscriptionManager::InitKestrelSingleton() {
  if (!MetaGame().supportsSubscriptions()) return;
  Handler().onSubscriptionCollectAttempt.Add(this,
                                             &WGSubscriptionManager::HandleCollectionResponse);
  Handler().onLostCollectFound.Add(this, &WGSubscriptionManager::OnLostCollectFound);
  Handler().onSubscriptionPurchaseComplete.Add(this, [this](bool) { NoteActiveTickets(); });
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &WGSubscriptionManager::OnSceneChanged);
  // Covers a ticket that was already active when the app started; the purchase listener above
  // covers one bought later.
  NoteActiveTickets();
}

void WGSubscriptionManager::OnSceneChanged(SceneType) {
  Handler().UpdateOnSceneChanged();
}

// ---- what the player has ----

bool WGSubscriptionManager::hasSubscription(SubScriptionType kind) const {
  return Handler().IsActive(kind);
}

bool WGSubscriptionManager::hasAnySubscription() const {
  return hasSubscription(GOLDEN_TICKET) || hasSubscription(SILVER_TICKET);
}

bool WGSubscriptionManager::isOffered(SubScriptionType kind) const {
  // A silver ticket held does not stop the golden one from being offered, but an active golden
  // ticket keeps silver back, through silverTicketUnlocked.
  return !hasSubscription(kind) && Handler().IsOnSale(kind) &&
         (kind == GOLDEN_TICKET || silverTicketUnlocked());
}

bool WGSubscriptionManager::silverTicketUnlocked() const {
  // Checked before the level, so that a holder counts as unlocked whatever his level, and even
  // with a golden ticket beside it.
  if (hasSubscription(SILVER_TICKET)) return true;
  return GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                        Handler().getSilverTicketUnlockLevel()) &&
         !hasSubscription(GOLDEN_TICKET);
}

bool WGSubscriptionManager::HasSubscribedGoldenTicket() {
  return Prefs::GetInt(golden_ticket_purchased) == 1;
}

bool WGSubscriptionManager::HasSubscribedSilverTicket() {
  return Prefs::GetInt(silver_ticket_purchased) == 1;
}

void WGSubscriptionManager::SetHasSubscribed(SubScriptionType kind, bool subscribed) {
  Prefs::SetInt(kind == GOLDEN_TICKET ? golden_ticket_purchased : silver_ticket_purchased,
                subscribed);
}

// Sets the flags and never clears them. They outlast the ticket's expiry, which is how TryPurchase
// tells a first purchase from a later one.
void WGSubscriptionManager::NoteActiveTickets() {
  for (const SubScriptionType kind : ValuesOf<SubScriptionType>())
    if (hasSubscription(kind)) SetHasSubscribed(kind, true);
}

DateTime WGSubscriptionManager::getSubscriptionStartTime(SubScriptionType kind) const {
  const SubscriptionModel* const record = ActiveRecord(kind);
  return record ? record->startTime() : DateTimeCheat::UtcNow();
}

// ---- what a ticket gives ----

int WGSubscriptionManager::promoDailyCoinsAmount(SubScriptionType kind) const {
  if (MetaGame().subscriptionGrantsGems()) return Handler().getDailyGemAmount();
  return kind == GOLDEN_TICKET ? Handler().getDailyCoinAmount()
                               : Handler().getDailyCoinAmountSilver();
}

std::string WGSubscriptionManager::pointMultiplier() const {
  return ToText(Handler().getPointMultiplier());
}

std::string WGSubscriptionManager::pointXMoreMultiplier() const {
  // A multiplier of 2 gives (2 - 1) * 100 = 100, and 1.5 gives 50.
  return AmountText((Json(Handler().getPointMultiplier()).Decimal() - 1) * 100);
}

float WGSubscriptionManager::GetPointMultiplier() {
  const WGSubscriptionManager* const manager = Instance();
  const bool counts =
      manager && MetaGame().supportsSubscriptions() && manager->hasSubscription(GOLDEN_TICKET);
  return counts ? Handler().getPointMultiplier() : 0;
}

int WGSubscriptionManager::GetAdditionalPoints(int basePoints) {
  return GoldenHooks::TicketBonus(basePoints);
}

// ---- buying ----

bool WGSubscriptionManager::WillGetFreeTrial() {
  // One ticket bought, or one trial used, of either kind is enough to end the trial for both.
  return MetaGame().supportsSubscriptions() && WillGetFreeTrial_Golden() &&
         WillGetFreeTrial_Silver();
}

bool WGSubscriptionManager::WillGetFreeTrial_Golden() {
  const PlayerProperties& player = *App::Player()->properties;
  return !player.has_Active_Subscription && player.numSubscriptionsPurchased == 0 &&
         player.numTrialSubs == 0 && Handler().freeTrialEnabledGolden();
}

bool WGSubscriptionManager::WillGetFreeTrial_Silver() {
  const PlayerProperties& player = *App::Player()->properties;
  return !player.has_Active_Subscription_Silver && player.numSubscriptionsPurchased_Silver == 0 &&
         player.numTrialSubs_Silver == 0 && Handler().freeTrialEnabledSilver();
}

int WGSubscriptionManager::freeTrialDaysCount(SubScriptionType kind) const {
  return kind == GOLDEN_TICKET ? Handler().freeTrialDaysGolden() : Handler().freeTrialDaysSilver();
}

std::string WGSubscriptionManager::GetPromoCostForPackage(SubScriptionType kind) const {
  const Json package = PackageOf(kind).getData();
  return package[PackagesManager::LOC_PRICE].Text(TicketPrice(package[PackagesManager::PRICE]));
}

float WGSubscriptionManager::GetInitialPriceForPackage(SubScriptionType kind) {
  return static_cast<float>(PackageOf(kind).getData()["initial"].Double());
}

std::string WGSubscriptionManager::GetInitialCostForPackage(SubScriptionType kind) const {
  return TicketPrice(GetInitialPriceForPackage(kind));
}

void WGSubscriptionManager::TryPurchase(SubScriptionType kind, Object* asker) {
  const bool golden = kind == GOLDEN_TICKET;
  // Read before the purchase starts, because NoteActiveTickets sets the flag once the ticket is
  // active.
  const bool first = !(golden ? HasSubscribedGoldenTicket() : HasSubscribedSilverTicket());
  // Screens choose subEntryPoint before they open the offer. It is copied here, when the purchase
  // starts, so the last value set is the one that counts.
  PurchasePoint::current = subEntryPoint;
  PurchaseModel purchase(PackageOf(kind));
  purchase.AddTrackingInfo("1st GT Subscription", golden && first);
  purchase.AddTrackingInfo("1st ST Subscription", !golden && first);
  // The store gives one trial, with the first ticket of either kind.
  const float initial = GetInitialPriceForPackage(kind);
  // With a trial and no initial price, sale_price becomes 0. Without either, or on a later
  // purchase, it keeps what PurchaseModel gave it.
  if (first && (initial > 0 || WillGetFreeTrial())) purchase.sale_price = initial;
  Checkout::Buy(
      asker, purchase, [this](const PurchaseResult& result) { purchaseResult(result); },
      Checkout::kSilent,
      [kind](const Callback<void(bool)>& told) { told(Handler().IsOnSale(kind)); });
}

// ---- the day's reward ----

bool WGSubscriptionManager::canCollectSubscription(SubScriptionType kind) const {
  return Handler().CanCollect(kind);
}

DateTime WGSubscriptionManager::getNextCollectTime(SubScriptionType kind) const {
  const DateTime now = DateTimeCheat::UtcNow(), onServer = ServerHandler::ServerTime();
  // Server time 22:30 leaves 1:30 until midnight; with the device at 22:40 the result is 00:10 by
  // the device. A caller that subtracts DateTimeCheat::UtcNow() gets the 1:30 back, however wrong
  // the device's clock is. Without an active ticket the result is simply now.
  return ActiveRecord(kind) ? now + (onServer.date().AddDays(1) - onServer) : now;
}

// A refusal is raised inside this call, so a listener must be attached before calling it.
void WGSubscriptionManager::UITryCollect(SubScriptionType kind) {
  if (canCollectSubscription(kind))
    Handler().CollectSubscription(kind);
  else
    onCollectAttemptResult(false, collectResultStatus::local_not_ready);
}

void WGSubscriptionManager::HandleCollectionResponse(const Json& answer) {
  using enum collectResultStatus;
  // The checks run from the outside in: no answer at all, an answer without success, then a
  // package name that belongs to no ticket. Each ends with its own status and pays nothing.
  if (answer.IsNull()) return onCollectAttemptResult(false, no_response);
  if (!answer["success"].Bool()) return onCollectAttemptResult(false, no_success);
  const auto kind = SubscriptionHandler::TicketOf(answer["subscription"]["package_name"].Text());
  if (!kind) return onCollectAttemptResult(false, no_sub_data);
  // kind holds a value here, so whatever is not golden is silver.
  kind == GOLDEN_TICKET ? CollectSub_Gold() : CollectSub_Silver();
}

void WGSubscriptionManager::CollectSub_Gold() {
  GiveDailyReward(GOLDEN_TICKET);
  // Also raised when GiveDailyReward found the collection already paid, so success does not prove
  // that coins were added just now.
  onCollectAttemptResult(true, collectResultStatus::success);
}

void WGSubscriptionManager::CollectSub_Silver() {
  GiveDailyReward(SILVER_TICKET);
  onCollectAttemptResult(true, collectResultStatus::success);
}

// Pays without raising onCollectAttemptResult, since no tap asked for it; the notification tells
// the stat views instead.
void WGSubscriptionManager::OnLostCollectFound(SubScriptionType kind) {
  GiveDailyReward(kind);
  NotificationCenter::DefaultCenter()->PostNotification(
      this, MetaGame().subscriptionGrantsGems() ? "GemStatViewUpdate" : "CoinsStatViewUpdate",
      Json().Set("animate", true));
}

// Another device of his may have been given the same day's, or find it as one that got lost.
void WGSubscriptionManager::GiveDailyReward(SubScriptionType kind) {
  const SubscriptionModel& record = *Handler().getCurrentModel(kind);
  // collected_at is part of the key, so each new collection gets its own entry. The record must
  // already carry the new time when this runs: with the old one the key is found and nothing is
  // paid.
  const std::string day = Concat("ticket ", record.packageName, " ", record.collected_at);
  if (Ledger::Has(day)) return;
  const Ledger::Once had(day);
  const std::string ticket = kind == GOLDEN_TICKET ? "Golden Ticket" : "Silver Ticket";
  const int amount = promoDailyCoinsAmount(kind);
  if (MetaGame().subscriptionGrantsGems())
    Rewards::Give("gems_won", amount, {ticket + " Subscription Daily Gems"});
  else
    Rewards::Give("credits", amount, {ticket + " Daily Coins"}, Rewards::kFlies);
}
