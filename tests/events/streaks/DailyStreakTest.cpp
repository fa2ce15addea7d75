#include "events/streaks/SuperStreakEventHandler.h"
#include "tests/features/daily/DailyTest.h"

using DailyStreakTest = DailyTest;

TEST_F(DailyStreakTest, ADailyLevelIsTheStreakLevelWhenOneIsDueButEarnsNothing) {
  Do(R"(player {"level": 25})");
  Do("event SuperStreak");
  Lobby();
  BeginToday();
  SuperStreakEventHandler& event = *SuperStreakEventHandler::Instance;
  EXPECT_TRUE(event.IsCurrentModeEqualsModeWithStreak());
  Find(Marked());
  Find(Marked());
  EXPECT_EQ(event.currentStreak, 1);
  Find("QQQQ");
  EXPECT_EQ(event.currentStreak, 0);
  FindAll(0);
  Wait(3);
  EXPECT_EQ(event.levelsCompletedThisTier, 0);
  EXPECT_EQ(event.levelsLapsedSinceLastShown, 0);
}
