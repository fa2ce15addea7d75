/*
 * Runs the super streak event: streak levels won with their goal fill a tier, and a full tier owes
 * its prize. OnGameSceneInit sets the goal and marks the level, submitted words move the row, and
 * OnLevelComplete judges the level after the level number has moved on. CollectReward pays the
 * current tier, and MarkEventRewarded opens the next one. The tier, its count and a reached goal
 * are recorded, while the ladder and the knobs come from the event's data at each Init.
 */
#include "events/streaks/SuperStreakEventHandler.h"

#include "app/App.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/popups/WGMessageFlyout.h"
#include "words/board/WordRegion.h"

#include <algorithm>

class SuperStreakEventItem : public EventListItemContentProgressbar {};
DESCRIBE(SuperStreakEventItem, EventListItemContentProgressbar) {}
DESCRIBE(SuperStreakEventHandler, StreakHandlerBase) {
  // The mode and pack are members of the base but are described here. Without them IsStreakLevel
  // could not recognize the level after a reload.
  Field("modeShown", &Described::lastMode).Mark("kept").Mark("number");
  Field("modeSecondaryShown", &Described::lastPack).Mark("kept").Mark("if any", "null");
  Field("curTier", &Described::currentTier).Mark("kept").Mark("least", "0");
  Field("levelsCompleted", &Described::levelsCompletedThisTier).Mark("kept");
  Field("lastStreak", &Described::lastStreak).Mark("kept");
  Field("seenBreakFtux", &Described::hasSeenBreakFtux).Mark("kept");
}
static const LiveEvent<SuperStreakEventHandler> superStreak(
    kWordGames, {.type = SuperStreakEventHandler::SUPER_STREAK_ID,
                 .name = LocalizedText("super_streak_upper", "SUPER STREAK"),
                 .picture = "events/streaks/rocket",
                 .color = "#22a9b8",
                 .news = {"sup_stk_pnl", LocalizedText("notif_super_streak",
                                                       "The Super Streak event is now live!")},
                 .row = EventRow<SuperStreakEventItem>});

SuperStreakEventHandler::SuperStreakEventHandler()
    : StreakHandlerBase({.record = "superStreakData",
                         .lastProgress = "ss_last_prog",
                         .popup = "SuperStreakPopup"}) {}

// ---- data and record ----

static EventReward ReadReward(const EventData& reward) {
  using enum GameEventRewardType;
  // Coins win over the bonus games if several are given. An amount of 0 or less becomes None,
  // which makes ReadTiers drop the whole list.
  if (reward.json().Has("coins")) {
    const int coins = reward.Get("coins", 0);
    return {coins > 0 ? Coins : None, coins};
  }
  if (reward.json().Has("bonus_wheel")) return {BonusWheel, 1};
  return {reward.json().Has("bonus_spin") ? BonusSlots : None, 1};
}

// All of them, or none.
static std::vector<SuperStreakEventHandler::Tier> ReadTiers(const EventData& list) {
  std::vector<SuperStreakEventHandler::Tier> tiers;
  for (const EventData& entry : list.Items()) {
    const SuperStreakEventHandler::Tier tier{entry.Get("lvl", 0), ReadReward(entry["rwd"])};
    // One bad entry discards the good ones too: for 2 levels with 25 coins followed by 3 levels
    // with 0 coins, the result is empty. A tier must need at least 1 level, or it would be won as
    // soon as it opened.
    if (tier.levels < 1 || tier.reward.type == GameEventRewardType::None) return {};
    tiers.push_back(tier);
  }
  return tiers;
}

