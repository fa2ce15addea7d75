/*
 * Drives the forest game's screens by tapping named buttons, and compares what is shown with the
 * player's balances. Arrive brings a player with all lessons done to a scene; the two tests about
 * lessons change those bits before they enter the next one. The waits are part of the checks,
 * since a tap can come too soon and a counter needs time to reach its value.
 */
#include "app/behavior/GameplayBehavior.h"
#include "app/econ/CurrencyController.h"
#include "tests/games/forest/ForestTest.h"

using ForestScreenTest = ForestTest;

TEST_F(ForestScreenTest, AFullForestLeadsOnAndItsChestPaysOnce) {
  Arrive(SceneType::Special, 5, R"({"trees": 9, "acorns": 10})");
  Tap("Grow");
  Frame();
  // The game gets a single frame after the last tree, so the growth and the step to forest 2 must
  // be saved by then, with the chest still due.
  Restart();
  Enter(SceneType::Special);
  ASSERT_TRUE(Until([] { return Sees("Chest"); }));
  EXPECT_EQ(Me().currentForestID, 2);
  Tap("Chest");
  const Decimal coins = CurrencyController::GetBalance();
  Tap("Collect");
  // The chest is paid by now, so asking again must fail, and the gain stays at 25 coins even after
  // the next restart.
  EXPECT_FALSE(Forest().CollectForestChest());
  EXPECT_TRUE(Until([&] { return Text("CoinCounter") == ToText(coins + 25); }));
  ASSERT_TRUE(Until([] { return Sees("Grow"); }));
  Restart();
  Enter(SceneType::Special);
  EXPECT_FALSE(Sees("Chest"));
  EXPECT_EQ(Me().acorns(), 120);
  EXPECT_EQ(CurrencyController::GetBalance(), coins + 25);
  Tap("Grow");
  EXPECT_TRUE(Until([] { return Sees("GVQNotEnoughAcornsPopup"); }));
}

TEST_F(ForestScreenTest, BothButtonsFixATreeAtHalfPrice) {
  Arrive(SceneType::Special, 5, R"({"forest": 2, "trees": 5, "damaged": [1, 3], "acorns": 300})");
  EXPECT_EQ(Text("Grow/Label"), "FIX");
  Tap("FixTree");
  Does("tap Grow");  // too soon
  Wait(2.5);
  // The tap that came too soon must not have bought anything: one repair leaves 165, and the
  // second, at 140, leaves 25.
  EXPECT_EQ(Me().acorns(), 300 - 135);
  Tap("Grow");
  Wait(2.1);
  EXPECT_TRUE(Gameplay().IsMoveUnderWay()) << "the bar counts up";
  Wait(0.4);
  EXPECT_FALSE(Gameplay().IsMoveUnderWay());
  EXPECT_EQ(Me().acorns(), 300 - 135 - 140);
  EXPECT_EQ(Text("Growth/Text"), "GROWTH 5/15");
  EXPECT_FALSE(Sees("FixTree"));
}

TEST_F(ForestScreenTest, TheListGivesTheScreenBackAndTheLastForestEndsTheWay) {
  Arrive(SceneType::Special, 5, R"({"forest": 50, "trees": 19, "acorns": 500000})");
  Tap("ForestName");
  Wait(1);
  EXPECT_TRUE(Sees("\"50. Carnival Wonders\""));
  Do("key Back");
  Tap("Grow");
  Tap("GVQNoMoreForestPopup/Card/Close");
  Wait(10);
  EXPECT_TRUE(Sees("Congratulations"));
  EXPECT_FALSE(Sees("NextForest"));
}

TEST_F(ForestScreenTest, TheMenuComesBackFromTheSettingsAndLeadsToTheForest) {
  Arrive(SceneType::Lobby, 5);
  Tap("Menu");
  Wait(1);
  Tap("Settings");
  Wait(1);
  Do("key Back");
  Tap("\"FORESTS\"");
  EXPECT_TRUE(Until([] { return Sees("Grow"); }));
}

TEST_F(ForestScreenTest, WhoHasNotPlantedByLevelFifteenIsInvited) {
  Arrive(SceneType::Lobby, 15);
  // Leaves the bit of WordStreak as the one lesson done, so that the forest's lesson is due again.
  Me().tutorialCompleted = 1 << static_cast<int>(Groveline::FtuxId::WordStreak);
  Enter(SceneType::Game);
  ASSERT_TRUE(GetTo("until \"GO!\""));
  Tap("\"GO!\"");
  ASSERT_TRUE(Until([] { return Sees("FirstTip"); }));
  Wait(1);
  EXPECT_FALSE(Does("tap Home"));
}

TEST_F(ForestScreenTest, AForestThatComesFromTheServerEndsTheFirstLesson) {
  Arrive(SceneType::Lobby, 30);
  Me().tutorialCompleted = 0;
  Enter(SceneType::Special);
  ASSERT_TRUE(Until([] { return Sees("FirstTip"); }));
  Do(R"(forest {"forest": 7, "trees": 3})");
  Wait(1);
  EXPECT_FALSE(Sees("FirstTip"));
  // Leaving must work again once the tip is gone; the test before shows that Home can't be tapped
  // during the lesson.
  Tap("Home");
  EXPECT_TRUE(Until([] { return Sees("Dock/Forest"); }));
}
