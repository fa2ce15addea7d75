/*
 * Kills the game in the first level and checks that the finished score survives. Scores are read
 * without their point, so 10000 is the base score 100.00.
 */
#include "tests/support/PlayedTest.h"

using WordIQPlayedTest = PlayedTest;

TEST_F(WordIQPlayedTest, TheFirstLevelRaisesTheScoreThoughTheGameIsKilledInIt) {
  Start();
  Do({"until Standing/WordIQ"});
  EXPECT_EQ(game->Number("WordIQ/Score"), 10000);
  Do({"tap Play"});
  Run({"solve 1", "wait 0.5"});

  Start();
  Run({"tap Play", "solve"});
  Do({"until Panel/Score", "wait 4"});
  const int score = game->Number("Panel/Score");
  EXPECT_GT(score, 10002);

  Start();
  Run({"tap Standing/WordIQ"});
  Do({"until Head/Score"});
  EXPECT_EQ(game->Number("Head/Score"), score);
}
