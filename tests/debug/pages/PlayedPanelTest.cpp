// The real program, by taps alone.

#include "tests/support/PlayedTest.h"

using PlayedPanelTest = PlayedTest;

TEST_F(PlayedPanelTest, ATesterGivesHimselfCoinsWhichOutliveAKillAndAPlayerFindsNoPanel) {
  Start("--test-device");
  Do({"until Play", "idle", "tap DebugTab", "tap DebugTab", "tap PlayerCheats"});
  // Integer arithmetic drops the fraction: 7 credits would give 21 / 2 = 10.
  const int coins = game->Number("Credits") * 3 / 2;
  Do({"tap CreditsPlus50"});
  EXPECT_EQ(game->Number("Credits"), coins);
  Do({"tap Back", "until CopyErrors"});
  // This start lacks the test device flag. The coins must still be there, but the key that opens
  // the panel must do nothing.
  Start();
  Do({"until Play", "idle"});
  EXPECT_EQ(game->Number("Coins"), coins);
  Do({"key F1"});
  EXPECT_FALSE(Sees("QaPanel"));
}
