/*
 * Runs an event in which symbols from chests earn points, and points pay for the steps of a reward
 * ladder. Points are first held for the current level, then moved to the collected ones, from
 * which each step taken subtracts its price. Progress is saved on the device and sent to the
 * server, and at the start of a run the further of the two wins. A separate count,
 * ProgressLabelPoints, follows what the player has been shown, so it may lag behind what was
 * earned. Rewards are offered in a window one by one, or handed over together once the run has
 * expired.
 */
#include "games/forest/events/island/IslandParadiseEventHandler.h"

#include "app/App.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/PlayerHooks.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/points/PointEventHandler.h"
#include "events/points/PointEventHooks.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/chests/ChestHooks.h"
#include "games/forest/events/EventWindows.h"
#include "games/forest/events/island/IslandParadiseProgressPopup.h"
#include "games/forest/events/points/GVQEventPointGainAnimationV2.h"
#include "games/forest/events/points/LevelEndClimb.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

using namespace Groveline;

class EventListItemContentIslandParadise : public EventListItemContentReward {};

DESCRIBE(IslandParadiseEventHandler, WGEventHandler) {}
DESCRIBE(EventListItemContentIslandParadise, EventListItemContentReward) {}
static const LiveEvent<IslandParadiseEventHandler> island(
    kForestGame, {.type = IslandParadiseEventHandler::EVENT_ID,
                  .name = LocalizedText("island_paradise_upper", "ISLAND PARADISE"),
                  .picture = "pictures/hibiscus",
                  .color = "#27b4cf",
                  .row = EventRow<EventListItemContentIslandParadise>,
                  .panelButton = "events/frame/panelButtonReward",
                  .panelProgress = "events/frame/panelProgress"});

// The chests know nothing of this event; they ask and report through these hooks.
static const Answer wanted(kForestGame, ChestHooks::Get().islandSymbolsWanted,
                           [] { return IslandParadiseEventHandler::IsEventActive(); });
static const Step found(kForestGame, ChestHooks::Get().islandSymbolsFound, 10, [](int symbols) {
  if (IslandParadiseEventHandler::Instance)
    IslandParadiseEventHandler::Instance->RewardPointsFromSymbols(symbols);
});
// Instance is touched only after IsEventActive has said yes. The level's points decide, so a miss
// after an earlier find in the same level doesn't count as empty.
static const Answer empty(kForestGame, ChestHooks::Get().islandCameUpEmpty, [] {
  return IslandParadiseEventHandler::IsEventActive() &&
         IslandParadiseEventHandler::Instance->PointsEarnedInLevel() <= 0;
});
// The tier is reported counting from 1: a player who has taken no reward yet is at tier 1.
static const Step facts(kForestGame, AmplitudePluginHelper::PlayerFacts(), 10, [](Json& facts) {
  if (!IslandParadiseEventHandler::Instance) return;
  facts
      .Set("Current Island Paradise Reward Tier",
           IslandParadiseEventHandler::Instance->ProgressLevel() + 1)
      .Set("EA Island Paradise Symbol", IslandParadiseEventHandler::IsEventActive());
});

// ---- what is kept ----

static constexpr std::string_view kRewardSource = "Island Paradise Reward";

DESCRIBE_AS("IslandParadiseProgress", IslandParadiseEventHandler::IslandParadiseProgress) {
  using Progress = IslandParadiseEventHandler::IslandParadiseProgress;
  Field("eventId", &Progress::eventId).Mark("run");
  FIELDS(eventTimestamp);
  Field("rewardProgressLevel", &Progress::rewardProgressLevel).Mark("least", "0");
  Field("pointsCollected", &Progress::pointsCollected).Mark("least", "0");
  Field("pointsInLevel", &Progress::pointsInLevel).Mark("if any").Mark("least", "0");
  FIELDS(hasSeenPopup);
}

// ---- a run ----

void IslandParadiseEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  SetupEvent();
}

void IslandParadiseEventHandler::SetupEvent() {
  econ = ParseEventEcon(myEvent->eventData);
  const bool goesOn = progress_.LoadFor(*myEvent);
  // The order matters: what is owed is counted from the current step, and MarkEventRewarded moves
  // past those steps. The other way round there would be nothing left to hand over.
  if (IsEventExpired()) return HandOverWhatItOwes(), MarkEventRewarded();
  TakeServerProgress();
  progress_.SaveToJSON();
  // A run without saved progress is announced to the server at once.
  if (!goesOn) UpdateProgressToServer();
  // Found at the start, among other windows: it takes its turn.
  After(0, "reward", [this] {
    if (EventUnlocked() && IsRewardReadyToCollect())
      MetaGame().ShowPanelryMonolith<IslandParadiseProgressPopup>();
  });
}

