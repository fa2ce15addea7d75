/*
 * Keeps a local copy of the golden and silver tickets in step with the server, and turns store
 * purchases and daily collects into goods once the server has booked them. Requests go out through
 * RequestState, and its answers come back through OnGetSubscription, which updates settings, then
 * records, then lost rewards and waiting purchases. The two tickets share this code and differ by
 * their row in kPlaces and their slot in tickets_. Records are saved in Prefs, while the settings
 * start from defaults at each launch.
 */
#include "economy/subscriptions/SubscriptionHandler.h"

#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "device/notifications/LocalNotificationsPlugin.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/catalogue/StoreConfig.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/purchases/PurchaseExtra.h"
#include "economy/purchases/PurchasesHandler.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/play/Settings.h"
#include "net/JsonApiRequester.h"
#include "net/ServerHandler.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackedPurchase.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackingComponent.h"
#include "net/tracking/TrackingHandler.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

#include <algorithm>

namespace {

using enum SubScriptionType;

// The observer in AwakeLogic names this method by text, so both must change together.
DESCRIBE(SubscriptionHandler, Component) {
  FUNCTIONS(OnServerResponded);
}

const Step subscriptionHandlerStart(kAllGames, App::Modules(), 11, [](App&) {
  if (!SubscriptionHandler::Instance())
    Log::Error("SubscriptionHandler.Instance was not instantiated for some odd reason.");
});

// Where each ticket stands in the catalogue, the server's answers, the save and the player.
struct Places {
  std::string_view id, section, suffix;
  bool PlayerProperties::*active;
  int PlayerProperties::*paid, PlayerProperties::*trials;
};
// PlacesOf uses the enum value as an index, so the rows must stay in the order of
// SubScriptionType, as must the slots of tickets_.
constexpr Places kPlaces[] = {
    {StoreConfig::id_golden_ticket_subscription, "golden", "_gt",
     &PlayerProperties::has_Active_Subscription, &PlayerProperties::numSubscriptionsPurchased,
     &PlayerProperties::numTrialSubs},
    {StoreConfig::id_silver_ticket_subscription, "silver", "_st",
     &PlayerProperties::has_Active_Subscription_Silver,
     &PlayerProperties::numSubscriptionsPurchased_Silver, &PlayerProperties::numTrialSubs_Silver},
};
constexpr SubScriptionType kTickets[] = {GOLDEN_TICKET, SILVER_TICKET};

// A buyer waits for so many requests, a second apart. Then he is let go, and they get rarer.
constexpr int kEagerAttempts = 10;

const Places& PlacesOf(SubScriptionType kind) {
  return kPlaces[static_cast<size_t>(kind)];
}

// For the golden ticket this gives "current_subscriptions_gt". Another suffix would lose the
// records that players have already saved.
std::string RecordKey(SubScriptionType kind) {
  return Concat(SubscriptionHandler::CURRENT_SUBSCRIPTIONS_KEY, PlacesOf(kind).suffix);
}

// `collected_at` of the last reward that is on the balance of this save. The server may have booked
// a later one: its answer got lost, or the save is a copy from before.
std::string HadRewardKey(SubScriptionType kind) {
  return Concat("open_subscription_collect", PlacesOf(kind).suffix);
}

std::optional<SubScriptionType> TicketIn(std::string_view section, const Json& state) {
  // The section name decides first. A ticket under any other name is recognised by the sku of its
  // active record, and one without a known sku gives none.
  for (const SubScriptionType kind : kTickets)
    if (PlacesOf(kind).section == section) return kind;
  return SubscriptionHandler::TicketOf(state["active"]["package_name"].Text());
}

std::string Address() {
  return "/api/subscriptions/" + EscapeUrl(App::Player()->id);
}

PlayerProperties& Properties() {
  return *App::Player()->properties;
}

InAppPurchasesManager& Purchases() {
  return *InAppPurchasesManager::Instance();
}

void TrackPaid(const PurchaseModel& purchase, const NativePurchase& reported) {
  App::Tracker()->track(Events::SUBSCRIPTION_PURCHASE);
  // The price is sent as an event name without its point: 9.99 becomes "999".
  App::Tracker()->track(Replace(ToText(purchase.sale_price), ".", ""));
  SubscriptionHandler::RegisterPurchase(purchase);
  TrackedPurchase tracked = purchase.ForTracking();
  tracked.nativePurchase = reported.ForTracking();
  TrackingHandler::Instance()->TrackSubscriptionPurchase(tracked);
  Purchases().AddTracked(reported.token);
}

const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 13, [](Json& player) {
  const SubscriptionHandler* const handler = SubscriptionHandler::Instance();
  if (!handler) return;
  for (const SubScriptionType kind : kTickets) {
    const std::string ticket = kind == GOLDEN_TICKET ? "Golden Ticket" : "Silver Ticket";
    const bool active = handler->IsActive(kind);
    const bool onTrial = active && handler->getCurrentModel(kind)->trial;
    // The trial count tells "Pending" from the rest: 0 is "Pending", 1 with a running trial is
    // "Active", and 1 without it is "Completed". A running trial does not count as an active
    // subscription in the line above it.
    const bool tried = Properties().*PlacesOf(kind).trials != 0;
    player.Set(ticket + " Sub Active", active && !onTrial);
    player.Set(ticket + " Trial", !tried ? "Pending" : onTrial ? "Active" : "Completed");
  }
});

}  // namespace

