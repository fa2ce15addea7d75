#include "games/forest/events/master/ForestMasterEventHandler.h"

#include "app/App.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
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

class EventListItemContentForestMaster : public EventListItemContentProgressbar {};

DESCRIBE(ForestMasterEventHandler, WGEventHandler) {}
DESCRIBE(EventListItemContentForestMaster, EventListItemContentProgressbar) {}
static const LiveEvent<ForestMasterEventHandler> master(
    kForestGame, {.type = ForestMasterEventHandler::FOREST_MASTER_EVENT_ID,
                  .trackingName = ForestMasterEventHandler::EVENT_TRACKING_ID,
                  .name = LocalizedText("forest_master_upper", "FOREST MASTER"),
                  .picture = "games/forest/events/master",
                  .color = "#e9a13b",
                  .row = EventRow<EventListItemContentForestMaster>,
                  .panelButton = "events/frame/panelButton"});

static constexpr std::string_view kLastForest = "evt_formas_last_forest";

static bool OfferPrize(Action then) {
  if (!ForestMasterEventHandler::IsEventActive() ||
      ForestMasterEventHandler::Instance->HasPaidForest() ||
      ForestMasterEventHandler::Instance->GetAcornReward(false) <= 0 ||
      ForestMasterEventHandler::Instance->GetCoinReward(false) <= 0)
    return false;
  ForestMasterEventHandler::Instance->ShowRewardCollection();
  then();
  return true;
}
static const Answer afterChest(kForestGame, ForestHooks::Get().forestChestCollected, OfferPrize);

ForestMasterEcon::ForestMasterEcon(const Json& eventData)
    : rewardData(RestaurantMasterEconDataHelper::ParseCSV()) {
  EventData(eventData)["economy"].Read("unlock_lvl", unlockPlayerLevel);
}

DESCRIBE(ForestMasterProgress) {
  Field("eventId", &Described::eventId).Mark("run");
  FIELDS(eventTimestamp, hasSeenPopup, unpaidForest);
}

Json ForestMasterProgress::Encode(TemplateModel destination) const {
  Json record = EventProgression::Encode(destination);
  if (unpaidForest <= 0) record.Remove("unpaidForest");
  return record;
}

// ---- a run ----

void ForestMasterEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  SetupEvent();
  IsRewardAvailable = progressData.unpaidForest > 0;
  After(0, "prize",
        {this, &ForestMasterEventHandler::OfferUnpaidPrize});  // the feed may come after the player
}

void ForestMasterEventHandler::SetupEvent() {
  if (EventData::Economy(*myEvent)) econ = ForestMasterEcon(myEvent->eventData);
  if (!isEventInitialized) progressData.LoadFor(*myEvent);
  if (IsEventExpired()) return HandOverWhatItOwes(), MarkEventRewarded();
  progressData.eventId = myEvent->id;
  progressData.SaveToJSON();
  isEventInitialized = true;
}

// ---- how it stands ----

int ForestMasterEventHandler::PlayerLevel() {
  return MetaGame().PlayerStructureLevel();
}

int ForestMasterEventHandler::UnlockLevel() {
  return std::max(App::getGameEcon()->events_unlockLevel, econ.unlockPlayerLevel);
}

bool ForestMasterEventHandler::IsEventValid() {
  return GameEcon::IsEnabledAndLevelMet(PlayerLevel(), UnlockLevel());
}

bool ForestMasterEventHandler::EventCompleted() {
  if (IsEventExpired() || !GameEcon::IsEnabledAndLevelMet(PlayerLevel(), econ.unlockPlayerLevel))
    return true;
  return PlayerLevel() >= MetaGame().HighestAvailableUniqueStructureLevel() && !IsRewardAvailable;
}

// ---- the prize ----

int ForestMasterEventHandler::PrizeForest(bool current) const {
  const int forest = GVQForestManager::Instance()->CurrentForestLevel();
  if (current) return forest;
  return progressData.unpaidForest > 0 ? progressData.unpaidForest : forest - 1;
}

Decimal ForestMasterEventHandler::GetCoinReward(bool showCurrentLevel) const {
  return econ.rewardData.AmountOf(LDQEventRewardType::Coins, PrizeForest(showCurrentLevel));
}

int ForestMasterEventHandler::GetAcornReward(bool showCurrentLevel) const {
  return econ.rewardData.AmountOf(LDQEventRewardType::GoldenCurrency, PrizeForest(showCurrentLevel))
      .ToInt();
}

std::vector<EventReward> ForestMasterEventHandler::Prize() const {
  return {{GameEventRewardType::Coins, GetCoinReward(false)},
          {GameEventRewardType::GoldenCurrency, GetAcornReward(false)}};
}