void SuperStreakEventHandler::ParseEventData(const Json& data) {
  const EventData economy = EventData(data)["economy"][ToUpper(App::Player()->playerBucket)];
  economy.Read("lvl_int", levelInterval, 1, 10'000);
  economy.Read("streak", knobStreakGoal, 1, 1000);
  economy.Read("sb_tt", shouldSeeFtux);
  if (!economy.json().Has("tiers")) return;
  // An empty result is refused, so tierData keeps at least one tier. getCurrentTierReq relies on
  // that when it takes size() - 1.
  if (std::vector<Tier> tiers = ReadTiers(economy["tiers"]); !tiers.empty())
    tierData = std::move(tiers);
  else
    Log::Error("Super Streak Knobs are set to invalid values, defaulting to econ values");
}

// ---- a level ----

bool SuperStreakEventHandler::CanEngageWithEvent() {
  return !EventCompleted() && StreakHandlerBase::CanEngageWithEvent();
}

void SuperStreakEventHandler::UpdateProgressWithOffset(int offset) {
  // The offset is stored, so a later plain UpdateProgress applies it again until another one is
  // set.
  curPriorityOffset = offset;
  UpdateProgress();
}

void SuperStreakEventHandler::OnGameSceneInit() {
  if (!CanEngageWithEvent()) return UpdateProgressWithOffset(-priorityOffset);
  if (AnswerLines() == 0) return Log::Error("Super Streak Game Init Error");
  // One answer begins the row, so a board of 12 with a knob of 5 gets 5, and one of 4 gets 3. A
  // single answer gives a goal of 0, which counts as reached from the start. The check for 0 lines
  // above keeps this from becoming -1.
  currentStreakGoal = std::min(knobStreakGoal, AnswerLines() - 1);
  // Has to come before MarkLevel. Once this level is marked, GetStreak would take the streak of an
  // earlier level for its own.
  currentStreak = GetStreak();
  inStreak = false;
  if (!IsWithinReach()) return UpdateProgressWithOffset(-priorityOffset);
  MarkLevel();
  UpdateProgressWithOffset(priorityOffset);
  PromptOnce();
  // After PromptOnce, so that eventPrompted is saved along with the marked level and the window
  // does not come by itself again.
  SaveData();
  WGMessageFlyout::Tell(Format(
      "{0}\n{1}", Localization::Localize("ssw_level_start", "Super Streak Level!"),
      Localization::Localize("ssw_level_start_2", "Use HINTS to help keep your streak alive!")));
}

int SuperStreakEventHandler::GetStreak() {
  // Entering the marked level again brings back the goal reached there. On any other level the row
  // starts from 0.
  if (!IsStreakLevel(LevelNumber())) lastStreak = 0;
  return lastStreak;
}

void SuperStreakEventHandler::OnValidWordSubmitted(Word) {
  if (!CanEngageWithEvent()) return;
  CountWord();
  // A played word gives up the head start of 600 seconds that the beginning of the level gave.
  UpdateProgressWithOffset(0);
  UpdateStreakData();
}

void SuperStreakEventHandler::OnInvalidWordSubmitted() {
  if (!CanEngageWithEvent()) return;
  // Asked before BreakRow, which may set currentStreak to 0 and so hide that there was a row to
  // lose.
  if (currentStreak > 0 && shouldSeeFtux && !hasSeenBreakFtux) ExplainBreak();
  BreakRow();
  UpdateProgressWithOffset(0);
}

// The words stay found, so a goal that is lost with the app could not be reached again.
void SuperStreakEventHandler::UpdateStreakData() {
  // Saves once per goal: the count stands still after that, so later words find lastStreak equal
  // to it. A row short of the goal is not kept and starts again from 0 when the level is entered
  // anew.
  if (!GoalReached() || lastStreak == currentStreak) return;
  lastStreak = currentStreak;
  SaveData();
}

void SuperStreakEventHandler::ExplainBreak() {
  hasSeenBreakFtux = true;
  if (SceneObject* const button = WGEventButton_Game::AnchorFor(this))
    DynamicToolTip::Show(button,
                         {.text = Localization::Localize(
                              "streak_break_ftux_tooltip",
                              "The streak count will reset when you break the word streak!"),
                          .displayDuration = 2,
                          .width = 700});
}

void SuperStreakEventHandler::AppendLevelCompleteData(Json& facts) {
  // Looks at the current level number, whereas OnLevelComplete looks at the one before it. It
  // therefore has to be asked while the number is still that of the level played.
  facts.Set("Super Streak Level Completed", CanEngageWithEvent() && GoalReached());
}

void SuperStreakEventHandler::OnLevelComplete(int levelsProgressed) {
  if (EventCompleted()) return;
  // MarkLevel starts this at 0 and the streak level itself counts. With an interval of 5, marking
  // level 10 and completing 10 to 14 gives 5, so level 15 is next.
  levelsLapsedSinceLastShown += levelsProgressed;
  // Without a goal, this handler has not seen the level begin.
  const bool won =
      WasPlayingEvent() && GoalReached() && (currentStreakGoal > 0 || AnswerLines() == 1);
  if (won) ++levelsCompletedThisTier;
  // Saved even when the level was not won, since the lapsed count has changed, and before the
  // window can lead to a payment.
  SaveData();
  if (!won) return;
  if (IsRewardReadyToCollect()) return ShowPopup();
  WGMessageFlyout::Tell(
      Localization::Localize("super_streak_completed_exc", "Super Streak Level Complete!"));
}

// ---- the ladder ----

int SuperStreakEventHandler::getCurrentTierReq() const {
  // Past the end the last tier answers: with three tiers, a currentTier of 3 reads index 2.
  return tierData[std::min<size_t>(currentTier, tierData.size() - 1)].levels;
}

EventReward SuperStreakEventHandler::GetReward() const {
  return currentTier < std::ssize(tierData) ? tierData[currentTier].reward : EventReward();
}

int SuperStreakEventHandler::GetCoinRewardForTier() const {
  return GetRewardType() == GameEventRewardType::Coins ? GetReward().amount.ToInt() : 0;
}

bool SuperStreakEventHandler::IsRewardReadyToCollect() {
  // The first test is needed because getCurrentTierReq repeats the last tier after the ladder is
  // done.
  return !EventCompleted() && levelsCompletedThisTier >= getCurrentTierReq();
}

WonPrize SuperStreakEventHandler::Owes() {
  // The tier is part of the mark, so each prize of the ladder is told apart within one run. The
  // prize stays empty until the tier is full.
  WonPrize prize{.source = std::string(SUPER_STREAK_TRACKING_ID), .once = OnceInRun(currentTier)};
  if (IsRewardReadyToCollect()) GetReward().AddTo(prize);
  return prize;
}

bool SuperStreakEventHandler::TryCollect() {
  return IsRewardReadyToCollect() && PayWhatItOwes();
}

void SuperStreakEventHandler::CollectReward() {
  if (!TryCollect())
    Log::Error("error while trying to collect super streak reward of type ", GetRewardType());
}

void SuperStreakEventHandler::MarkEventRewarded() {
  // Makes a second call harmless: with the default ladder, 2 of 2 on the first tier becomes 0 of 3
  // on the next, which is not ready.
  if (!IsRewardReadyToCollect()) return;
  // Levels won beyond the requirement while the prize waited are not carried over.
  levelsCompletedThisTier = 0;
  ++currentTier;
  SaveData();
  ShowProgress();
}

// ---- texts ----

std::string SuperStreakEventHandler::GetGameButtonText() {
  if (!CanEngageWithEvent()) return "";
  return Format("{0} {1}{2}/{3}", Localization::Localize("streak_upper", "STREAK"), "\n",
                currentStreak, currentStreakGoal);
}

std::optional<EventProgress> SuperStreakEventHandler::GetProgressBar() {
  // Counts won levels of the tier; the row of words is shown by GetGameButtonText.
  return EventProgress::Of(levelsCompletedThisTier, getCurrentTierReq());
}

std::string SuperStreakEventHandler::GetHackPanelEventData() {
  return DescribeForDebugging(Format("tier {0}: {1} of {2} levels\nstreak: {3} of {4}\n{5}",
                                     currentTier + 1, levelsCompletedThisTier, getCurrentTierReq(),
                                     currentStreak, currentStreakGoal, myEvent->eventDataJson));
}
