/*
 * Plays a two-level challenge from outside to its prize, starts the game anew 0.2 seconds after
 * the tap on Collect, and expects 225 coins once.
 */
#include "tests/events/frame/PlayedEventTest.h"

using LevelChallengePlayedTest = PlayedEventTest;

TEST_F(LevelChallengePlayedTest, IsWonByLevelsAndPaysOnceThoughKilledWhileTheCoinsFly) {
  Meet(R"(LevelChallenge {"economy": {"buckets": )"
       R"({"A": {"levels_required": 2}, "B": {"levels_required": 2}}}})",
       25);
  PlayUntil("WGLevelChallengeCompletePopup");
  const int coins = Coins();
  Do({"wait 1", "tap Body/Collect", "wait 0.2"});
  Start();
  EXPECT_EQ(Coins(), coins + 225);
}
