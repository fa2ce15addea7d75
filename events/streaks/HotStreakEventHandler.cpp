/*
 * Asks the player for a row of valid words in certain levels and pays coins for it.
 * OnGameSceneInit picks the goal and marks the level, the word callbacks lengthen or break the
 * row, and a reached goal is noted in wonAt. Once the prize is taken, MarkEventRewarded moves that
 * level to lastLevelCollectedAt, which closes it for the event. lastReq carries the goal from one
 * visit to the next until a streak level is completed.
 */
#include "events/streaks/HotStreakEventHandler.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "ui/popups/WGMessageFlyout.h"

#include <algorithm>

DESCRIBE(HotStreakEventHandler, StreakHandlerBase) {
  Field("lastMode", &Described::lastMode).Mark("kept").Mark("number");
  Field("lastModeSecondary", &Described::lastPack).Mark("kept").Mark("if any", "null");
  Field("lastCollect", &Described::lastLevelCollectedAt).Mark("kept");
  // 0 means that no goal is drawn; OnGameSceneInit then draws one.
  Field("lastReq", &Described::lastReq).Mark("kept").Mark("least", "0").Mark("if any");
  // -1 means that no win is waiting, the value MarkEventRewarded puts back.
  Field("wonAt", &Described::wonAt).Mark("kept").Mark("least", "0").Mark("unless", "-1");
}
class EventListContentItemHotStreak : public EventListItemContentProgressbar {};
DESCRIBE(EventListContentItemHotStreak, EventListItemContentProgressbar) {}
static const LiveEvent<HotStreakEventHandler> hotStreak(
    kWordGames, {.type = HotStreakEventHandler::HOT_STREAK_ID,
                 .name = LocalizedText("hot_streaks_upper", "HOT STREAKS"),
                 .picture = "events/streaks/flame",
                 .color = "#c2385c",
                 .news = {"hot_stk_pnl",
                          LocalizedText("notif_hot_streak", "The Hot Streaks event is now live!")},
                 .row = EventRow<EventListContentItemHotStreak>});

HotStreakEventHandler::HotStreakEventHandler()
    : StreakHandlerBase(
          {.record = "hotStreakData", .lastProgress = "hs_last_prog", .popup = "HotStreakPopup"}) {}

// ---- data and record ----

void HotStreakEventHandler::ParseEventData(const Json& data) {
  const EventData economy = EventData(data)["economy"];
  economy.Read("lvl_interval", levelInterval, 1, 9999);
  economy.Read("less", streakKnobLess, -1000, 1000);
  economy.Read("more", streakKnobMore, -1000, 1000);
  economy.Read("min", streakMinValue, 1, 1000);
  economy.Read("max", streakMaxValue, 1, 1000);
  economy["reward"].Read("coins", reward, 1, 1'000'000);
  // DrawGoal needs both pairs in order: the difference of the knobs is the span it draws from, and
  // std::clamp is undefined when its lower bound exceeds the upper. Knobs of 5 and -2 become -2
  // and 5.
  if (streakKnobLess > streakKnobMore) std::swap(streakKnobLess, streakKnobMore);
  if (streakMinValue > streakMaxValue) std::swap(streakMinValue, streakMaxValue);
}

// ---- a level ----

bool HotStreakEventHandler::IsCollectedHere() const {
  // The mode is compared as well, so a level with the same number in another mode stays open.
  return IsCurrentModeEqualsModeWithStreak() && LevelNumber() == lastLevelCollectedAt;
}

bool HotStreakEventHandler::CanEngageWithEvent() {
  // Without this, the rest of a level whose prize was just taken would start a new streak.
  return !IsCollectedHere() && StreakHandlerBase::CanEngageWithEvent();
}

// The goal lies near the player's own record. With a longest streak of 12 and knobs of -3 and 2,
// Below(5) adds 0 to 4 to 9, giving 9 to 13; the upper knob itself is not reached. Limits of 5 and
// 10 would then cut 11 to 13 down to 10.
int HotStreakEventHandler::DrawGoal() const {
  const int longest = App::Player()->properties->LifetimeLargestStreak();
  const int goal = longest + streakKnobLess + Random().Below(streakKnobMore - streakKnobLess);
  return std::clamp(goal, streakMinValue, streakMaxValue);
}

