/*
 * Carries a piggy through its cycle: begun in a level, filled with golden currency, offered in
 * popups, and ended by expiry or purchase. Awards wait in GoldCurrencyPending until Collect moves
 * them into GoldCurrencyGained and opens the window that shows them falling in. Derived classes
 * supply the bundle, the goods and the popup. The cycle is saved at each of these steps so that it
 * survives a restart, while the date of the next piggy has its own key and outlives it.
 */
#include "events/piggy/PiggyHandlerBase.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/EventProgression.h"
#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/EncodableModel.h"
#include "app/timing/TrueTime.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/offer/EventSale.h"
#include "events/piggy/PiggyPopupBase.h"
#include "net/tracking/TrackerManager.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

using enum TrackerPurchasePoints;

// ---- what is kept ----

// Asked only once the last one has gone.
DateTime PiggyKeys::NextReceive(int cooldownDays) const {
  DateTime time = Prefs::GetTime(nextReceive);
  if (TrueTime::MendKept(time, DateTimeCheat::UtcNow().AddDays(cooldownDays))) SetNextReceive(time);
  return time;
}

void PiggyKeys::SetNextReceive(DateTime time) const {
  Prefs::SetTime(nextReceive, time);
}

std::string PiggyKeys::NextReceiveText() const {
  return Prefs::GetString(nextReceive, "null");
}

bool PiggyKeys::CloseBought(int cooldownDays, const PurchaseModel& purchase) const {
  // Tracked before the run is checked, so a purchase from another run is counted too. The id
  // \"id_piggy_bank_tier2\" is tracked as \"purchase_piggy_tier2\".
  App::Tracker()->track(Replace(purchase.id, "id_piggy_bank_", "purchase_piggy_"));
  const Json open = Prefs::GetJson(cycle);
  if (open.Has("run") && EventSale::WasInAnotherRun(purchase, open["run"].Int())) return false;
  // The cooldown saved with the cycle goes before the caller's, and it counts from the purchase,
  // replacing the date SetExpireTime had set from the expiry. It has to be read before the key is
  // deleted.
  SetNextReceive(DateTimeCheat::UtcNow().AddDays(open["rest"].Int(cooldownDays)));
  Prefs::DeleteKey(cycle);
  return true;
}

// Three values join the described fields: the run, by which a later start or purchase recognises
// its cycle; the cooldown, which CloseBought reads without needing a handler; and whether the
// piggy is still to be introduced.
void PiggyHandlerBase::SaveData() const {
  Prefs::SetJson(
      keys_.cycle,
      EncodeKept(*this).Set("run", myEvent->id).Set("rest", featureCooldownDays).Set("new", isNew));
}

bool PiggyHandlerBase::LoadData() {
  const std::string run = ToText(myEvent->id);
  const Json last = Prefs::GetJson(keys_.cycle);
  // A cycle saved without a run counts as belonging to this one. The key is read again afterwards,
  // because ChangeRun may have altered what it holds.
  EventProgression::ChangeRun({std::string(keys_.cycle)},
                              last.IsNull() ? "" : last["run"].Text(run), run);
  const Json cycle = Prefs::GetJson(keys_.cycle);
  if (!cycle.IsObject()) return false;
  DecodeKept(cycle, *this);
  isNew = cycle["new"].Bool();
  // ResumeCycle has to come first: it restores what is not kept, such as the tiered piggy's
  // purchase model and target, which the next checks look at. Any failure makes Init drop the
  // saved cycle.
  return ResumeCycle() && isTriggered && purchaseModel && goldCurrencyTarget > 0 &&
         GoldCurrencyGained >= 0 && GoldCurrencyPending >= 0;
}

void PiggyHandlerBase::ResetSaveData() const {
  Prefs::DeleteKey(keys_.cycle);
}

// ---- a cycle ----

void PiggyHandlerBase::Init(const EventRecord& record) {
  OfferHandler::Init(record);
  EventEnded = false;
  dataReadable_ = ParseEventData(record->eventData);
  if (!IsEventValid()) return;

  promptCooldownTime = DateTimeCheat::UtcNow();
  // Ends the cycle on time even when no button, row or popup asks about it.
  Every(1, "expiry", [this] { HasExpired(); });
  // A resumed piggy takes its present amount as the old one, so the next count starts from there.
  if (LoadData() && bundleExpireTime >= DateTimeCheat::UtcNow()) return ResetGoldGainedOld();

  ResetSaveData();
  Empty();
  isTriggered = false;
  // Until a cycle begins there is no end to reach. An earlier date here would let the expiry timer
  // end a piggy that never started.
  bundleExpireTime = DateTime::Latest();
  EventEnded = keys_.NextReceive(featureCooldownDays) > DateTimeCheat::UtcNow() ||
               !HasLapsedPurchase() || record->lastTimestamp > record->timeEnd;
  // If the level is already open, its beginning has passed, so the hook is called by hand.
  if (MetaGame().getActiveSceneType() == SceneType::Game) OnGameSceneBegan();
}