// The further one counts: an upload that was lost must not bring a paid reward back.
void IslandParadiseEventHandler::TakeServerProgress() {
  // Pairs compare rewards first and points second. Against 3 rewards and 10 points here, the
  // server's 3 and 25 are taken, but its 2 and 90 are not. A missing reward count falls back to
  // the local one, so that points alone can still be ahead.
  const EventData server = EventData::Progress(*myEvent);
  const std::pair theirs(server.Get("rewards_collected", ProgressLevel()),
                         std::max(0, server.Get("points_collected", 0)));
  if (theirs <= std::pair(ProgressLevel(), PointsCollected())) return;
  // Only more rewards mean that steps were taken elsewhere; more points alone don't. This has to
  // be asked before the local progress is overwritten.
  if (theirs.first > ProgressLevel()) WasTakenElsewhere();
  std::tie(progress_.rewardProgressLevel, progress_.pointsCollected) = theirs;
}

// Totals are sent, not changes, so a later upload makes up for a lost one. Points of the level
// being played aren't among them.
void IslandParadiseEventHandler::UpdateProgressToServer() {
  if (auto* const feed = GameEventsManager::Instance())
    feed->PutUpdate(myEvent->id, Json()
                                     .Set("rewards_collected", ProgressLevel())
                                     .Set("points_collected", PointsCollected()));
}

// ---- how it stands ----

int IslandParadiseEventHandler::ForestLevel() {
  return MetaGame().PlayerStructureLevel();
}

int IslandParadiseEventHandler::UnlockLevel() {
  return App::getGameEcon()->events_unlockLevel;
}

// Two separate gates: the forest is held against the event's own setting from the server, the
// player's level against the one that counts for events in general.
bool IslandParadiseEventHandler::EventUnlocked() {
  return GameEcon::IsEnabledAndLevelMet(ForestLevel(), econ.unlockForestLevel) &&
         GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), UnlockLevel());
}

bool IslandParadiseEventHandler::HasCollectedAllRewards() {
  return EventUnlocked() && ProgressLevel() >= GetTotalCollectableRewards();
}

// A locked event also counts as completed, so callers should read this as having nothing to play
// for, not as having won everything.
bool IslandParadiseEventHandler::EventCompleted() {
  return !EventUnlocked() || IsEventExpired() || HasCollectedAllRewards();
}

bool IslandParadiseEventHandler::ActivelyPlayingGameMode() {
  return IsCurrentEventInCycle() && !EventCompleted() &&
         !PlayerHooks::Get().playingDailyChallenge();
}

// ---- points ----

int IslandParadiseEventHandler::GetPointsFromSymbols(int symbolAmount) const {
  // The worth is for the whole find and isn't multiplied: two symbols give points2Symbol once.
  // Counts outside 1 to 3 give nothing.
  const int worth[] = {econ.points1Symbol, econ.points2Symbol, econ.points3Symbol};
  return symbolAmount >= 1 && symbolAmount <= 3 ? worth[symbolAmount - 1] : 0;
}

void IslandParadiseEventHandler::RewardPointsFromSymbols(int symbolAmount) {
  // Collected points stay as they are until ApplyPointsEarnedInLevel. Saving at once keeps a find
  // even if the level is left halfway.
  progress_.pointsInLevel += GetPointsFromSymbols(symbolAmount);
  progress_.SaveToJSON();
  UpdateProgress();
}

void IslandParadiseEventHandler::ShowNewSymbolAnimation() {
  // With 12 points earned and 5 shown, the animation brings in 7, starting from 5. If no window
  // opens, the label stays behind and the next call shows the larger difference.
  const int unseen = PointsEarnedInLevel() - ProgressLabelPoints;
  if (unseen <= 0) return;
  if (auto* const gain = MetaGame().ShowPanelryFlyOut<GVQEventPointGainAnimationV2>())
    gain->Setup(GVQEventPointType::ISLAND_PARADISE, unseen, ProgressLabelPoints,
                {this, &IslandParadiseEventHandler::OnPointGainComplete});
}

