#include "games/forest/events/master/ForestMasterEventHandler.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/events/EventWindows.h"
#include "games/forest/events/master/ForestMasterPopups.h"
#include "games/forest/model/GVQForestManager.h"

#include <cmath>

using namespace Groveline;
using This = ForestMasterEventHandler;

class EventListItemContentForestMaster : public EventListItemContentProgressbar {};

static const auto described = Describe<This, WGEventHandler>("ForestMasterEventHandler");
static const auto row = Describe<EventListItemContentForestMaster, EventListItemContentProgressbar>(
    "EventListItemContentForestMaster");
static const LiveEvent<This> master(kForestGame, {.type = This::FOREST_MASTER_EVENT_ID,
                                                  .trackingName = This::EVENT_TRACKING_ID,
                                                  .picture = "games/forest/events/master",
                                                  .color = "#e9a13b",
                                                  .panelButton = "events/frame/panelButton"});

static bool OfferPrize(Action then) {
  if (!This::IsEventActive() || This::Instance->GetAcornReward(false) <= 0 ||
      This::Instance->GetCoinReward(false) <= 0)
    return false;
  This::Instance->ShowRewardCollection();
  then();
  return true;
}
static const Answer afterChest(kForestGame, ForestHooks::Get().forestChestCollected, OfferPrize);

ForestMasterEcon::ForestMasterEcon(const Json& eventData)
    : rewardData(RestaurantMasterEconDataHelper::ParseCSV()) {
  EventData(eventData)["economy"].Read("unlock_lvl", unlockPlayerLevel);
}

void ForestMasterProgress::LoadFromJSON() {
  const Json saved = ReadKey(PREF_KEY_FORMAS_PROG);
  eventId = saved["eventId"].Int();
  eventTimestamp = saved["eventTimestamp"].Int();
  hasSeenPopup = saved["hasSeenPopup"].Bool();
  unpaidForest = saved["unpaidForest"].Int();
}

void ForestMasterProgress::SaveToJSON() {
  Json record;
  record.Set("eventId", eventId)
      .Set("eventTimestamp", eventTimestamp)
      .Set("hasSeenPopup", hasSeenPopup);
  if (unpaidForest > 0) record.Set("unpaidForest", unpaidForest);
  WriteKey(PREF_KEY_FORMAS_PROG, record);
}

// ---- a run ----

void This::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  Instance = this;
  SetupEvent();
  IsRewardAvailable = progressData.unpaidForest > 0;
  After(0, "prize", {this, &This::OfferUnpaidPrize});  // the feed may come after the player
}

void This::OnDataUpdated(const EventRecord& record) {
  if (record->type == FOREST_MASTER_EVENT_ID) SetupEvent();
}

void This::SetupEvent() {
  if (EventData::Economy(*myEvent)) econ = ForestMasterEcon(myEvent->eventData);
  if (!isEventInitialized) progressData.LoadFromJSON();
  if (IsEventExpired() || !IsCurrentEventInCycle()) ResetEventProgress();
  if (IsEventExpired()) return;
  progressData.eventId = myEvent->id;
  progressData.SaveToJSON();
  isEventInitialized = true;
}

void This::ResetEventProgress() {
  progressData.Delete();
  progressData = {};
}

void This::Dispose() {
  if (Instance == this) Instance = nullptr;
}

// ---- how it stands ----

int This::PlayerLevel() {
  return MetaGame().PlayerStructureLevel();
}

int This::UnlockLevel() {
  return std::max(App::getGameEcon()->events_unlockLevel, econ.unlockPlayerLevel);
}

bool This::IsEventValid() {
  return GameEcon::IsEnabledAndLevelMet(PlayerLevel(), UnlockLevel());
}

bool This::IsEventExpired() const {
  return DateTimeCheat::UtcNow() >= std::min(myEvent->timeExpire, myEvent->timeEnd);
}

bool This::EventCompleted() {
  if (IsEventExpired() || !GameEcon::IsEnabledAndLevelMet(PlayerLevel(), econ.unlockPlayerLevel))
    return true;
  return PlayerLevel() >= MetaGame().HighestAvailableUniqueStructureLevel() && !IsRewardAvailable;
}

