/*
 * Checks that a daily level stays out of the super streak: two words found there leave it at 0,
 * and the event takes part again on the next ordinary level.
 */
#include "events/streaks/SuperStreakEventHandler.h"
#include "tests/features/daily/DailyTest.h"

using DailyStreakTest = DailyTest;

TEST_F(DailyStreakTest, ADailyLevelLeavesTheStreakToTheNextLevel) {
  Do(R"(player {"level": 25})");
  Do("event SuperStreak");
  Lobby();
  BeginToday();
  SuperStreakEventHandler& event = *SuperStreakEventHandler::Instance;
  EXPECT_FALSE(event.CanEngageWithEvent());
  Find(Marked());
  Find(Marked());
  EXPECT_EQ(event.currentStreak, 0);
  Lobby();
  Enter(SceneType::Game);
  EXPECT_TRUE(event.CanEngageWithEvent());
  EXPECT_TRUE(event.IsCurrentModeEqualsModeWithStreak());
}
