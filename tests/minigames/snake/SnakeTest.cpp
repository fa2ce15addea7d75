/*
 * Opens the snake game by its number, as the list does not show it, and follows the objective card
 * through wins and a failure.
 */
#include "app/player/Prefs.h"
#include "tests/minigames/frame/MinigameTest.h"

using SnakeTest = MinigameTest;

TEST_F(SnakeTest, ItIsInNoListButCountsItsObjectivesForTheFrame) {
  Prefs::SetString("Snake", R"({"checkpoint": 15})");
  OpenList();
  EXPECT_FALSE(Sees("Games/Snake"));
  Bootstrapper::Instance()->HandlePlayMinigame(20);
  ASSERT_TRUE(Until([] { return Sees("Objective") && !Sees("Lobby"); }));
  Tap("Pause");
  Tap("Objective");
  EXPECT_EQ(Text("Snake/Card"), "Lvl 15 1/18");
  for (int level = 0; level < 3; ++level) Tap("Win");
  EXPECT_EQ(Text("Snake/Card"), "Lvl 18 0/20 PAUSED");
  Tap("Fail");
  Tap("GiveUp");
  // The restart returns to the saved checkpoint 15, not to level 18.
  Tap("Restart");
  EXPECT_EQ(Text("Snake/Card"), "Lvl 15 0/18 PAUSED");
  Wait(1);
  Tap("Buttons/Home");
  EXPECT_TRUE(Until([] { return Sees("Lobby"); }));
}