// ---- the prize ----

int This::PrizeForest(bool current) const {
  const int forest = GVQForestManager::Instance()->CurrentForestLevel();
  if (current) return forest;
  return progressData.unpaidForest > 0 ? progressData.unpaidForest : forest - 1;
}

Decimal This::GetCoinReward(bool showCurrentLevel) const {
  return econ.rewardData.AmountOf(LDQEventRewardType::Coins, PrizeForest(showCurrentLevel));
}

int This::GetAcornReward(bool showCurrentLevel) const {
  return econ.rewardData.AmountOf(LDQEventRewardType::GoldenCurrency, PrizeForest(showCurrentLevel))
      .ToInt();
}

std::vector<EventReward> This::Prize() const {
  return {{GameEventRewardType::Coins, GetCoinReward(false)},
          {GameEventRewardType::GoldenCurrency, GetAcornReward(false)}};
}

void This::OwePrize() {
  progressData.unpaidForest = PrizeForest(false);
  progressData.SaveToJSON();
}

void This::OnForestComplete(int) {
  progressData.unpaidForest = 0;
  if (!IsEventExpired()) OwePrize();
  IsRewardAvailable = true;
  UpdateProgress();
}

SceneObject* This::ShowRewardCollection() {
  if (offer_) return offer_;
  OwePrize();  // also for a forest that was completed before the event began
  IsRewardAvailable = false;
  const auto* const popup = MetaGame().ShowPanelryMonolith<ForestMasterRewardPopup>(false);
  return offer_ = popup ? popup->object() : nullptr;
}

void This::OfferUnpaidPrize() {
  if (progressData.unpaidForest > 0 && MetaGame().getActiveSceneType() == SceneType::Special &&
      GVQForestManager::Instance()->IsForestChestCollected())
    OfferPrize({});
}

void This::MarkEventRewarded() {
  progressData.unpaidForest = 0;
  progressData.SaveToJSON();
}

// ---- what it shows ----

void This::OnMenuLoaded() {
  OfferUnpaidPrize();
  if (MetaGame().getActiveSceneType() == SceneType::Special) ShowPopup(true);
}

void This::OnMainMenuButtonPressed(bool) {
  if (!EventCompleted()) ShowPopup(false);
}

void This::ShowPopup(bool firstTime) {
  if (!IsEventValid() || (firstTime && (progressData.hasSeenPopup || IsEventExpired()))) return;
  ShowOnTop<ForestMasterPopup>(firstTime);
  if (!std::exchange(progressData.hasSeenPopup, true)) progressData.SaveToJSON();
}

std::string This::GetEventDisplayName() {
  return Localization::Localize("forest_master_upper", "FOREST MASTER");
}

std::optional<EventProgress> This::GetProgressBar() {
  const GVQForestManager& forest = *GVQForestManager::Instance();
  const double growth = forest.CurrentForestGrowth(), stages = forest.CurrentMaxGrowth();
  return EventProgress{static_cast<float>(growth / stages),
                       Format("{0}%", std::lrint(100 * growth / stages))};
}

std::string This::GetMainMenuButtonText() {
  const EventProgress bar = *GetProgressBar();
  return bar.value > 0 ? bar.text : GetEventDisplayName();
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  const EventProgress bar = *GetProgressBar();
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentForestMaster>())
    row->SetupSlider(bar.text, bar.value);
}

Routine This::DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton, WGEventButtonV2*,
                                                    WGLevelClearPopup*) {
  if (eventButton) {
    Tween::Alpha(eventButton->canvasGroup->object(), 1, 1).From(0);
    co_await Seconds(1.5);
  }
  co_await NextFrame();
}

std::string This::GetHackPanelEventData() {
  return Format(
      "<color=#ffef00>Econ knob data:</color>\nPlayer unlock level: {0}\n"
      "<color=#ffef00>Player Stats</color>\nPlayer Level: {1}",
      econ.unlockPlayerLevel, PlayerLevel());
}