void HotStreakEventHandler::OnGameSceneInit() {
  // Comes before the check below, so a prize won earlier is offered even in a level that cannot
  // take part.
  if (IsRewardReadyToCollect()) ShowPopup();
  if (!CanEngageWithEvent()) return;
  if (AnswerLines() == 0) return Log::Error("Hot Streak Game Init Error");
  // Drawn only when none is kept, so leaving a level and coming back does not change its goal.
  if (lastReq == 0) lastReq = DrawGoal();
  currentStreakGoal = lastReq;
  currentStreak = 0;
  inStreak = false;
  // A level that was already won passes even if IsWithinReach would now refuse it.
  const bool isWonHere = wonAt == LevelNumber();  // and the prize not taken yet
  if (!isWonHere && !IsWithinReach()) return;

  // Coming back to a level that is already marked does not mark it a second time.
  if (!IsStreakLevel(LevelNumber())) {
    MarkLevel();
    UpdateProgress();
  }
  PromptOnce();
  SaveData();
  if (auto* const flyout = MetaGame().ShowPanelryMonolith<WGMessageFlyout>())
    flyout->SetupMessage(Localization::Localize("hot_streaks_level_e_upper", "HOT STREAKS LEVEL!"),
                         3);
}

void HotStreakEventHandler::OnValidWordSubmitted(Word) {
  if (!CanEngageWithEvent()) return;
  CountWord();
  // A goal of 0 means that none was set for this level, and it must not count as reached.
  if (currentStreakGoal > 0 && GoalReached()) {
    wonAt = LevelNumber();
    // Saved before the window opens, so the win is kept if the game is closed while it shows.
    SaveData();
    ShowPopup();
  }
  UpdateProgress();
}

void HotStreakEventHandler::OnInvalidWordSubmitted() {
  if (!CanEngageWithEvent()) return;
  BreakRow();
  UpdateProgress();
}

void HotStreakEventHandler::AppendLevelCompleteData(Json& facts) {
  // Levels without a streak add no entry at all, which sets them apart from a streak level that
  // was missed.
  if (IsStreakLevel(LevelNumber())) facts.Set("Hot Streaks Level Completed", GoalReached());
}

void HotStreakEventHandler::OnLevelComplete(int levelsProgressed) {
  // The level number has already moved on by now, hence the 1 taken off; AppendLevelCompleteData
  // still sees the finished level. The goal is cleared whether it was reached or not, so the next
  // streak level draws a new one.
  if (IsStreakLevel(LevelNumber() - 1)) lastReq = 0;
  levelsLapsedSinceLastShown += levelsProgressed;
  SaveData();
}

static constexpr std::string_view kHotStreakSource = "hot streak event";

// With nothing to collect the prize comes back without things in it.
WonPrize HotStreakEventHandler::Owes() {
  WonPrize prize{.source = std::string(kHotStreakSource)};
  if (IsRewardReadyToCollect()) prize.Add("credits", reward);
  return prize;
}

void HotStreakEventHandler::CollectReward() {
  if (IsRewardReadyToCollect()) PayWhatItOwes();
}

void HotStreakEventHandler::MarkEventRewarded() {
  // Won in level 42: lastLevelCollectedAt becomes 42 and wonAt -1 in one step, and from then on
  // IsCollectedHere refuses level 42. Saved before ShowProgress, so what is shown matches the
  // record.
  lastLevelCollectedAt = std::exchange(wonAt, -1);
  SaveData();
  ShowProgress();
}

// ---- texts ----

std::string HotStreakEventHandler::GetGameButtonText() {
  // Reads 3/8 for three words of a goal of eight, and is empty where the level cannot take part.
  return CanEngageWithEvent() ? Format("{0}/{1}", currentStreak, currentStreakGoal) : "";
}

// In the lobby, before its level, there is no goal yet.
std::optional<EventProgress> HotStreakEventHandler::GetRowBar() {
  if (!CanEngageWithEvent() || currentStreakGoal <= 0) return EventProgress{0, "-/-"};
  return EventProgress::Of(currentStreak, currentStreakGoal,
                           Localization::Localize("streaks_#_of_#_upper", "STREAKS {0}/{1}"));
}

std::string HotStreakEventHandler::GetHackPanelEventData() {
  std::string state = Concat("hot streak level? ", CanEngageWithEvent());
  if (!CanEngageWithEvent())
    state += Concat("\ngoal: ", currentStreakGoal, "\nlevels since: ", levelsLapsedSinceLastShown);
  // The longest streak is listed because DrawGoal starts from it, which lets a tester check the
  // goal.
  return DescribeForDebugging(
      Concat(state, "\nlast collected at: ", lastLevelCollectedAt,
             "\nlongest streak: ", App::Player()->properties->LifetimeLargestStreak()));
}