void SubscriptionHandler::AwakeLogic() {
  object()->Survive();
  // UpdateNextSubscription passes over expiries before this moment. A record that ran out while
  // the game was closed is left to the delayed check at the end of this method.
  lastUpdated_ = Clock::utcNow();
  Purchases().addSubscriptionListener({this, &SubscriptionHandler::ProcessPurchase},
                                      {this, &SubscriptionHandler::PurchaseFailed});
  LoadCurrentSubscription();
  GetOrAdd<FrameSkipper>()->updateLogic = {this, &SubscriptionHandler::UpdateNextSubscription};
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerResponded");
  // Needs the loaded records, so it comes after LoadCurrentSubscription.
  for (const SubScriptionType kind : kTickets) Properties().*PlacesOf(kind).active = IsActive(kind);
  // The synchronisation at a start asks. Who started offline may have had a renewal before it.
  After(secondsUntilNextRequest, "start",
        [this] { isExpiryOpen_ |= !econUpdated_ && !AreAllActive(); });
}

std::optional<SubScriptionType> SubscriptionHandler::TicketOf(std::string_view sku) {
  for (const SubScriptionType kind : kTickets)
    if (StoreConfig::Current().GetSku(PlacesOf(kind).id) == sku) return kind;
  return std::nullopt;
}

// ---- the records ----

const SubscriptionModel* SubscriptionHandler::getCurrentModel(SubScriptionType kind) const {
  // The pointer leads into tickets_ and is good only while the record stays there;
  // OnGetSubscription may reset it. A kind out of range gives null here, whereas Of throws.
  const auto index = static_cast<size_t>(kind);
  return index < tickets_.size() && tickets_[index].record ? &*tickets_[index].record : nullptr;
}

bool SubscriptionHandler::IsActive(SubScriptionType kind) const {
  const SubscriptionModel* const record = getCurrentModel(kind);
  return record && record->IsActive();
}

bool SubscriptionHandler::CanCollect(SubScriptionType kind) const {
  const SubscriptionModel* const record = getCurrentModel(kind);
  return record && record->CanCollect();
}

std::vector<SubscriptionModel> SubscriptionHandler::eitherSubscription() const {
  std::vector<SubscriptionModel> records;
  for (const Ticket& ticket : tickets_)
    if (ticket.record) records.push_back(*ticket.record);
  return records;
}

bool SubscriptionHandler::AreAllActive() const {
  // True also when there is no record at all, so callers that look for an expired ticket find
  // none.
  return std::ranges::all_of(eitherSubscription(), &SubscriptionModel::IsActive);
}

void SubscriptionHandler::SaveSubscription() const {
  // A missing record deletes its key; otherwise a ticket that was reset would come back at the
  // next load.
  for (const SubScriptionType kind : kTickets) {
    if (const SubscriptionModel* record = getCurrentModel(kind))
      Prefs::SetString(RecordKey(kind), record->Serialize());
    else
      Prefs::DeleteKey(RecordKey(kind));
  }
}

void SubscriptionHandler::LoadCurrentSubscription() {
  for (const SubScriptionType kind : kTickets)
    Of(kind).record = SubscriptionModel::Deserialize(Prefs::GetString(RecordKey(kind)));
}

// ---- the server's state ----

void SubscriptionHandler::GetSubscription() {
  // A negative span means that the clock was set back. Asking at once then avoids a wait until it
  // has caught up. Otherwise a call 12 seconds after the last request is dropped, and one after 30
  // goes out.
  const double since = (DateTimeCheat::UtcNow() - lastServerCall_).totalSeconds();
  if (since < 0 || since >= secondsUntilNextRequest) RequestState();
}

