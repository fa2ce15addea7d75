#include "events/streaks/SuperStreakEventHandler.h"

#include "app/App.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/data/Log.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/frame/goal/Prize.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/list/EventListItemContent.h"
#include "ui/popups/DynamicToolTip.h"
#include "ui/popups/PanelryDynamicPlacementManager.h"
#include "ui/popups/WGMessageFlyout.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"
#include "words/board/WordRegion.h"

#include <algorithm>

using Handler = SuperStreakEventHandler;
static const auto described = Describe<Handler, StreakHandlerBase>("SuperStreakEventHandler");
static const LiveEvent<Handler> streak(kWordGames, {.type = Handler::SUPER_STREAK_ID,
                                                    .picture = "events/streaks/rocket",
                                                    .color = "#22a9b8"});

class SuperStreakEventItem : public EventListItemContentProgressbar {};
static const auto row =
    Describe<SuperStreakEventItem, EventListItemContentProgressbar>("SuperStreakEventItem");

Handler::SuperStreakEventHandler()
    : StreakHandlerBase({.record = "superStreakData",
                         .lastProgress = "ss_last_prog",
                         .mode = "modeShown",
                         .secondaryMode = "modeSecondaryShown",
                         .popup = "SuperStreakPopup"}) {}

// ---- data and record ----

static EventReward ReadReward(const EventData& reward) {
  using enum GameEventRewardType;
  if (reward.json().Has("coins")) {
    const int coins = reward.Get("coins", 0);
    return {coins > 0 ? Coins : None, coins};
  }
  if (reward.json().Has("bonus_wheel")) return {BonusWheel, 1};
  return {reward.json().Has("bonus_spin") ? BonusSlots : None, 1};
}

// All of them, or none.
static std::vector<Handler::Tier> ReadTiers(const EventData& list) {
  std::vector<Handler::Tier> tiers;
  for (const EventData& entry : list.Items()) {
    const Handler::Tier tier{entry.Get("lvl", 0), ReadReward(entry["rwd"])};
    if (tier.levels < 1 || tier.reward.type == GameEventRewardType::None) return {};
    tiers.push_back(tier);
  }
  return tiers;
}

