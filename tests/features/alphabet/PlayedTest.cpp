/*
 * Drives the game by text commands from a tile on the board to its letter in the collection, with
 * a kill in between.
 */
#include "tests/support/PlayedTest.h"

#include "engine/data/Text.h"

using AlphabetPlayedTest = PlayedTest;

TEST_F(AlphabetPlayedTest, ATileIsFoundBoxedAndPlacedAcrossAKill) {
  Start();
  Do({"until Play", R"(player {"level": 100})"});
  Run({"tap Play"});
  Do({"until AlphabetTile"});
  const std::string word = game->Do("tile");
  for (int tries = 0; tries < 60 && Does("tile"); ++tries) {
    Do({"wait 1"});
    // The reply's first three characters stand before the word and are cut off for the swipe.
    if (!Does("on")) Does("swipe " + Trim(word.substr(3)));
  }
  Run({"tap Panel/OpenBox", "tap Skip", "leave"});
  DoAndKill("wait 10", 5);

  Start();
  Run({"tap Play", "tap Skip"});
  Do({"until Buttons/Continue", "tap Buttons/Continue", "until Box/Bar", "wait 1"});
  EXPECT_EQ(game->Text("Box/Bar"), "0/5");
  Do({"until Letter/Tile/Face"});
}
