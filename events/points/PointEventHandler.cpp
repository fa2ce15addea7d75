/*
 * Moves a player up a ladder of rewards, with the count held in the subclass's progress record.
 * SetupEvent builds the economy, loads or resets the record, and then either settles an expired
 * run or merges in the server's count. AddPoints brings points in; once they reach PointsRequired,
 * OnCurrentRewardCollected takes one reward, carries the surplus over, saves and uploads. The
 * reward ahead is kept in the record until the level or tier changes, so those two must be changed
 * through their setters.
 */
#include "events/points/PointEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "common/Localization.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/kit/EventData.h"
#include "events/points/PointEventHooks.h"

#include <algorithm>
#include <climits>

// Two ints are added in 64 bits and can't wrap: 2147483000 + 1000 gives 2147483647.
int PointEventHandler::Sum(int64_t a, int64_t b) {
  return static_cast<int>(std::min<int64_t>(a + b, INT_MAX));
}

// ---- a run ----

void PointEventHandler::PreInit(const EventRecord& record) {
  Econ().Build(record->eventData);
}

void PointEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  SetupEvent();
}

void PointEventHandler::SetupEvent() {
  if (EventData::Economy(*myEvent) || !Econ().usable()) Econ().Build(myEvent->eventData);
  if (!Econ().usable()) return;
  PointEventProgress& progress = ProgressData();
  // Once a pass has reached its end, later calls keep the record in memory and don't load the
  // saved one over it.
  if (!isEventInitialized && !progress.LoadFor(*myEvent)) ResetEventProgress();
  progress.eventId = myEvent->id;
  // The id has to be set by now, as Owes counts nothing for another run. Handing over comes first,
  // because MarkEventRewarded moves the level past the rewards that Owes starts from.
  if (IsEventExpired()) return HandOverWhatItOwes(), MarkEventRewarded();

  TakeServerProgress();
  if (PlayerTier() < 1 && MetaGame().supportsSpins())
    SetPlayerTier(CommonEventEconDataHelper::GetPlayerTier());
  SetPlayerTier(PlayerTier());  // a saved one may be none of this table
  progress.SaveToJSON();
  isEventInitialized = true;
}

// The answer to an earlier upload may come after later points: the further one counts.
void PointEventHandler::TakeServerProgress() {
  if (progressSetByHand) return;
  const EventData server = EventData::Progress(*myEvent);
  // The server's tier is taken even when its count turns out to be behind the device's.
  if (int tier = 0; server.Read("player_tier", tier, 1, INT_MAX)) SetPlayerTier(tier);
  int rewards = ProgressLevel();
  server.Read("rewards_collected", rewards);
  const int points = std::max(0, server.Get("points_collected", 0));
  // Pairs compare rewards first, then points. With the device at 3 rewards and 40 points, the
  // server's 3 and 25 are ignored, but its 4 and 0 are taken.
  if (std::pair(rewards, points) <= std::pair(ProgressLevel(), PointsCollected())) return;
  if (rewards > ProgressLevel()) WasTakenElsewhere();
  // The level goes before the points, since setting the points is what saves both.
  SetProgressLevel(rewards);
  SetPointsCollected(points);
  UpdateProgress();
}

void PointEventHandler::ResetEventProgress() {
  // The tier is chosen afterwards, because a fresh record would drop it.
  ForgetProgress();
  if (MetaGame().supportsSpins()) SetPlayerTier(CommonEventEconDataHelper::GetPlayerTier());
}

void PointEventHandler::UpdateProgressToServer() {
  if (auto* const feed = GameEventsManager::Instance())
    feed->PutUpdate(myEvent->id, Json()
                                     .Set("player_tier", PlayerTier())
                                     .Set("rewards_collected", ProgressLevel())
                                     .Set("points_collected", PointsCollected()));
}

// ---- how it stands ----

int PointEventHandler::PlayerLevel() {
  return MetaGame().PlayerStructureLevel();
}

int PointEventHandler::UnlockLevel() {
  // The stricter of the two levels holds: 8 for the game and 5 for the event give 8.
  return std::max(App::getGameEcon()->events_unlockLevel, Econ().unlockPlayerLevel);
}

bool PointEventHandler::IsEventValid() {
  return Econ().usable() && GameEcon::IsEnabledAndLevelMet(PlayerLevel(), UnlockLevel());
}

bool PointEventHandler::ActivelyPlayingGameMode() {
  return IsCurrentEventInCycle() && !IsEventExpired() && !EventCompleted();
}

bool PointEventHandler::HasCollectedAllRewards() {
  // Below the unlock level this is false, however far the climb has come.
  return IsEventValid() && ProgressLevel() >= Econ().GetTotalCollectableRewards(PlayerTier());
}

bool PointEventHandler::HasReachedReward() {
  // The test for a finished ladder is needed because the last reward repeats past the end and
  // would seem to be still ahead.
  return IsEventValid() && !HasCollectedAllRewards() && PointsCollected() >= PointsRequired();
}

// ---- the ladder ----

void PointEventHandler::SetPlayerTier(int tier) {
  const int tiers = static_cast<int>(Econ().rewardData.rewardListTier.size());
  // A saved 3 becomes 1 in a table of one tier. The max keeps the bounds in order when the table
  // is empty.
  tier = std::clamp(tier, 1, std::max(tiers, 1));
  PointEventProgress& progress = ProgressData();
  // Only a real change drops the kept reward; setting the same tier again leaves its amount alone.
  if (std::exchange(progress.playerTierAtEventStart, tier) != tier)
    progress.currentRewardData.reset();
}