// Sends without regard to the interval, but restarts it for GetSubscription. When it can't send,
// it leaves lastServerCall_ alone, so the next try is not held back.
void SubscriptionHandler::RequestState() {
  if (!App::ApiRequester()->Reachable() || !Player()->IsKnownToServer()) return;
  lastServerCall_ = DateTimeCheat::UtcNow();
  std::string orders;
  const auto name = [&](const std::string& order) {
    orders += Concat(orders.empty() ? "" : ",", order);
  };
  // Names the orders of the held records and of purchases that still wait for one, joined as
  // "A,B".
  for (const Ticket& ticket : tickets_) {
    if (ticket.record) name(ticket.record->purchaseId);
    if (ticket.bought)
      name(Json::Parse(ticket.bought->originalJson).value_or(Json())["orderId"].Text());
  }
  App::ApiRequester()->DoGet(
      Address(), {this, &SubscriptionHandler::OnGetSubscription},
      Json().Set("platform", NativePurchase::Platform).Set("orders", orders));
}

void SubscriptionHandler::OnGetSubscription(const Json& answer) {
  // Set even for a failed answer. isExpiryOpen_ is cleared only by a successful one, so after a
  // failure UpdateNextSubscription goes on asking.
  lastUpdated_ = ServerHandler::ServerTime();
  if (!answer["success"].Bool()) return;
  isExpiryOpen_ = false;
  for (const SubScriptionType kind : kTickets) {
    const Json& settings = answer[PlacesOf(kind).section];
    // A ticket whose section is missing from the answer is off sale, but keeps its last settings
    // and its record.
    Of(kind).onSale = settings.IsObject();
    UpdateSettings(settings, kind);
  }
  // He has signed out, and his account has kept it.
  for (Ticket& ticket : tickets_)
    if (ticket.record && std::ranges::count(answer["anothers"], Json(ticket.record->purchaseId)))
      ticket.record.reset();
  SaveSubscription();
  // Those that are no longer on sale come last, under names of their own.
  for (const auto& [name, state] : answer["subscriptions"].Members())
    if (const auto kind = TicketIn(name, state)) UpdateSubData(state, *kind);
}

// What makes no sense leaves all as it was: it would be taken from a balance.
static void ReadAmount(const Json& settings, std::string_view name, int& amount) {
  // An absent value falls back to the current one. With 1000 coins set, -5 leaves 1000, while 0 is
  // accepted.
  if (const int read = settings[name].Int(amount); read >= 0) amount = read;
}

void SubscriptionHandler::UpdateSettings(const Json& settings, SubScriptionType kind) {
  if (!settings.IsObject()) return;
  ReadAmount(settings, "coins", Of(kind).dailyCoins);
  // Both tickets write the same gem amount. OnGetSubscription reads golden first, so a valid
  // silver value wins.
  ReadAmount(settings, "gems", dailyGemAmount_);
  // A multiplier below 1 would cut the player's points, so 0.5 is ignored and 2.5 is taken.
  if (const double points = settings["points"].Double(); kind == GOLDEN_TICKET && points >= 1)
    pointMultiplier_ = static_cast<float>(points);
  if (kind == SILVER_TICKET)
    silverTicketUnlockLevel_ = settings["unlock_level"].Int(silverTicketUnlockLevel_);
  UpdateTrialData(settings["trial"], kind);
  econUpdated_ = true;
}

void SubscriptionHandler::UpdateTrialData(const Json& trial, SubScriptionType kind) {
  // Trial days are set per platform. 0 is a valid answer and switches the trial off.
  const Json& here = trial[NativePurchase::Platform];
  if (here.Has("days")) ReadAmount(here, "days", Of(kind).freeTrialDays);
}

// The server's counts come last: they include a purchase that is completed here.
void SubscriptionHandler::UpdateSubData(const Json& state, SubScriptionType kind) {
  if (state["active"].IsObject()) {
    // The record must be in place first: GiveLostReward reads its collected_at, and
    // CompletePurchase its trial flag.
    UpdateSubscriptionModel(state["active"]);
    GiveLostReward(kind);
    if (Of(kind).bought && IsActive(kind)) CompletePurchase(kind);
  }
  const Places& places = PlacesOf(kind);
  // With a count of 0, CompletePurchase makes it 1 and the server's 1 then replaces it. The other
  // way round the same purchase would give 2.
  if (state.Has("non_trial_count")) Properties().*places.paid = state["non_trial_count"].Int();
  if (state.Has("trial_count")) Properties().*places.trials = state["trial_count"].Int();
}