bool PiggyHandlerBase::IsRunning() {
  return !EventCompleted() && myEvent->GetPhase() == GameEventV2::Phase::Running;
}

void PiggyHandlerBase::OnGameSceneBegan() {
  if (!isTriggered && IsRunning()) BeginCycle();
}

static PiggyHandlerBase* NewPiggy() {
  const auto* const events = WordGameEventsController::Instance();
  if (!events) return nullptr;
  for (WGEventHandler* const handler : events->currentEventHandlers())
    if (auto* const piggy = dynamic_cast<PiggyHandlerBase*>(handler);
        piggy && piggy->IsToBeIntroduced())
      return piggy;
  return nullptr;
}

// What it gathers is for sale in the end. Nothing falls in before, and it is over in a few days.
static const ShortOffer introduction(
    kAllGames, 144,
    [](Arrival&) {
      // Looked up again, as the piggy found when the offer was considered may have been introduced
      // or ended since.
      if (PiggyHandlerBase* const piggy = NewPiggy()) piggy->ShowPreviewPopup(false);
    },
    StartPopups::InLevel([] { return NewPiggy() != nullptr; }));

bool PiggyHandlerBase::BeginCycle() {
  // DetermineBundle comes last because it writes: the tiered piggy lowers its next tier and sets
  // the cooldown there, which must not happen for a player who gets no piggy.
  if (!HasLapsedPurchase() || !IsEventValid() || !DetermineBundle()) return false;
  isTriggered = isNew = true;
  SaveData();
  ShowProgress();  // it has a button now
  return true;
}

void PiggyHandlerBase::SetIntroduced() {
  // Clears the mark and saves just once. After the end nothing is saved, or the deleted cycle
  // would come back.
  if (!std::exchange(isNew, false) || EventEnded) return;
  SaveData();
}

// The piggy goes with its run, whatever its own time.
void PiggyHandlerBase::SetExpireTime(DateTime time) {
  bundleExpireTime = std::min(time, myEvent->timeExpire);
  // Set as soon as the piggy begins, so one that is never bought has a cooldown too: 14 days of
  // sale and 14 of rest put the next one on day 28, or earlier if the run ends first.
  keys_.SetNextReceive(bundleExpireTime.AddDays(featureCooldownDays));
}

void PiggyHandlerBase::OnAppleAwarded(int appleAwarded) {
  if (full() || !isTriggered || EventEnded || appleAwarded <= 0) return;
  // The cap applies to each award, not to the sum. With 90 of 100 inside, an award of 500 adds 100
  // to the pending amount, and AddGoldGained later cuts the 190 to 100.
  GoldCurrencyPending += std::min(appleAwarded, goldCurrencyTarget);
  SaveData();
}

void PiggyHandlerBase::AddGoldGained() {
  // The exchange empties the pending amount, so a second call adds nothing.
  const int inside = GoldCurrencyGained + std::exchange(GoldCurrencyPending, 0);
  GoldCurrencyGained = std::min(inside, goldCurrencyTarget);
  // Before the save, so that whatever OnFull changes in the kept fields is saved with it.
  if (full()) OnFull();
  SaveData();
  UpdateProgress();
}

bool PiggyHandlerBase::HasExpired() {
  // The exact moment of expiry still counts as running. Later calls find EventEnded set and do not
  // end the piggy twice.
  if (bundleExpireTime >= DateTimeCheat::UtcNow()) return false;
  if (!EventEnded) End();
  return true;
}

// Those who hear of it ask at once how it stands.
void PiggyHandlerBase::End() {
  // Set before the others are told, because a HasExpired called from UpdateProgress would
  // otherwise enter End again.
  EventEnded = true;
  ResetSaveData();
  UpdateProgress();
}

std::string PiggyHandlerBase::GetEventDisplayName() {
  return Localization::Localize("piggy_bank_upper", "PIGGY BANK");
}

// ---- when its window opens ----

// What it is comes before what falls in, which waits for that.
bool PiggyHandlerBase::CanShowInterstitialPopup() {
  return !isNew && GoldCurrencyPending > 0 && !EventCompleted() && IsEventValid();
}

