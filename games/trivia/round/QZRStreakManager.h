#pragma once
// The streak: right answers in a row, across quizzes and restarts. A won quiz adds it to its stars.
// It breaks only when the player gives a quiz up, not by a wrong answer that a life makes good.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"

class QZRStreakManager : public KestrelSingleton<QZRStreakManager> {
 public:
  static constexpr std::string_view streakKey = "qzrStreak";
  static constexpr std::string_view ON_STREAK_UPDATE = "OnQZRStreakUpdate";

  static int currentStreak();
  static void SetCurrentStreak(int streak);
  static int getCurrentStreak() { return currentStreak(); }
  static int GetBonusStarReward() { return currentStreak(); }
  static void BreakStreak();
  static int AddHackedStreaks(int amount);  // gives the new streak

  void OnQuestionAnswered(bool correct);

  void OnStart() override;

 private:
  void OnSceneChanged(SceneType next);
};