void SubscriptionHandler::UpdateSubscriptionModel(const Json& record) {
  if (const auto kind = TicketOf(record["package_name"].Text())) {
    std::optional<SubscriptionModel>& current = Of(*kind).record;
    // Read before Take overwrites the record. Renewed runs only for a known ticket that goes from
    // over to active without a purchase waiting here; a first record is no renewal.
    const bool wasOver = current && !current->IsActive();
    if (!current) current.emplace();
    current->Take(record);
    if (wasOver && current->IsActive() && !Of(*kind).bought) Renewed().Run();
  }
  SaveSubscription();
}

void SubscriptionHandler::OnServerResponded() {
  // Answers that arrive around a store transaction start no request.
  if (TrackingComponent::LastIntent() == TrackingComponent::AppPauseIntent::Transaction) return;
  // A ticket is open while it has no record or its last collect is unsettled. GetSubscription's
  // interval keeps this from asking after every response.
  const auto isOpen = [](const Ticket& ticket) { return !ticket.record || ticket.unanswered; };
  if (!econUpdated_ || std::ranges::any_of(tickets_, isOpen)) GetSubscription();
}

void SubscriptionHandler::UpdateOnSceneChanged() {
  const bool hasPaid = Properties().numSubscriptionsPurchased != 0 ||
                       Properties().numSubscriptionsPurchased_Silver != 0;
  if (!hasPaid || AreAllActive()) return;
  lastUpdated_ = ServerHandler::ServerTime();
  GetSubscription();
}

// Once for each expiry, since it may have been a renewal, and again until the server answers.
void SubscriptionHandler::UpdateNextSubscription() {
  if (isExpiryOpen_) return GetSubscription();
  for (const SubscriptionModel& record : eitherSubscription()) {
    // Takes an expiry that falls between the last update and now. With lastUpdated_ at 11:50 and
    // an end at 12:00, the first check after 12:00 passes; lastUpdated_ then moves beyond 12:00
    // and the same expiry is skipped.
    if (record.IsActive() || record.expireTime() < lastUpdated_) continue;
    if (CompanyDevices::CompanyDevice())
      Log::Info(Format("UpdateNextSubscription {0} {1} {2}", lastUpdated_, record.expireTime(),
                       record.IsActive()));
    // Set before asking, since GetSubscription may hold the request back; the next update then
    // tries again.
    isExpiryOpen_ = true;
    lastUpdated_ = ServerHandler::ServerTime();
    GetSubscription();
    return Purchases().QueryHistory();
  }
}

// ---- the day's reward ----

void SubscriptionHandler::CollectSubscription(SubScriptionType kind) {
  // The flag is raised only when there is something to collect, and it blocks a second request
  // until the answer is in.
  if (!CanCollect(kind) || std::exchange(Of(kind).collecting, true)) return;
  const SubscriptionModel& record = *Of(kind).record;
  // Notes the last reward that this save has. If the server books the next one and the answer gets
  // lost, GiveLostReward can tell by the difference.
  Prefs::SetString(HadRewardKey(kind), ToText(record.collected_at));
  Settings::FlushNow();  // before the server can book it

  Json request = Json().Set("collect", true);
  request.Set("package_name", record.packageName).Set("package", record.packageName);
  App::ApiRequester()->DoPut(Address(), request, {this, [this, kind](const Json& answer) {
                                                    OnCollectSubscription(answer, kind);
                                                  }});
}

void SubscriptionHandler::OnCollectSubscription(const Json& answer, SubScriptionType kind) {
  lastUpdated_ = ServerHandler::ServerTime();
  Of(kind).collecting = false;
  const Json& record = answer["subscription"];
  const bool booked = answer["success"].Bool() && record.IsObject();
  // Takes over the new collected_at, which is then saved as received below.
  if (booked) UpdateSubscriptionModel(record);
  Of(kind).unanswered = !booked || !TicketOf(record["package_name"].Text());
  if (Of(kind).unanswered)
    RequestState();  // perhaps it was booked all the same
  else
    Prefs::SetString(HadRewardKey(kind), ToText(Of(kind).record->collected_at));
  onSubscriptionCollectAttempt(answer);
}

