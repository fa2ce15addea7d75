#pragma once
// Hot streaks: the goal of a streak level is drawn around the player's longest streak, and reaching
// it pays coins at once. A board too short for the goal leaves it to the next level.

#include "events/streaks/StreakHandlerBase.h"

class HotStreakEventHandler : public StreakHandlerBase {
 public:
  static constexpr std::string_view HOT_STREAK_ID = "HotStreak";
  static inline Ref<HotStreakEventHandler> Instance;

  int streakKnobLess = -2, streakKnobMore = 2;  // around the longest streak; the upper one is out
  int streakMinValue = 3, streakMaxValue = 18;
  int reward = 50;
  int lastLevelCollectedAt = -999;
  int lastReq = 0;  // the goal drawn, until its level is completed; else 0
  // The level whose coins wait, or -1. The goal is often reached with the last word, so they
  // outlast it.
  int wonAt = -1;

  HotStreakEventHandler();

  int GetCoinReward() const { return reward; }
  void CollectReward();
  void MarkEventRewarded() override;
  int DrawGoal() const;

  bool IsEventHidden() override { return IsEventExpired(); }
  bool CanEngageWithEvent() override;
  bool IsRewardReadyToCollect() override { return wonAt >= 0; }
  WonPrize Owes() override;
  void OnGameSceneInit() override;
  void OnValidWordSubmitted(Word) override;
  void OnInvalidWordSubmitted() override;
  void OnLevelComplete(int levelsProgressed) override;
  void AppendLevelCompleteData(Json& facts) override;
  std::string GetGameButtonText() override;
  std::optional<EventProgress> GetRowBar() override;
  std::string GetHackPanelEventData() override;

 protected:
  void ParseEventData(const Json& data) override;
  void GenerateNewData() override { levelsLapsedSinceLastShown = 9999; }

 private:
  bool IsCollectedHere() const;
};