void Handler::ParseEventData(const Json& data) {
  const EventData economy = EventData(data)["economy"][ToUpper(App::Player()->playerBucket)];
  economy.Read("lvl_int", levelInterval, 1, 10'000);
  economy.Read("streak", knobStreakGoal, 1, 1000);
  economy.Read("sb_tt", shouldSeeFtux);
  if (!economy.json().Has("tiers")) return;
  if (std::vector<Tier> tiers = ReadTiers(economy["tiers"]); !tiers.empty())
    tierData = std::move(tiers);
  else
    Log::Error("Super Streak Knobs are set to invalid values, defaulting to econ values");
}

void Handler::LoadPersistantData(const Json& saved) {
  StreakHandlerBase::LoadPersistantData(saved);
  currentTier = std::max(saved["curTier"].Int(), 0);
  levelsCompletedThisTier = saved["levelsCompleted"].Int();
  lastStreak = saved["lastStreak"].Int();
  hasSeenBreakFtux = saved["seenBreakFtux"].Bool();
}

void Handler::WriteData(Json& saved) const {
  StreakHandlerBase::WriteData(saved);
  saved.Set("curTier", currentTier)
      .Set("levelsCompleted", levelsCompletedThisTier)
      .Set("lastStreak", lastStreak)
      .Set("seenBreakFtux", hasSeenBreakFtux);
}

// ---- a level ----

static void Announce(std::string_view text) {
  WGFlyoutManager* const flyouts = WGFlyoutManager::Instance();
  if (auto* const flyout = flyouts ? flyouts->ShowPanelryMonolith<WGMessageFlyout>() : nullptr)
    flyout->SetupMessage(text, 3);
}

bool Handler::CanEngageWithEvent() {
  return !EventCompleted() && StreakHandlerBase::CanEngageWithEvent();
}

void Handler::UpdateProgressWithOffset(int offset) {
  curPriorityOffset = offset;
  UpdateProgress();
}

void Handler::OnGameSceneInit() {
  if (!CanEngageWithEvent()) return UpdateProgressWithOffset(-priorityOffset);
  if (AnswerLines() == 0) return Log::Error("Super Streak Game Init Error");
  currentStreakGoal = std::min(knobStreakGoal, AnswerLines() - 1);
  currentStreak = GetStreak();
  inStreak = false;
  MarkLevel();
  UpdateProgressWithOffset(priorityOffset);
  PromptOnce();
  SaveData();
  startUntold_ = WordRegion::instance();
  OnWindowsStateChange(WGWindowManager::Instance()->HasQueuedWindows());
}

// A daily level can be the streak level too, though it never counts towards a prize. Its board is
// still being built, and tells the events nothing by itself.
void Handler::OnDailyChallengeInit() {
  WordRegion* const board = WordRegion::instance();
  if (!board) return;
  board->addOnLevelLoadCompleteAction(this, &Handler::OnGameSceneInit);
  board->addOnValidWordSubmittedAction(this, &Handler::OnDailyWord);
  board->addOnInvalidWordSubmittedAction(this, &Handler::OnInvalidWordSubmitted);
}

void Handler::OnDailyWord(Word word, bool extra) {
  if (!extra) OnValidWordSubmitted(word);
}

// The notice would lie on the title of a window.
void Handler::OnWindowsStateChange(bool anyActiveWindows) {
  if (anyActiveWindows || !std::exchange(startUntold_, nullptr)) return;
  Announce(Format(
      "{0}\n{1}", Localization::Localize("ssw_level_start", "Super Streak Level!"),
      Localization::Localize("ssw_level_start_2", "Use HINTS to help keep your streak alive!")));
}

int Handler::GetStreak() {
  if (!IsStreakLevel(LevelNumber())) lastStreak = 0;
  return lastStreak;
}

void Handler::OnValidWordSubmitted(Word) {
  if (!CanEngageWithEvent()) return;
  CountWord();
  UpdateProgressWithOffset(0);
  UpdateStreakData();
}

void Handler::OnInvalidWordSubmitted() {
  if (!CanEngageWithEvent()) return;
  if (currentStreak > 0 && shouldSeeFtux && !hasSeenBreakFtux) ExplainBreak();
  BreakRow();
  UpdateProgressWithOffset(0);
}

// The words stay found, so a goal that is lost with the app could not be reached again.
void Handler::UpdateStreakData() {
  if (!GoalReached() || lastStreak == currentStreak) return;
  lastStreak = currentStreak;
  SaveData();
}

void Handler::ExplainBreak() {
  hasSeenBreakFtux = true;
  SceneObject* const button = WGEventButton_Game::AnchorFor(this);
  auto* const placement = PanelryDynamicPlacementManager::Instance();
  if (!button || !placement) return;
  if (auto* const tip = placement->PlacePropnode<DynamicToolTip>(DynamicPlacementLocation::none))
    tip->ShowToolTip(button, {.text = Localization::Localize(
                                  "streak_break_ftux_tooltip",
                                  "The streak count will reset when you break the word streak!"),
                              .displayDuration = 2,
                              .width = 700});
}

void Handler::AppendLevelCompleteData(Json& facts) {
  facts.Set("Super Streak Level Completed", CanEngageWithEvent() && GoalReached());
}

void Handler::OnLevelComplete(int levelsProgressed) {
  if (EventCompleted()) return;
  levelsLapsedSinceLastShown += levelsProgressed;
  // Without a goal, this handler has not seen the level begin.
  const bool won =
      WasPlayingEvent() && GoalReached() && (currentStreakGoal > 0 || AnswerLines() == 1);
  if (won) ++levelsCompletedThisTier;
  SaveData();
  if (!won) return;
  if (IsRewardReadyToCollect()) return ShowPopup();
  Announce(Localization::Localize("super_streak_completed_exc", "Super Streak Level Complete!"));
}

// ---- the ladder ----

int Handler::getCurrentTierReq() const {
  return tierData[std::min<size_t>(currentTier, tierData.size() - 1)].levels;
}

EventReward Handler::GetReward() const {
  return currentTier < std::ssize(tierData) ? tierData[currentTier].reward : EventReward();
}

int Handler::GetCoinRewardForTier() const {
  return GetRewardType() == GameEventRewardType::Coins ? GetReward().amount.ToInt() : 0;
}

bool Handler::IsRewardReadyToCollect() {
  return !EventCompleted() && levelsCompletedThisTier >= getCurrentTierReq();
}

bool Handler::TryCollect() {
  return IsRewardReadyToCollect() &&
         GrantPrize(GetReward(), SUPER_STREAK_TRACKING_ID, {this, &Handler::MarkEventRewarded});
}

void Handler::CollectReward() {
  if (!TryCollect())
    Log::Error("error while trying to collect super streak reward of type ", GetRewardType());
}

void Handler::MarkEventRewarded() {
  if (!IsRewardReadyToCollect()) return;
  levelsCompletedThisTier = 0;
  ++currentTier;
  SaveData();
  WGEventHandler::UpdateProgress();
}

// ---- texts ----

std::string Handler::GetEventDisplayName() {
  return Localization::Localize("super_streak_upper", "SUPER STREAK");
}

std::string Handler::GetGameButtonText() {
  if (!CanEngageWithEvent()) return "";
  return Format("{0} {1}{2}/{3}", Localization::Localize("streak_upper", "STREAK"), "\n",
                currentStreak, currentStreakGoal);
}

std::optional<EventProgress> Handler::GetProgressBar() {
  return EventProgress::Of(levelsCompletedThisTier, getCurrentTierReq());
}

void Handler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  const EventProgress bar = *GetProgressBar();
  if (auto* const row = loader.LoadStrictlyTypeNamedMoldkit<SuperStreakEventItem>())
    row->SetupSlider(bar.text, bar.value);
}

std::string Handler::GetHackPanelEventData() {
  return DescribeForDebugging(Format("tier {0}: {1} of {2} levels\nstreak: {3} of {4}\n{5}",
                                     currentTier + 1, levelsCompletedThisTier, getCurrentTierReq(),
                                     currentStreak, currentStreakGoal, myEvent->eventDataJson));
}
