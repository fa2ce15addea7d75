/*
 * Keeps the player's bank through one run: raids fill it, it is sold when full, and opened once
 * paid. SetUpEvent lays the server's data over the progress kept on the device. CompleteRaid and
 * the discarding of overflow both go through SetPiggyBankCoins, which saves, sends and shows the
 * new amount. A purchase starts in DoPurchasePiggyBank and ends in OpenBank, which falls back on
 * the stored progress when there is no handler. A tapped notification waits until the handler and
 * the window manager exist.
 */
#include "events/piggyraid/PiggyBankRaidEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "device/notifications/TappedNotification.h"
#include "economy/purchases/PurchaseClaim.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/frame/offer/EventSale.h"
#include "events/piggyraid/PiggyBankRaidPopup.h"
#include "events/piggyraid/PiggyBankRaidTile.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>

class EventListItemContentPiggyBankRaid : public EventListItemContentProgressbar {};
DESCRIBE(EventListItemContentPiggyBankRaid, EventListItemContentProgressbar) {}
DESCRIBE(PiggyBankRaidEventHandler, WGEventHandler) {}
static const LiveEvent<PiggyBankRaidEventHandler> raid(
    kWordGames, {.type = PiggyBankRaidEventHandler::PIGGY_BANK_RAID_EVENT_ID,
                 .trackingName = PiggyBankRaidEventHandler::EVENT_TRACKING_ID,
                 .name = LocalizedText("piggy_raid_upper", "PIGGY BANK RAID"),
                 .picture = "events/piggyraid/bandit",
                 .color = "#3f6fc4",
                 .row = EventRow<EventListItemContentPiggyBankRaid>});

static const Step tapped(kWordGames, TappedNotification::Followed(), 0, [](const Json& data) {
  if (data["notification_type"].Text() == "piggy_bank_raid_event")
    PiggyBankRaidEventHandler::HandleDeeplinkShowRaid();
});

static bool& isEventPopupQueued = PerWorld(false);

// ---- its life ----

void PiggyBankRaidEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  SetUpEvent();
}

void PiggyBankRaidEventHandler::SetUpEvent() {
  econ = PiggyBankRaidEcon::Read(EventData::Economy(*myEvent));
  if (IsEventExpired()) return StartAfresh();
  progressData.LoadFor(*myEvent);
  // A copy, not a reference: PiggyBankCoins refers into progressData, which the next call may
  // change, and the comparison below would then find no difference.
  const Decimal coinsBefore = PiggyBankCoins();
  ParsePlayerProgressFromServer(myEvent->eventData);
  progressData.SaveToJSON();
  if (PiggyBankCoins() != coinsBefore) UpdateProgress();
}

void PiggyBankRaidEventHandler::StartAfresh() {
  if (currentTileObj) currentTileObj->Remove();
  // Clears only what is in memory; nothing is saved here, so this leaves the stored progress as it
  // was.
  progressData = {};
}

bool PiggyBankRaidEventHandler::IsRunning() const {
  return !IsEventExpired() && myEvent->GetPhase() == GameEventV2::Phase::Running;
}

// ---- the bank ----

void PiggyBankRaidEventHandler::SetPiggyBankCoins(const Decimal& coins) {
  // The old amount is kept to recognise a server answer that still carries it: after 500 becomes
  // 580, supersededCoins_ holds 500. Saving comes before sending, so the device has the new amount
  // whatever becomes of the request.
  supersededCoins_ = std::exchange(progressData.player.coins, coins);
  progressData.SaveToJSON();
  UpdateProgressToServer();
  UpdateProgress();
}

Decimal PiggyBankRaidEventHandler::GetPiggyBankOverflowAmount() const {
  return std::max(PiggyBankCoins() - Capacity(), Decimal());
}

