#include "events/points/madness/RaidMadnessEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/points/GoalsManager.h"
#include "events/points/PointEventHooks.h"
#include "events/points/madness/MadnessPopups.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/WGWindowManager.h"

class EventListItemContentRaidMadness : public EventListItemContentReward {};

using Handler = RaidMadnessEventHandler;
static const auto described = Describe<Handler, WGEventHandler>("RaidMadnessEventHandler");
static const auto describedRow =
    Describe<EventListItemContentRaidMadness, EventListItemContentReward>(
        "EventListItemContentRaidMadness");
static const LiveEvent<Handler> inLevels(Games{GameId::Groveline},
                                         {.type = Handler::RAID_MADNESS_EVENT_ID,
                                          .trackingName = Handler::EVENT_TRACKING_ID,
                                          .picture = "pictures/raccoon",
                                          .color = "#e6b34a",
                                          .panelButton = "events/frame/panelButton",
                                          .panelProgress = "events/points/raidProgress"});

static const Step facts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 10, [](Json& facts) {
  if (Handler::IsEventActive())
    facts.Set("Current Raid Madness Reward Tier", Handler::Instance->ProgressLevel());
});

static bool IsWindowShowing() {
  const auto* const windows = WGWindowManager::Instance();
  return windows && windows->CurrentWindow();
}

void Handler::Init(const EventRecord& record) {
  Instance = this;
  if (auto* const goals = GoalsManager::Instance())
    goals->AddRaidCompletedListener({this, &Handler::OnRaidCompleted});
  MadnessEventHandler::Init(record);
  EventButtonDisplayPoints = PointsCollected();
  shownInLevel_ = PointsCollectedInLevel();
}

void Handler::Dispose() {
  if (Instance == this) Instance = nullptr;
  if (auto* const goals = GoalsManager::Instance())
    goals->RemoveRaidCompletedListener({this, &Handler::OnRaidCompleted});
}

void Handler::ForgetProgress() {
  progressData.Delete();
  progressData = {};
  EventButtonDisplayPoints = shownInLevel_ = 0;
}

// ---- points and rewards ----

void Handler::OnRaidCompleted(bool) {
  if (EarnsPoints() && econ.pointsGainPerRaid > 0)
    SetPointsCollectedInLevel(Sum(PointsCollectedInLevel(), econ.pointsGainPerRaid));
}

void Handler::OnMysteryChestCollected() {
  const int gained = PointsCollectedInLevel() - shownInLevel_;
  if (gained <= 0) return;
  const Action landed(this, [this] {
    shownInLevel_ = PointsCollectedInLevel();
    UpdateProgress();
  });
  if (!PointEventHooks::Get().showChestGain(
          {.handler = this, .from = shownInLevel_, .points = gained, .onComplete = landed}))
    landed();
}

void Handler::OnLevelComplete(int) {
  suppressRewardCollectionPopup = true;  // until the points have flown
  AddPoints(PointsCollectedInLevel());
  SetPointsCollectedInLevel(0);
  UpdateProgressToServer();
  econ.ReadTable();
}

SceneObject* Handler::ShowRewardCollection() {
  if (suppressRewardCollectionPopup || !HasReachedReward()) return nullptr;
  return PointEventHooks::Get().showReward({.title = GetEventDisplayName(),
                                            .reward = *GetCurrentReward(),
                                            .source = "Raid Madness Reward",
                                            .onCollect = {this, &Handler::OnCurrentRewardCollected},
                                            .overWindows = IsWindowShowing()});
}

void Handler::OnCurrentRewardCollected() {
  MadnessEventHandler::OnCurrentRewardCollected();
  EventButtonDisplayPoints = PointsCollected();
}

// ---- what it shows ----

void Handler::OpenPopup() {
  if (IsWindowShowing())
    MetaGame().ShowPanelryFlyOut<RaidMadnessPopup>();
  else
    MetaGame().ShowPanelryMonolith<RaidMadnessPopup>(false);
}

std::string Handler::GetEventDisplayName() {
  return Localization::Localize("raid_madness_upper", "RAID MADNESS");
}

std::string Handler::GetMainMenuButtonText() {
  return LobbyText(Localization::Localize("raid_upper", "RAID"), EventButtonDisplayPoints);
}

bool Handler::ShowEventUI(LayoutType layout, DisplayContext) {
  return layout == LayoutType::EventProgress;
}

void Handler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  FillRow(loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentRaidMadness>());
}

void Handler::AppendLevelCompleteData(Json& properties) {
  properties.Set("Raid Madness Points", PointsCollectedInLevel());
}