bool PiggyHandlerBase::CanShowReadyPopup() {
  return full() && !EventCompleted() && DateTimeCheat::UtcNow() >= promptCooldownTime &&
         IsEventValid();
}

void PiggyHandlerBase::ShowPreviewPopup(bool flyout) {
  if (PiggyPopupBase* const popup = OpenPopup(flyout, true)) popup->SetupPreview();
}

void PiggyHandlerBase::ShowInterstitialPopup(bool flyout) {
  if (PiggyPopupBase* const popup = OpenPopup(flyout, true)) popup->SetupInterstitial();
}

void PiggyHandlerBase::ShowPopup(bool flyout) {
  if (PiggyPopupBase* const popup = OpenPopup(flyout, false))
    full() ? popup->SetupSale() : popup->SetupNotReady();
}

void PiggyHandlerBase::SetPromptCooldownTime() {
  // Init sets this time back to now, so the wait does not carry over to a new start.
  promptCooldownTime = DateTimeCheat::UtcNow() + TimeSpan::FromSeconds(promptCooldownSeconds);
}

void PiggyHandlerBase::Collect(bool flyout) {
  purchasePoint = PiggyBank_LevelComplete;
  // Credited and saved before the popup opens, so the currency is kept even when OpenPopup gives
  // none.
  AddGoldGained();
  ShowInterstitialPopup(flyout);
}

void PiggyHandlerBase::OfferInterstitial() {
  if (CanShowInterstitialPopup()) Collect(false);
}

void PiggyHandlerBase::OnLevelComplete(int) {
  Tween::Delay(this, kAfterLevel, [this] { OfferAfterLevel(false); }).InRealTime();
}

float PiggyHandlerBase::SecondsBeforeLevelCard() {
  // Holds the level card back until a quarter of a second after the piggy's popup is due, and not
  // at all when there is none to show.
  return CanShowInterstitialPopup() || CanShowReadyPopup() ? kAfterLevel + 0.25f : 0;
}

void PiggyHandlerBase::OfferAfterLevel(bool flyout) {
  // One popup per level: a piggy that this very filling completes is not prompted for a second
  // time here.
  if (CanShowInterstitialPopup()) return Collect(flyout);
  if (!CanShowReadyPopup()) return;
  purchasePoint = PiggyBank_LevelComplete;
  ShowPopup(flyout);
}

void PiggyHandlerBase::OfferInLobby() {
  if (!CanShowReadyPopup()) return;
  purchasePoint = PiggyBank_Lobby;
  ShowPopup(false);
}

void PiggyHandlerBase::OnMainMenuButtonPressed(bool) {
  OnButtonPressed(PiggyBank_Lobby);
}

void PiggyHandlerBase::OnGameButtonPressed(bool) {
  OnButtonPressed(PiggyBank_GameScene_Event_Button);
}

void PiggyHandlerBase::OnButtonPressed(TrackerPurchasePoints point) {
  if (!isTriggered || EventCompleted()) return;
  if (full()) purchasePoint = point;
  ShowPopup(false);
}

// ---- debugging ----

void PiggyHandlerBase::HackReInit() {
  ResetSaveData();
  // The saved cycle is gone by now, so Init cannot resume it. The date of the next piggy stays, so
  // the cooldown may still hold a new one back.
  Init(myEvent);
  UpdateProgress();
}

void PiggyHandlerBase::HackResetProgress() {
  Empty();
  if (isTriggered && !EventEnded) SaveData();
  UpdateProgress();
}

void PiggyHandlerBase::SetAlmostFull() {
  GoldCurrencyPending = 0;
  GoldCurrencyGained = GoldCurrencyGainedOld = goldCurrencyTarget - 1;
  UpdateProgress();
}

void PiggyHandlerBase::HackSetBundleReady() {
  if (!isTriggered || EventEnded) return;
  // Takes the same way as a real award, so OnFull and the save happen as usual. The old amount is
  // then levelled, which leaves nothing to count up.
  OnAppleAwarded(goldCurrencyTarget - GoldCurrencyGained);
  AddGoldGained();
  ResetGoldGainedOld();
}

void PiggyHandlerBase::HackResetPromptCooldown() {
  promptCooldownTime = DateTimeCheat::UtcNow();
}

void PiggyHandlerBase::HackSetExpire1Minute() {
  SetExpireTime(DateTimeCheat::UtcNow() + TimeSpan::FromMinutes(1));
}
