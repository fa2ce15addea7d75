/*
 * Connects the event framework to the forest. Incoming event data loads the run's record and sets
 * the economy values; golden apples from levels that count go to ZirovoVuvovoManager as shovels,
 * and the end of such a level may open the forest scene. Button text and progress bar are worked
 * out from the manager on request, so the handler itself keeps just a tally of shovels for
 * tracking.
 */
#include "events/forestfrenzy/ZirovoVuvovoEventHandler.h"

#include "app/NotificationCenter.h"
#include "events/forestfrenzy/ZirovoVuvovoEventProgress.h"
#include "events/forestfrenzy/ZirovoVuvovoManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "words/levels/PlayingLevel.h"

#include <climits>

static const LiveEvent<ZirovoVuvovoEventHandler> frenzy(
    kFrenzyGames, {.type = ZirovoVuvovoEventHandler::EVENT_ID,
                   .trackingName = "Forest Frenzy",
                   .name = LocalizedText("forest_frenzy_upper", "FOREST FRENZY"),
                   .picture = "events/forestfrenzy/island",
                   .color = "#35b5d6",
                   .row = EventRow<EventListItemContentZirovoVuvovo>,
                   .textInLevel = false});
DESCRIBE(EventListItemContentZirovoVuvovo, EventListItemContentProgressbar) {}

static ZirovoVuvovoManager& Forest() {
  return *ZirovoVuvovoManager::Instance();
}

// ---- a run ----

void ZirovoVuvovoEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ZirovoVuvovoEventProgress::Init(*record);
  ParseEventData(*record);
}

void ZirovoVuvovoEventHandler::OnDataUpdated(const EventRecord& record) {
  // An update touches the economy's numbers and leaves shovels and trees as they are; the
  // notification below makes the counter in the level refresh.
  ParseEventData(*record);
  NotificationCenter::DefaultCenter()->PostNotification(this, kDataUpdated);
}

void ZirovoVuvovoEventHandler::ParseEventData(const GameEventV2& event) {
  const EventData economy = EventData::Economy(event);
  // The upper bound keeps the prize within an int, which the reward popup converts it to.
  economy.Read("loc_rew", ZirovoVuvovoEcon::ForestCompleteReward, 0, INT_MAX);
  economy.Read("lvls_to_play", ZirovoVuvovoEcon::LevelsToPlay);
  economy.Read("cd", ZirovoVuvovoEcon::LevelsToPlayCooldownSeconds);
}

bool ZirovoVuvovoEventHandler::EventCompleted() {
  // Complete means that the prize is paid, not merely that the trees stand; the manager sets this
  // flag in the same call that grows the last tree.
  return ZirovoVuvovoEventProgress::HasRewarded();
}

// ---- buttons and list ----

std::string ZirovoVuvovoEventHandler::GetMainMenuButtonText() {
  // With 3 of 20 trees grown, this gives the event's name and "3 / 20" on a second line.
  return Format("{0}\n{1} / {2}", GetEventDisplayName(), Forest().CurrentForestGrowth(),
                Forest().CurrentMaxGrowth());
}

std::optional<EventProgress> ZirovoVuvovoEventHandler::GetProgressBar() {
  return EventProgress::Of(Forest().CurrentForestGrowth(), Forest().CurrentMaxGrowth());
}

bool ZirovoVuvovoEventHandler::ShouldShowInDailyChallenge(bool dailyChallengeState) {
  return !dailyChallengeState && PlayingLevel::IsRegular();
}

void ZirovoVuvovoEventHandler::OnMainMenuButtonPressed(bool) {
  Forest().ShowForestScene();
}

// ---- levels ----

bool ZirovoVuvovoEventHandler::LevelCounts() {
  return PlayingLevel::IsRegular() && !EventCompleted();
}

void ZirovoVuvovoEventHandler::OnAppleAwarded(int appleAwarded) {
  if (!LevelCounts() || appleAwarded < 1) return;
  Forest().AddCurrency(appleAwarded);
  track_ShovelsEarnedThisLevel += appleAwarded;
  UpdateProgress();
}

void ZirovoVuvovoEventHandler::OnLevelComplete(int) {
  // The manager counts the level even when it does not open the scene.
  if (LevelCounts()) Forest().TryShowForestBeforeLevelComplete();
}

void ZirovoVuvovoEventHandler::AppendLevelCompleteData(Json& data) {
  // Taking the tally also sets it to 0, so the next level starts its own count.
  if (LevelCounts()) data.Set("Shovels Earned", std::exchange(track_ShovelsEarnedThisLevel, 0));
}
