#include "economy/subscriptions/WGSubscriptionManager.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/AmountText.h"
#include "economy/catalogue/PackagesManager.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/purchases/Checkout.h"
#include "economy/subscriptions/SubscriptionHandler.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"

TrackerPurchasePoints WGSubscriptionManager::subEntryPoint = TrackerPurchasePoints::Unknown;

namespace {

using enum SubScriptionType;
using Manager = WGSubscriptionManager;

const auto described = Describe<Manager, Component>("WGSubscriptionManager");
const ResetWith reset([] { Manager::subEntryPoint = TrackerPurchasePoints::Unknown; });

const Step start(kAllGames, App::Modules(), 12, [](App& app) { app.GetOrAdd<Manager>(); });
const Answer points(kAllGames, GoldenHooks::Get().ticketPoints, Manager::GetPointMultiplier);

SubscriptionHandler& Handler() {
  return *SubscriptionHandler::Instance();
}

JsonDictionary PackageOf(SubScriptionType kind) {
  return PackagesManager::GetPackageBySubscriptionID(PackagesManager::SPECIAL, kind);
}

std::string Dollars(const Json& price) {
  return "$" + PlainAmountText(price.Decimal(), "0.00");
}

const SubscriptionModel* ActiveRecord(SubScriptionType kind) {
  if (Handler().IsActive(kind)) return Handler().getCurrentModel(kind);
  Log::Error("trying to get the time of a subscription when none is active..");
  return nullptr;
}

}  // namespace

void Manager::InitKestrelSingleton() {
  if (!MetaGame().supportsSubscriptions()) return;
  Handler().onSubscriptionCollectAttempt.Add(this, &Manager::HandleCollectionResponse);
  Handler().onLostCollectFound.Add(this, &Manager::OnLostCollectFound);
  Handler().onSubscriptionPurchaseComplete.Add(this, [this](bool) { NoteActiveTickets(); });
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &Manager::OnSceneChanged);
  NoteActiveTickets();
}

void Manager::OnSceneChanged(SceneType) {
  Handler().UpdateOnSceneChanged();
}

// ---- what the player has ----

bool Manager::hasSubscription(SubScriptionType kind) const {
  return Handler().IsActive(kind);
}

bool Manager::hasAnySubscription() const {
  return hasSubscription(GOLDEN_TICKET) || hasSubscription(SILVER_TICKET);
}

bool Manager::silverTicketUnlocked() const {
  if (hasSubscription(SILVER_TICKET)) return true;
  return GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                        Handler().getSilverTicketUnlockLevel()) &&
         !hasSubscription(GOLDEN_TICKET);
}

bool Manager::HasSubscribedGoldenTicket() {
  return Prefs::GetInt(golden_ticket_purchased) == 1;
}

bool Manager::HasSubscribedSilverTicket() {
  return Prefs::GetInt(silver_ticket_purchased) == 1;
}

void Manager::SetHasSubscribed(SubScriptionType kind, bool subscribed) {
  Prefs::SetInt(kind == GOLDEN_TICKET ? golden_ticket_purchased : silver_ticket_purchased,
                subscribed);
  PrefsSerializationManager::SaveKeystash();
}

void Manager::NoteActiveTickets() {
  for (const SubScriptionType kind : ValuesOf<SubScriptionType>())
    if (hasSubscription(kind)) SetHasSubscribed(kind, true);
}

DateTime Manager::getSubscriptionStartTime(SubScriptionType kind) const {
  const SubscriptionModel* const record = ActiveRecord(kind);
  return record ? record->startTime() : DateTimeCheat::UtcNow();
}

// ---- what a ticket gives ----

int Manager::promoDailyCoinsAmount(SubScriptionType kind) const {
  if (MetaGame().subscriptionGrantsGems()) return Handler().getDailyGemAmount();
  return kind == GOLDEN_TICKET ? Handler().getDailyCoinAmount()
                               : Handler().getDailyCoinAmountSilver();
}

std::string Manager::pointMultiplier() const {
  return ToText(Handler().getPointMultiplier());
}

std::string Manager::pointXMoreMultiplier() const {
  return AmountText((Json(Handler().getPointMultiplier()).Decimal() - 1) * 100);
}

float Manager::GetPointMultiplier() {
  const Manager* const manager = Instance();
  const bool counts =
      manager && MetaGame().supportsSubscriptions() && manager->hasSubscription(GOLDEN_TICKET);
  return counts ? Handler().getPointMultiplier() : 0;
}

int Manager::GetAdditionalPoints(int basePoints) {
  return GoldenHooks::TicketBonus(basePoints);
}

// ---- buying ----