std::vector<Decimal> PiggyBankRaidEventHandler::GeneratePickerOptionsFromCoins(
    const Decimal& coins) const {
  if (coins < econ.minimumRaidableCoins) {
    // No options at all leave the loot empty, so OpenRaidPicker draws an opponent again the next
    // time it opens.
    Log::Error("Cannot generate raid picker options from amount less than minimum raidable: ",
               coins);
    return {};
  }
  const std::vector<float>& shares = econ.raidOptionMultiplier;
  std::vector<Decimal> options = {0};
  // Three shares and the zero make four piggies. Fewer than three shares repeat, further ones are
  // ignored. From 450 coins the defaults give 23 (22.5 rounded), 45 and 90.
  for (size_t i = 0; i < 3; ++i) {
    const Decimal share(ToText(shares[i % shares.size()]));  // as written: 0.05, no more
    options.push_back((coins * share).Round(0, Rounding::HalfAwayFromZero));
  }
  Random().Shuffle(options);
  return options;
}

Decimal PiggyBankRaidEventHandler::CompleteRaid(Decimal stolen) {
  // Sent before the debug change below, so the raid result carries the amount that was picked.
  SendRaidResultToServer(stolen);
  if (CompanyDevices::CompanyDevice() && std::exchange(QA_NextPiggyCreditFillExactlyMax, false)) {
    stolen = Capacity() - PiggyBankCoins();
    Log::Warning("[PiggyRaid] Doing a one-time modification of stolen amount to ", stolen);
  }
  // The raid is marked as over before SetPiggyBankCoins saves, so a single save holds both the
  // coins and the end of the raid. With two saves, a kill in between could pay the same raid
  // twice.
  progressData.raidDue = false;
  progressData.loot.clear();
  progressData.smashed.clear();
  // This may exceed the capacity; the surplus stays until it is sold along with the rest or the
  // event's window closes.
  SetPiggyBankCoins(PiggyBankCoins() + stolen);

  Json facts = Json().Set("Amount", stolen).Set("Current Piggy Bank", PiggyBankCoins());
  if (currentOpponent && !currentOpponent->IsDummyAccount())
    facts.Set("Raided Opponent ID", currentOpponent->userId);
  App::Tracker()->track(Events::RAID_COMPLETE, facts);
  currPurchasePoint = TrackerPurchasePoints::PiggyBankRaid_Raid_Complete;
  return stolen;
}

// ---- buying it ----

static constexpr std::string_view kPackages = "id_piggybank_raid";

// Without the record of the purchase, all that is known is that the bank was full.
static bool AddFullBank(PurchaseModel& purchase) {
  const PiggyBankRaidEcon econ = PiggyBankRaidEventHandler::Instance
                                     ? PiggyBankRaidEventHandler::Instance->Econ()
                                     : PiggyBankRaidEcon();
  // The scale has to be a level in the map, since `at` throws for a missing key. Without a handler
  // the defaults count: scale 3 gives 2400 credits.
  purchase.AddReward("credits", econ.bankMaxCoins.at(purchase.PurchaseScale()));
  return true;
}

// After a kill the coins come before the feed has answered, or when the run is over.
static void OpenBank(const PurchaseModel& purchase) {
  if (PiggyBankRaidEventHandler::Instance)
    return PiggyBankRaidEventHandler::Instance->OpenBank(purchase);
  // With no handler to ask, the progress is read from storage; one whose eventId is 0 is left
  // alone.
  PiggyBankRaidProgress stored;
  stored.LoadFromJSON();
  if (stored.eventId != 0) stored.OpenBank(purchase);
}

static const PurchaseClaim claim(kWordGames, kPackages,
                                 {.rebuild = AddFullBank, .close = OpenBank});

PurchaseModel PiggyBankRaidEventHandler::GetPiggyPurchaseModel() const {
  return PurchaseModel::Of(progressData.PackageId()).value();
}

bool PiggyBankRaidEventHandler::DoPurchasePiggyBank(Object* asker, Checkout::Then then) {
  if (!IsPiggyBankFull() || IsEventCompleted()) return false;
  PurchaseModel purchase = GetPiggyPurchaseModel();
  // Everything in the bank is sold, overflow included: 650 coins in a bank for 600 bring 650
  // credits.
  purchase.AddReward("credits", PiggyBankCoins());
  PurchasePoint::current = currPurchasePoint;
  EventSale::Buy(*this, asker, std::move(purchase), std::move(then));
  return true;
}

