/*
 * Carries raid points through three stages. A finished raid raises the level's saved tally, a
 * collected chest brings the shown number up to that tally, and completing the level moves the
 * tally into the event's total. Two display numbers, shownInLevel_ and EventButtonDisplayPoints,
 * deliberately lag behind the real ones until an animation has landed. Reward windows are held
 * back from level completion until the level's card is ready for them.
 */
#include "events/points/madness/RaidMadnessEventHandler.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/points/GoalsManager.h"
#include "events/points/PointEventHooks.h"
#include "events/points/madness/MadnessPopups.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/windows/WGWindowManager.h"

class EventListItemContentRaidMadness : public EventListItemContentReward {};

DESCRIBE(RaidMadnessEventHandler, WGEventHandler) {}
DESCRIBE(RaidMadnessProgress, MadnessProgress) {}
DESCRIBE(EventListItemContentRaidMadness, EventListItemContentReward) {}
static const LiveEvent<RaidMadnessEventHandler> raidMadnessInLevels(
    Games{GameId::Groveline}, {.type = RaidMadnessEventHandler::RAID_MADNESS_EVENT_ID,
                               .trackingName = RaidMadnessEventHandler::EVENT_TRACKING_ID,
                               .picture = "pictures/raccoon",
                               .color = "#e6b34a",
                               .row = EventRow<EventListItemContentRaidMadness>,
                               .panelButton = "events/frame/panelButton",
                               .panelProgress = "events/points/raidProgress"});

static const Step raidMadnessFacts(kAllGames, AmplitudePluginHelper::PlayerFacts(), 10,
                                   [](Json& facts) {
                                     if (RaidMadnessEventHandler::IsEventActive())
                                       facts.Set(
                                           "Current Raid Madness Reward Tier",
                                           RaidMadnessEventHandler::Instance->ProgressLevel());
                                   });

// No window manager counts as no window showing.
static bool IsWindowShowing() {
  const auto* const windows = WGWindowManager::Instance();
  return windows && windows->CurrentWindow();
}

void RaidMadnessEventHandler::Init(const EventRecord& record) {
  if (auto* const goals = GoalsManager::Instance())
    goals->AddRaidCompletedListener({this, &RaidMadnessEventHandler::OnRaidCompleted});
  MadnessEventHandler::Init(record);
  // Both display numbers start level with the real ones, so points from before a restart are not
  // shown as a fresh gain. With a tally of 4, the next chest shows only what goes beyond 4.
  EventButtonDisplayPoints = PointsCollected();
  shownInLevel_ = PointsCollectedInLevel();
}

void RaidMadnessEventHandler::Dispose() {
  if (auto* const goals = GoalsManager::Instance())
    goals->RemoveRaidCompletedListener({this, &RaidMadnessEventHandler::OnRaidCompleted});
}

// The display numbers must go with the record. Were shownInLevel_ left at 5, a new tally of 2
// would give a gain of -3 and the chest would show nothing.
void RaidMadnessEventHandler::ForgetProgress() {
  progressData = {};
  EventButtonDisplayPoints = shownInLevel_ = 0;
}

// ---- points and rewards ----

void RaidMadnessEventHandler::OnRaidCompleted(bool) {
  // Only the level's tally grows here; the event's total waits for CountPointsToCome.
  if (EarnsPoints() && econ.pointsGainPerRaid > 0)
    SetPointsCollectedInLevel(Sum(PointsCollectedInLevel(), econ.pointsGainPerRaid));
}

void RaidMadnessEventHandler::OnMysteryChestCollected() {
  // With a tally of 5 and 3 already shown, the chest shows 2 points flying from 3. A chest without
  // a new raid point ends here.
  const int gained = PointsCollectedInLevel() - shownInLevel_;
  if (gained <= 0) return;
  const Action landed(this, [this] {
    // Reads the tally again on landing, so points earned during the flight are included.
    shownInLevel_ = PointsCollectedInLevel();
    UpdateProgress();
  });
  // If the hook does not take on the animation, the number is brought up to date at once.
  if (!PointEventHooks::Get().showChestGain(
          {.handler = this, .from = shownInLevel_, .points = gained, .onComplete = landed}))
    landed();
}

void RaidMadnessEventHandler::OnLevelComplete(int) {
  suppressRewardCollectionPopup = true;  // until the points have flown
  // Empties the tally but leaves shownInLevel_ alone, because the level's card still needs it to
  // decide whether points fly.
  CountPointsToCome();
  UpdateProgressToServer();
  econ.ReadTable();
}

void RaidMadnessEventHandler::CountPointsToCome() {
  // The total must grow before the tally is cleared, or it would gain 0.
  AddPoints(PointsCollectedInLevel());
  SetPointsCollectedInLevel(0);
}

SceneObject* RaidMadnessEventHandler::ShowRewardCollection() {
  // While suppressed this gives no window even if a reward is reached; HandOutRewards lifts that.
  return suppressRewardCollectionPopup ? nullptr : OfferReward(IsWindowShowing());
}

void RaidMadnessEventHandler::OnCurrentRewardCollected() {
  MadnessEventHandler::OnCurrentRewardCollected();
  // Read after the base has run, so the button shows whatever total collecting has left.
  EventButtonDisplayPoints = PointsCollected();
}

// ---- what it shows ----

void RaidMadnessEventHandler::OpenPopup() {
  if (IsWindowShowing())
    MetaGame().ShowPanelryFlyOut<RaidMadnessPopup>();
  else
    MetaGame().ShowPanelryMonolith<RaidMadnessPopup>();
}

std::string RaidMadnessEventHandler::GetEventDisplayName() {
  return Localization::Localize("raid_madness_upper", "RAID MADNESS");
}

std::string RaidMadnessEventHandler::GetMainMenuButtonText() {
  // Passes the lagging number, so the button does not give away points that have yet to fly to it.
  return LobbyText(Localization::Localize("raid_upper", "RAID"), EventButtonDisplayPoints);
}

bool RaidMadnessEventHandler::ShowEventUI(LayoutType layout, DisplayContext) {
  return layout == LayoutType::EventProgress;
}

void RaidMadnessEventHandler::AppendLevelCompleteData(Json& properties) {
  // CountPointsToCome sets this tally to 0, so the level's points are reported only if this runs
  // before it.
  properties.Set("Raid Madness Points", PointsCollectedInLevel());
}