void IslandParadiseEventHandler::OnPointGainComplete() {
  // The label jumps to all that is earned by now, including points that came in while the
  // animation ran.
  ProgressLabelPoints = PointsEarnedInLevel();
  UpdateProgress();
}

void IslandParadiseEventHandler::ApplyPointsEarnedInLevel() {
  // The level's points are set to zero before SetProgress saves, so both changes reach the file in
  // one write and the points can't be added twice. The label keeps the amount for the end of the
  // level, where ShowEventUI looks at it; a second call would set it to 0.
  ProgressLabelPoints = std::exchange(progress_.pointsInLevel, 0);
  SetProgress(ProgressLevel(), PointEventHandler::Sum(PointsCollected(), ProgressLabelPoints));
}

void IslandParadiseEventHandler::SetPointsCollected(int points) {
  progress_.pointsCollected = std::max(0, points);
  progress_.SaveToJSON();
}

void IslandParadiseEventHandler::SetProgress(int rewards, int points) {
  // The step is set before SetPointsCollected because that one saves, and the file should hold
  // both values together.
  progress_.rewardProgressLevel = std::max(0, rewards);
  SetPointsCollected(points);
  UpdateProgress();
  UpdateProgressToServer();
}

// ---- rewards ----

LDQEventRewardData IslandParadiseEventHandler::RewardAt(int level) {
  // This works on a copy, so the shared ladder keeps its 0 for acorns. The level must lie within
  // the ladder, which the callers see to.
  LDQEventRewardData reward = Econ::rewards()[level];
  // Acorns are worked out from the forest of this moment: A1 is 360 at forest 9, but 420 once the
  // player has reached forest 12.
  if (reward.rewardType == LDQEventRewardType::GoldenCurrency)
    reward.rewardQty = Econ::GetAcornTierReward(
        ForestLevel(), static_cast<Econ::RewardTier>(reward.metaData["tier"].Int(Econ::A1)));
  return reward;
}

// The result points into reward_, which the next call overwrites, so copy it if it must last. It
// is null once the ladder is finished.
const LDQEventRewardData* IslandParadiseEventHandler::GetCurrentReward() {
  if (ProgressLevel() >= GetTotalCollectableRewards()) return nullptr;
  reward_ = RewardAt(ProgressLevel());
  return &reward_;
}

WonPrize IslandParadiseEventHandler::Owes() {
  WonPrize prize{.source = std::string(kRewardSource)};
  if (!IsCurrentEventInCycle()) return prize;
  // Plays the ladder through without changing any progress, and includes points of an unfinished
  // level. From the start, 10 points pay for the steps of 2 and 5; the 3 left don't reach the 7 of
  // the third, so 15 coins are owed.
  int points = PointEventHandler::Sum(PointsCollected(), PointsEarnedInLevel());
  for (int level = ProgressLevel(); level < GetTotalCollectableRewards(); ++level) {
    const LDQEventRewardData reward = RewardAt(level);
    if (points < reward.pointsReq) break;
    points -= reward.pointsReq;
    // OfferReward marks its step the same way, so a reward shown in a window and one handed over
    // here go by the same mark.
    WonPrize step{.once = OnceInRun(level)};
    EventReward{ToGameEventRewardType(reward.rewardType), reward.rewardQty}.AddTo(step);
    prize.AddStep(step);
  }
  return prize;
}

int IslandParadiseEventHandler::PointsRequired() {
  const LDQEventRewardData* const reward = GetCurrentReward();
  // The 1 keeps the progress bar and its text from dividing by or showing zero when the ladder is
  // finished.
  return reward ? reward->pointsReq : 1;
}

bool IslandParadiseEventHandler::IsRewardReadyToCollect() {
  // The null check comes first, or the stand-by price of 1 would make a finished ladder look ready
  // as soon as a point is left over.
  return GetCurrentReward() && PointsCollected() >= PointsRequired();
}

void IslandParadiseEventHandler::ProcessRewardCollected() {
  if (IsRewardReadyToCollect()) TakeStep(ProgressLevel());
}

void IslandParadiseEventHandler::TakeStep(int step) {
  // A repeated or late collect names a step that is already behind and changes nothing. Points
  // beyond the price carry over: 10 points at the first step leave 8 for the second.
  if (step == ProgressLevel()) SetProgress(step + 1, PointsCollected() - PointsRequired());
}

