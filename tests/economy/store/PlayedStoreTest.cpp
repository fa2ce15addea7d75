#include "tests/economy/store/PlayedShopper.h"

using PlayedStoreTest = PlayedShopper;

TEST_F(PlayedStoreTest, APlayerWithoutCoinsForAHintBuysSomeAndIsKilled) {
  Launch();
  Play({R"(player {"level": 11, "credits": 0})"});
  Reach("Play");
  Play({"until Hint", "wait 2", "solve 1", "wait 2"});
  const std::string board = game_->Text("WordBoard");
  Reach("Hint");
  Play({"until CloseStore", "wait 0.5", "pay buy", "tap PackItem_720", "idle", "wait 3", "idle",
        "wait 3", "tap CloseStore", "wait 1"});
  EXPECT_EQ(game_->Text("WordBoard"), board);
  EXPECT_EQ(game_->Number("Coins"), 720);

  Play({"tap Coins/Store", "until CloseStore", "wait 0.5", "pay hold", "tap PackItem_1330", "idle",
        "wait 1"});
  for (int start = 0; start < 2; ++start) {
    Launch();
    Play({"wait 3", "idle"});
    EXPECT_EQ(Balance("credits"), 720 + 1330);
  }
}