void PointEventHandler::SetProgressLevel(int level) {
  PointEventProgress& progress = ProgressData();
  if (std::exchange(progress.rewardProgressLevel, level) != level)
    progress.currentRewardData.reset();
}

const LDQEventRewardData* PointEventHandler::GetCurrentReward() {
  std::optional<LDQEventRewardData>& reward = ProgressData().currentRewardData;
  // Taken from the economy once and then kept, so a table that is read again doesn't alter it. The
  // pointer leads into the record and holds only until the reward is reset.
  if (!reward) reward = Econ().GetEventReward(PlayerTier(), ProgressLevel());
  return reward ? &*reward : nullptr;
}

int PointEventHandler::PointsRequired() {
  const LDQEventRewardData* const reward = GetCurrentReward();
  return reward ? reward->pointsReq : 0;
}

void PointEventHandler::SetPointsCollected(int points) {
  ProgressData().pointsCollected = points;
  ProgressData().SaveToJSON();
}

void PointEventHandler::AddPoints(int points) {
  // The total goes first, so that the save in SetPointsCollected includes it.
  ProgressData().totalPointsCollected = Sum(ProgressData().totalPointsCollected, points);
  SetPointsCollected(Sum(PointsCollected(), points));
}

std::string PointEventHandler::RewardSource() const {
  return rewardSource.empty() ? Concat(CleanTrackingName(EventType()), " Reward") : rewardSource;
}

WonPrize PointEventHandler::Owes() {
  WonPrize prize{.source = RewardSource()};
  if (!IsCurrentEventInCycle()) return prize;
  // Climbs the ladder on a copy of the count and changes nothing. With 250 points and rewards at
  // 100, 120 and 200, it pays two: 150 are left, then 30, which don't reach 200.
  int points = Sum(PointsCollected(), PointsToCome());
  for (int level = ProgressLevel(); level < Econ().GetTotalCollectableRewards(PlayerTier());
       ++level) {
    // The reward ahead comes from the record, as its kept amount may differ from the table's by
    // now.
    const LDQEventRewardData reward = level == ProgressLevel()
                                          ? *GetCurrentReward()
                                          : *Econ().GetEventReward(PlayerTier(), level);
    if (points < reward.pointsReq) break;
    points -= reward.pointsReq;
    WonPrize step{.once = OnceInRun(level)};
    EventReward{ToGameEventRewardType(reward.rewardType), reward.rewardQty}.AddTo(step);
    prize.AddStep(step);
  }
  return prize;
}

void PointEventHandler::MarkEventRewarded() {
  // Owes has counted these points as well, so they must be in before the loop, or the level would
  // stop short of what was paid.
  CountPointsToCome();
  while (HasReachedReward()) OnCurrentRewardCollected();
}

void PointEventHandler::TakeStep(int step) {
  // A step that was already taken no longer equals the level, so a second call for it does
  // nothing.
  if (IsCurrentEventInCycle() && step == ProgressLevel()) OnCurrentRewardCollected();
}

void PointEventHandler::OnCurrentRewardCollected() {
  // Worked out before the level moves, as PointsRequired then speaks of the next reward. 120
  // points towards 100 leave 20.
  const int surplus = std::max(0, PointsCollected() - PointsRequired());
  SetProgressLevel(ProgressLevel() + 1);
  // It also has to be in the record before the save on the next line.
  GetCurrentReward();  // fixes its amount
  SetPointsCollected(HasCollectedAllRewards() ? 0 : surplus);
  UpdateProgressToServer();
}

// ---- what it shows ----

std::optional<EventProgress> PointEventHandler::GetProgressBar() {
  // Past the end the points are 0 and the last reward repeats, so without this the bar would be
  // empty.
  if (HasCollectedAllRewards())
    return EventProgress{1, Localization::Localize("points_completed_exclaim", "COMPLETED!")};
  return EventProgress::Of(PointsCollected(), PointsRequired());
}

std::string PointEventHandler::GetHackPanelEventData() {
  // The player's own tier stands out in a colour of its own.
  const auto threshold = [this](int tier) {
    return Format("<color=#{0}>{1}</color>", tier == PlayerTier() ? "ff9200" : "ffffff",
                  Econ().GetAveragePointPerSpinThreshold(tier));
  };
  const PointEventProgress& progress = ProgressData();
  const std::string lines[] = {
      "<color=#ffef00>Econ knob data:</color>",
      Format("Player unlock level: {0}", Econ().unlockPlayerLevel),
      Format("Avg Pt Per Spin (PPS):\n      T1: {0} | T2: {1} | T3: {2}", threshold(1),
             threshold(2), threshold(3)),
      "<color=#ffef00>Player Stats</color>",
      Format("Player Tier: {0}", PlayerTier()),
      Format("Points Collected: {0}", PointsCollected()),
      Format("Rewards Collected: {0}", ProgressLevel()),
      Format("Current Avg PPS: {0}", progress.AveragePointPerSpin()),
      Format("Current Slot Outcome Table: {0}", PointEventHooks::Get().slotOutcomeTable()),
      Format("Total Point Collected: {0}", progress.totalPointsCollected),
      Format("Total Spin Bets: {0}", progress.totalSpinResourceSpent)};
  return Join(lines, "\n");
}