void SubscriptionHandler::GiveLostReward(SubScriptionType kind) {
  Ticket& ticket = Of(kind);
  // Returns without touching the saved mark, so a later answer can still find the reward once the
  // collect has ended or a listener is there.
  if (ticket.collecting || !ticket.record || onLostCollectFound.empty()) return;
  const Decimal last = ticket.record->collected_at;
  Decimal had;
  // Without a saved mark the server's value counts as received, and nothing is given.
  if (!FromText(Prefs::GetString(HadRewardKey(kind)), had)) had = last;
  // Moved on before the event, so one reward is reported once. With 100 saved and 200 on the
  // server, 200 is stored and the event runs; the next answer compares 200 with 200.
  Prefs::SetString(HadRewardKey(kind), ToText(last));
  ticket.unanswered = false;
  if (last > had) onLostCollectFound(kind);
}

// ---- buying ----

void SubscriptionHandler::ProcessPurchase(const NativePurchase& purchase) {
  const auto kind = TicketOf(purchase.sku);
  if (!kind) return;
  // A token already granted must not pay out again; at most the record is fetched anew.
  if (Purchases().IsGranted(purchase.token)) {
    // The store has just told the server again.
    if (!IsActive(*kind)) After(1, "record", {this, &SubscriptionHandler::RequestState});
    return;
  }
  if (purchase.isPending) {
    if (Purchases().IsAnswering()) TellPending(*kind);
    return;
  }
  // Nothing is granted yet. CompletePurchase does that when an answer brings an active record.
  Of(*kind).bought = purchase;
  AwaitRecord(0);
}

// The store tells the server in its own time.
void SubscriptionHandler::AwaitRecord(int attempt) {
  // Attempts 0 to 9 ask a second apart. Attempt 10 reports the purchase as pending, once because
  // of the exact comparison, and from then on the wait is 30 seconds. The chain ends when no
  // ticket has a purchase waiting.
  bool waits = false;
  for (const SubScriptionType kind : kTickets) {
    if (!Of(kind).bought) continue;
    waits = true;
    if (attempt == kEagerAttempts) TellPending(kind);
  }
  if (!waits) return;
  // GetSubscription would swallow requests that come a second apart.
  RequestState();
  After(attempt < kEagerAttempts ? 1 : secondsUntilNextRequest, "record",
        [this, attempt] { AwaitRecord(attempt + 1); });
}

void SubscriptionHandler::TellPending(SubScriptionType kind) {
  // Only the id is filled in. The purchase itself stays in `bought` and can still be completed
  // later.
  PurchaseModel purchase;
  purchase.id = PlacesOf(kind).id;
  Purchases().settled({PurchaseResult::kPending, purchase});
}

void SubscriptionHandler::CompletePurchase(SubScriptionType kind) {
  const Places& places = PlacesOf(kind);
  // Needs a waiting purchase and a record, which UpdateSubData has checked. Emptying `bought`
  // first ends the wait and keeps a further answer from completing it twice.
  const NativePurchase reported = *std::exchange(Of(kind).bought, std::nullopt);
  const bool trial = Of(kind).record->trial;
  const std::optional<PurchaseModel> started = Purchases().StartedPurchase(places.id);
  PurchaseModel purchase = started.value_or(PurchaseModel());
  purchase.id = places.id;
  // Read before TrackPaid, which counts this purchase.
  purchase.PrePurchaseUserInfo.total_purchase = Player()->total_purchased;
  Purchases().MarkGranted(reported);

  Properties().*places.active = true;
  ++(Properties().*(trial ? places.trials : places.paid));
  if (AdsManager* ads = AdsManager::Instance())
    ads->SetAdsWatchedCooldownEnd(ads->AdsWatchedCooldownEnd().AddDays(Of(kind).freeTrialDays));
  // A paid purchase is tracked only if Purchases() knows it as started; otherwise the goods are
  // still given, from a model that has just the id.
  if (started && !trial)
    Guard::Run(this, [&] { TrackPaid(purchase, reported); });
  else if (trial)
    TrialStarted().Run();
  LocalNotificationsPlugin::KillNotification(NotificationType::GT_FREE_TRIAL);
  Rewards::RemoveAds();
  PurchaseExtra::PayAll(purchase);
  if (const auto* const ads = AdsUIController::Instance()) ads->HandlePurchase();

  // Comes after all the goods are given, so that the save holds them before the store gets its
  // acknowledgement.
  Purchases().SaveGoods();  // then it is acknowledged
  onSubscriptionPurchaseComplete(true);
  Purchases().settled({PurchaseResult::kBought, purchase});
}

void SubscriptionHandler::RegisterPurchase(const PurchaseModel& purchase) {
  PurchasesHandler::CountPurchase(purchase, ServerHandler::ServerTime());
  // Starts the count of levels since the last purchase anew.
  Properties().LevelsPlayedPostPurchase = 0;
}