static std::string OnceFor(int forest) {
  return Concat("forest master ", forest);
}

WonPrize ForestMasterEventHandler::Owes() {
  WonPrize prize{.source = std::string(REWARD_SOURCE)};
  if (progressData.unpaidForest == 0) return prize;
  for (const EventReward& reward : Prize()) reward.AddTo(prize);
  prize.once = OnceFor(progressData.unpaidForest);
  return prize;
}

// Each pays once, though he may grow it on two devices, and open its chest in a later run.
static bool IsHad(int forest) {
  return Prefs::GetInt(kLastForest) == forest || Winnings::Knows(OnceFor(forest));
}

bool ForestMasterEventHandler::HasPaidForest() const {
  return progressData.unpaidForest == 0 && IsHad(PrizeForest(false));
}

void ForestMasterEventHandler::OwePrize(int forest) {
  if (IsHad(forest)) return;
  HandOverWhatItOwes();  // for the forest before, if he has not taken it
  progressData.unpaidForest = forest;
  Prefs::SetInt(kLastForest, forest);
  progressData.SaveToJSON();
}

void ForestMasterEventHandler::OnForestUpdated() {
  const GVQForestManager& forests = *GVQForestManager::Instance();
  if (forests.IsAtMaxGrowth() && !forests.IsAtLastForest() && ActivelyPlayingGameMode())
    OwePrize(forests.CurrentForestLevel());
  UpdateProgress();
}

void ForestMasterEventHandler::OnForestComplete(int) {
  if (!IsEventExpired()) OwePrize(GVQForestManager::Instance()->CurrentForestLevel() - 1);
  IsRewardAvailable = true;
  UpdateProgress();
}

SceneObject* ForestMasterEventHandler::ShowRewardCollection() {
  if (offer_) return offer_;
  OwePrize(PrizeForest(false));  // also for one that was completed before the event began
  IsRewardAvailable = false;
  const auto* const popup = MetaGame().ShowPanelryMonolith<ForestMasterRewardPopup>();
  return offer_ = popup ? popup->object() : nullptr;
}

void ForestMasterEventHandler::OfferUnpaidPrize() {
  const GVQForestManager& forests = *GVQForestManager::Instance();
  if (progressData.unpaidForest > 0 && progressData.unpaidForest < forests.CurrentForestLevel() &&
      MetaGame().getActiveSceneType() == SceneType::Special && forests.IsForestChestCollected())
    OfferPrize({});
}

void ForestMasterEventHandler::MarkEventRewarded() {
  progressData.unpaidForest = 0;
  progressData.SaveToJSON();
}

// ---- what it shows ----

void ForestMasterEventHandler::OnMenuLoaded() {
  OfferUnpaidPrize();
  if (MetaGame().getActiveSceneType() == SceneType::Special) ShowPopup(true);
}

void ForestMasterEventHandler::ShowPopup(bool firstTime) {
  if (!IsEventValid() || (firstTime && (progressData.hasSeenPopup || IsEventExpired()))) return;
  if (firstTime && !IsItsDay()) return;
  ShowOnTop<ForestMasterPopup>(firstTime);
  if (!std::exchange(progressData.hasSeenPopup, true)) progressData.SaveToJSON();
}

std::optional<EventProgress> ForestMasterEventHandler::GetProgressBar() {
  const GVQForestManager& forest = *GVQForestManager::Instance();
  const double growth = forest.CurrentForestGrowth(), stages = forest.CurrentMaxGrowth();
  return EventProgress{static_cast<float>(growth / stages),
                       Format("{0}%", std::lrint(100 * growth / stages))};
}

std::string ForestMasterEventHandler::GetMainMenuButtonText() {
  const EventProgress bar = *GetProgressBar();
  return bar.value > 0 ? bar.text : GetEventDisplayName();
}

Routine ForestMasterEventHandler::DoLevelCompleteEventProgressAnimation(
    WGEventButtonV2* eventButton, WGEventButtonV2*, WGLevelClearPopup*) {
  if (eventButton) {
    Tween::Alpha(eventButton->canvasGroup->object(), 1, 1).From(0);
    co_await Seconds(1.5);
  }
  co_await NextFrame();
}

std::string ForestMasterEventHandler::GetHackPanelEventData() {
  return Format(
      "<color=#ffef00>Econ knob data:</color>\nPlayer unlock level: {0}\n"
      "<color=#ffef00>Player Stats</color>\nPlayer Level: {1}",
      econ.unlockPlayerLevel, PlayerLevel());
}
