#include "tests/support/PlayedTest.h"

using PlayedStoreTest = PlayedTest;

TEST_F(PlayedStoreTest, APlayerWithoutCoinsForAHintBuysSomeAndIsKilled) {
  WithoutDailyWindows(server());
  Start();
  Do({"until Play", "idle", R"(player {"level": 11, "credits": 0})"});
  Run({"tap Play", "until Hint", "wait 2", "solve 1", "wait 2"});
  const std::string board = game->Text("WordBoard");
  Run({"tap Hint"});
  const int before = Coins();
  Do({"until CloseStore", "wait 0.5", "pay buy", "tap PackItem_720", "idle", "wait 3", "idle",
      "wait 3", "tap CloseStore", "wait 1"});
  EXPECT_EQ(game->Text("WordBoard"), board);
  EXPECT_EQ(game->Number("Coins"), before + 720);

  Do({"tap Coins/Store", "until CloseStore", "wait 0.5", "pay hold", "tap PackItem_1330", "idle",
      "wait 1", "errors"});
  for (int start = 0; start < 2; ++start) {
    Start();
    Do({"until Play", "idle", "wait 3", "idle"});
    EXPECT_EQ(Coins(), before + 720 + 1330);
  }
}
