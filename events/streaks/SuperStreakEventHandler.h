#pragma once
// Super streaks: each streak level that is completed with its goal counts towards the next of a
// ladder of prizes. After the last one the event is completed.

#include "events/frame/kit/EventReward.h"
#include "events/streaks/StreakHandlerBase.h"

class SuperStreakEventHandler : public StreakHandlerBase {
 public:
  static constexpr std::string_view SUPER_STREAK_ID = "SuperStreak";
  static constexpr std::string_view SUPER_STREAK_TRACKING_ID = "Super Streak Weekend";
  static inline Ref<SuperStreakEventHandler> Instance;

  struct Tier {
    int levels;
    EventReward reward;
  };
  std::vector<Tier> tierData = {{2, {GameEventRewardType::Coins, 25}},
                                {3, {GameEventRewardType::Coins, 75}},
                                {5, {GameEventRewardType::Coins, 150}}};
  int currentTier = 0;
  int levelsCompletedThisTier = 0;
  int lastStreak = 0;  // for when the level is entered again: its goal, once that is reached
  bool shouldSeeFtux = true, hasSeenBreakFtux = false;  // the tooltip at a broken streak

  SuperStreakEventHandler();

  int getCurrentTierReq() const;  // past the last tier, that one's
  EventReward GetReward() const;  // of the current tier; none past the last
  GameEventRewardType GetRewardType() const { return GetReward().type; }
  int GetCoinRewardForTier() const;  // Nothing calls this yet.
  void CollectReward();

  bool CanEngageWithEvent() override;
  bool EventCompleted() override { return currentTier >= std::ssize(tierData); }
  bool IsRewardReadyToCollect() override;
  WonPrize Owes() override;
  void MarkEventRewarded() override;  // of the current tier
  void TakeStep(int tier) override {
    if (tier == currentTier) ++currentTier, levelsCompletedThisTier = 0;
  }
  void OnGameSceneInit() override;
  void OnValidWordSubmitted(Word) override;
  void OnInvalidWordSubmitted() override;
  void OnLevelComplete(int levelsProgressed) override;
  void AppendLevelCompleteData(Json& facts) override;
  std::string GetGameButtonText() override;
  std::optional<EventProgress> GetProgressBar() override;
  std::string GetHackPanelEventData() override;

 protected:
  void ParseEventData(const Json& data) override;
  void GenerateNewData() override { levelsLapsedSinceLastShown = levelInterval; }

 private:
  static constexpr int priorityOffset = 600;

  bool TryCollect();
  int GetStreak();
  void UpdateStreakData();
  void UpdateProgressWithOffset(int offset);
  bool WasPlayingEvent() const { return IsStreakLevel(LevelNumber() - 1); }
  void ExplainBreak();
};