bool Manager::WillGetFreeTrial() {
  return MetaGame().supportsSubscriptions() && WillGetFreeTrial_Golden() &&
         WillGetFreeTrial_Silver();
}

bool Manager::WillGetFreeTrial_Golden() {
  const PlayerProperties& player = *App::Player()->properties;
  return !player.has_Active_Subscription && player.numSubscriptionsPurchased == 0 &&
         player.numTrialSubs == 0 && Handler().freeTrialEnabledGolden();
}

bool Manager::WillGetFreeTrial_Silver() {
  const PlayerProperties& player = *App::Player()->properties;
  return !player.has_Active_Subscription_Silver && player.numSubscriptionsPurchased_Silver == 0 &&
         player.numTrialSubs_Silver == 0 && Handler().freeTrialEnabledSilver();
}

int Manager::freeTrialDaysCount(SubScriptionType kind) const {
  return kind == GOLDEN_TICKET ? Handler().freeTrialDaysGolden() : Handler().freeTrialDaysSilver();
}

std::string Manager::GetPromoCostForPackage(SubScriptionType kind) const {
  const Json package = PackageOf(kind).getData();
  return package[PackagesManager::LOC_PRICE].Text(Dollars(package[PackagesManager::PRICE]));
}

float Manager::GetInitialPriceForPackage(SubScriptionType kind) {
  return static_cast<float>(PackageOf(kind).getData()["initial"].Double());
}

std::string Manager::GetInitialCostForPackage(SubScriptionType kind) const {
  return Dollars(GetInitialPriceForPackage(kind));
}

void Manager::TryPurchase(SubScriptionType kind) {
  const bool golden = kind == GOLDEN_TICKET;
  const bool first = !(golden ? HasSubscribedGoldenTicket() : HasSubscribedSilverTicket());
  PurchasePoint::current = subEntryPoint;
  PurchaseModel purchase(PackageOf(kind));
  purchase.AddTrackingInfo("1st GT Subscription", golden && first);
  purchase.AddTrackingInfo("1st ST Subscription", !golden && first);
  if (first) purchase.sale_price = GetInitialPriceForPackage(kind);
  Checkout::Buy(
      this, purchase, [this](const PurchaseResult& result) { purchaseResult(result); },
      Checkout::kSilent);
}

// ---- the day's reward ----

bool Manager::canCollectSubscription(SubScriptionType kind) const {
  return Handler().CanCollect(kind);
}

DateTime Manager::getNextCollectTime(SubScriptionType kind) const {
  const SubscriptionModel* const record = ActiveRecord(kind);
  return record ? record->collectedTime().AddDays(1) : DateTimeCheat::UtcNow();
}

void Manager::UITryCollect(SubScriptionType kind) {
  if (canCollectSubscription(kind))
    Handler().CollectSubscription(kind);
  else
    onCollectAttemptResult(false, collectResultStatus::local_not_ready);
}

void Manager::HandleCollectionResponse(const Json& answer) {
  using enum collectResultStatus;
  if (answer.IsNull()) return onCollectAttemptResult(false, no_response);
  if (!answer["success"].Bool()) return onCollectAttemptResult(false, no_success);
  const auto kind = SubscriptionHandler::TicketOf(answer["subscription"]["package_name"].Text());
  if (!kind) return onCollectAttemptResult(false, no_sub_data);
  kind == GOLDEN_TICKET ? CollectSub_Gold() : CollectSub_Silver();
}

void Manager::CollectSub_Gold() {
  GiveDailyReward(GOLDEN_TICKET);
  onCollectAttemptResult(true, collectResultStatus::success);
}

void Manager::CollectSub_Silver() {
  GiveDailyReward(SILVER_TICKET);
  onCollectAttemptResult(true, collectResultStatus::success);
}

void Manager::OnLostCollectFound(SubScriptionType kind) {
  GiveDailyReward(kind);
  NotificationCenter::DefaultCenter()->PostNotification(
      this, MetaGame().subscriptionGrantsGems() ? "GemStatViewUpdate" : "CoinsStatViewUpdate",
      Json().Set("animate", true));
}

void Manager::GiveDailyReward(SubScriptionType kind) {
  const std::string ticket = kind == GOLDEN_TICKET ? "Golden Ticket" : "Silver Ticket";
  const int amount = promoDailyCoinsAmount(kind);
  Player& player = *App::Player();
  if (MetaGame().subscriptionGrantsGems()) {
    player.AddGems(amount, ticket + " Daily Gems");
    player.TrackNonCoinReward(ticket + " Subscription Daily Gems", {}, "Gems", ToText(amount));
  } else {
    player.AddCredits(amount, ticket + " Daily Coins");
  }
  player.SaveState();
}
