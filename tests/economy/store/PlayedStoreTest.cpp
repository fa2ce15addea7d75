/*
 * Plays the game by commands through purchases that are slowed down or cut off. One test holds
 * back the network's answer between the tap on a pack and its sheet; the other kills the game
 * after a payment whose answer was lost. The server, the store's reply and the restarts are
 * steered from outside, and balances are read back from the game.
 */
#include "tests/support/PlayedTest.h"

using PlayedStoreTest = PlayedTest;

// Also before the first answer of a start, and never for a store that he has left.
TEST_F(PlayedStoreTest, TheFirstTapOnAPackLeadsToItsSheetHoweverSlowTheNetworkIs) {
  WithoutDailyWindows(server());
  Start();
  Do({"until Play", "idle", R"(player {"level": 11})"});
  server().Next(R"({"path": "/ping", "wait": 1000})");
  Start();
  Run({"tap Coins/Store"});
  Do({"until CloseStore", "wait 0.5", "tap PackItem_720", "until PackItem_720/Price/Waiting"});
  EXPECT_FALSE(Sees("BillingSheet"));
  server().LetGo();
  Do({"idle", "until BillingSheet", "wait 0.6"});
  EXPECT_FALSE(Does("solve")) << "no game can be played below it";
  Do({"tap Cancel", "gone BillingSheet", "wait 1"});
  EXPECT_FALSE(Sees("BillingSheet") || Sees("PackItem_720/Price/Waiting"));

  // The same delay, but the store is left before the answer comes, so the late answer must not
  // open a sheet.
  server().Next(R"({"path": "/ping", "wait": 1000})");
  Do({"tap PackItem_720", "wait 0.3", "tap CloseStore", "gone CloseStore"});
  server().LetGo();
  Do({"idle", "wait 1"});
  EXPECT_FALSE(Sees("BillingSheet"));
}

TEST_F(PlayedStoreTest, APlayerWithoutCoinsForAHintBuysSomeAndIsKilled) {
  WithoutDailyWindows(server());
  Start();
  Do({"until Play", "idle", R"(player {"level": 11, "credits": 0})"});
  Run({"tap Play", "until Hint", "wait 2", "solve 1", "wait 2"});
  // Kept to show that the visit to the store leaves the half solved board as it was.
  const std::string board = game->Text("WordBoard");
  Run({"tap Hint"});
  const int before = Coins();
  Do({"until CloseStore", "wait 0.5", "pay buy", "tap PackItem_720", "idle", "wait 3", "idle",
      "wait 3", "tap CloseStore", "wait 1"});
  EXPECT_EQ(game->Text("WordBoard"), board);
  EXPECT_EQ(game->Number("Coins"), before + 720);

  Do({"tap Coins/Store", "until CloseStore", "wait 0.5", "pay hold", "tap PackItem_1330", "idle",
      "wait 1", "errors"});
  // The first start brings the 1330 whose answer was lost; the second must not bring them again.
  for (int start = 0; start < 2; ++start) {
    Start();
    Do({"until Play", "idle", "wait 3", "idle"});
    EXPECT_EQ(Coins(), before + 720 + 1330);
  }
}