void IslandParadiseEventHandler::MarkEventRewarded() {
  // This only moves the progress forward and pays nothing out. Points of the open level are added
  // first, so that they count towards the steps. The loop ends when points run short or the ladder
  // does.
  if (progress_.pointsInLevel > 0) ApplyPointsEarnedInLevel();
  while (IsRewardReadyToCollect()) ProcessRewardCollected();
}

void IslandParadiseEventHandler::OfferReward(bool overWindows, Action onClose) {
  // Whoever waits on onClose must hear back on each path: at once when nothing is ready or no
  // window came up, otherwise through the window.
  if (!IsRewardReadyToCollect()) return onClose();
  // The step is fixed when the offer is made, so the window collects the reward it showed even if
  // it is closed much later.
  const int step = ProgressLevel();
  offer_ = PointEventHooks::Get().showReward({.event = this,
                                              .reward = *GetCurrentReward(),
                                              .source = std::string(kRewardSource),
                                              .once = OnceInRun(step),
                                              .onCollect = {this, [this, step] { TakeStep(step); }},
                                              .onClose = onClose,
                                              .overWindows = overWindows});
  if (!offer_) onClose();
}

void IslandParadiseEventHandler::ShowRewardCollection() {
  // While one offer stands, a second for the same step would open a window over it.
  if (offer_) return;
  NeedToShowProgress = true;
  OfferReward(false, {this, [this] { ShowPopup(false); }});
}

Routine IslandParadiseEventHandler::DoLevelCompleteEventProgressAnimation(
    WGEventButtonV2* eventButton, WGEventButtonV2* eventProgressUI, WGLevelClearPopup* popup) {
  // The climb drives the label's count itself through setLevelPoints. If an offer is already up,
  // showReward closes at once, so the climb goes on instead of waiting for a window it didn't
  // open.
  return LevelEndClimb::Play(
      {.event = this,
       .setLevelPoints = [this](int points) { ProgressLabelPoints = points; },
       .allCollected = [this] { return HasCollectedAllRewards(); },
       .showReward = [this](Action onClose) { offer_ ? onClose() : OfferReward(true, onClose); },
       .showEnd = [this] { ShowPopup(false); },
       .revealsEachReward = true},
      eventButton, eventProgressUI, popup);
}

// ---- what it shows ----

void IslandParadiseEventHandler::ShowPopup(bool firstTime) {
  // An introduction needs a run that is still on and a player who hasn't seen the window; opened
  // by hand, it only has to be unlocked.
  if (!EventUnlocked() || (firstTime && (progress_.hasSeenPopup || IsEventExpired()))) return;
  if (firstTime && !IsItsDay()) return;
  ShowOnTop<IslandParadiseProgressPopup>(firstTime);
  // Opening it by hand counts as seen too, so no introduction follows. The file is written only
  // the first time.
  if (!std::exchange(progress_.hasSeenPopup, true)) progress_.SaveToJSON();
}

void IslandParadiseEventHandler::OnMenuLoaded() {
  if (MetaGame().getActiveSceneType() == SceneType::Special) ShowPopup(true);
}

std::string IslandParadiseEventHandler::GetMainMenuButtonText() {
  // The name shows until there is any progress. After the first step is taken with nothing left
  // over, the text is 0/5, not the name again.
  if (ProgressLevel() == 0 && PointsCollected() == 0) return GetEventDisplayName();
  return Format("{0}/{1}", PointsCollected(), PointsRequired());
}

std::optional<EventProgress> IslandParadiseEventHandler::GetProgressBar() {
  return EventProgress::Of(PointsCollected(), PointsRequired());
}

bool IslandParadiseEventHandler::ShowEventUI(LayoutType layout, DisplayContext context) {
  if (EventCompleted()) return false;
  // The order of these tests decides: the event button shows even during a game, while other
  // layouts don't. At the end of a level they appear only if it brought points, which are read
  // from the label because the level's own count may already be zero.
  if (layout == LayoutType::EventButton) return true;
  if (context == DisplayContext::LevelComplete) return ProgressLabelPoints != 0;
  return context != DisplayContext::Game;
}

void IslandParadiseEventHandler::AppendLevelCompleteData(Json& properties) {
  // Read this before ApplyPointsEarnedInLevel, which sets the level's points back to zero.
  if (ActivelyPlayingGameMode()) properties.Set("Island Paradise Points", PointsEarnedInLevel());
}