void PiggyBankRaidEventHandler::OpenBank(const PurchaseModel& purchase) {
  if (!IsEventExpired()) progressData.OpenBank(purchase);
}

void PiggyBankRaidEventHandler::OnPurchaseCompleted(const PurchaseModel& purchase) {
  if (!Contains(purchase.id, kPackages)) return;
  // Only announces the result and refreshes the display; the bank itself is opened in OpenBank,
  // which `claim` is given as its close.
  OnPurchaseAttempt(true, purchase.Credits());
  UpdateProgress();
}

void PiggyBankRaidEventHandler::OnPurchaseFailure(const PurchaseModel& purchase) {
  if (Contains(purchase.id, kPackages)) OnPurchaseAttempt(false, purchase.Credits());
}

// ---- buttons and list ----

std::string PiggyBankRaidEventHandler::GetGameButtonText() {
  return Localization::Localize("raid_upper", "RAID");
}

std::optional<EventProgress> PiggyBankRaidEventHandler::GetProgressBar() {
  return EventProgress::Of(PiggyBankCoins().ToInt(), Capacity().ToInt());
}

void PiggyBankRaidEventHandler::OnMainMenuButtonPressed(bool) {
  if (IsEventCompleted()) return;
  // Set before the window opens, since DoPurchasePiggyBank passes this point on with a purchase
  // made there.
  currPurchasePoint = TrackerPurchasePoints::PiggyBankRaid_Lobby;
  MetaGame().ShowPanelryMonolith<PiggyBankRaidPopup>();
}

void PiggyBankRaidEventHandler::OnGameButtonPressed(bool) {
  currPurchasePoint = TrackerPurchasePoints::PiggyBankRaid_GameScene_Event_Button;
  MetaGame().ShowPanelryMonolith<PiggyBankRaidPopup>();
}

// By the cross, the discard button or the back key alike.
void PiggyBankRaidEventHandler::OnMyEventPopupClosed() {
  DiscardOverflowAmount();
  WGEventHandler::OnMyEventPopupClosed();
}

void PiggyBankRaidEventHandler::HandleDeeplinkShowRaid() {
  // Decided anew at each call: ServeDeeplink calls again when the menu has loaded or a game scene
  // begins, and the request stays queued until both the handler and the window manager exist.
  isEventPopupQueued = !Instance || !WGWindowManager::Instance();
  if (!isEventPopupQueued) MetaGame().ShowNext<PiggyBankRaidPopup>();
}

void PiggyBankRaidEventHandler::ServeDeeplink() {
  if (isEventPopupQueued) HandleDeeplinkShowRaid();
}

// ---- for the debug pages ----

static constexpr std::string_view kCoinLogKey = "pbr_db_coinlog";

void PiggyBankRaidEventHandler::AddToCoinLog(std::string_view text) {
  constexpr size_t kMostEntries = 25;
  if (!CompanyDevices::CompanyDevice()) return;
  Json log = Prefs::GetJson(kCoinLogKey);
  // A stored value that isn't an array is dropped and the log starts empty; AddLatest is then
  // given the limit of 25 entries.
  if (!log.IsArray()) log = Json::EmptyArray();
  log.AddLatest(Format("[{0}] {1}", DateTimeCheat::Now().Format("yyyy-MM-dd HH:mm"), text),
                kMostEntries);
  Prefs::SetJson(kCoinLogKey, log);
}

std::string PiggyBankRaidEventHandler::GetCoinLog() {
  std::string lines;
  for (const Json& entry : Prefs::GetJson(kCoinLogKey)) lines += entry.Text() + "\n";
  return lines;
}

std::string PiggyBankRaidEventHandler::QA_RaidPoolIds() const {
  std::vector<std::string> lines;
  // Red for dummy accounts, green for the others.
  for (const Profile& opponent : cachedOpponentPool)
    lines.push_back(Format("<color=#{0}>{1}: piggy lvl {2}</color>",
                           opponent.IsDummyAccount() ? "EE0000" : "00EE00", opponent.name,
                           opponent.bankLevel));
  return Join(lines, "\n");
}
