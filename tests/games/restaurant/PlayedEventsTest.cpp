// Events in the real program: from the calendar to a reward, with a kill before it is collected.

#include "common/AmountText.h"
#include "engine/data/Text.h"
#include "tests/games/restaurant/PlayedRestaurantTest.h"

class PlayedRestaurantEventsTest : public PlayedRestaurantTest {
 protected:
  // Hides the base's version, so that the event feed is there before a test goes on. Called again,
  // it comes back with what the run before had saved.
  void Start() {
    PlayedRestaurantTest::Start();
    Do({"events", "wait 2"});  // the feed has come
  }
  // The state is set in a first run and the second start loads it, so the program comes up with a
  // taught player.
  void StartTaught() {
    Start();
    Do({R"(restaurant {"taught": true, "level": 8, "spins": 100})", "wait 1"});
    Start();
  }
  // Moves the clock one day at a time, at most nine times, until the event is running and joined,
  // then passes the day's windows to reach its column.
  void OpenOnItsDay(const std::string& type) {
    for (int day = 0; day < 9; ++day) {
      Do({"event calendar"});
      // Matches the raw text, so it rests on these fields following the type in exactly this
      // order.
      if (Contains(game->Do("events"), type + R"(","running":true,"joined":true)")) break;
      Do({"clock +1d"});
    }
    Run({"wait 2", "on Column/" + type, "tap Column/" + type + "/Face"});  // a day has windows
  }
};

TEST_F(PlayedRestaurantEventsTest, PeppersWinCoinsOnce) {
  StartTaught();
  OpenOnItsDay("HotNSpicy");
  Run({"tap Go", R"(restaurant {"bet": 3, "next": "EventSymbol"})", "tap Spin",
       "until PointGain/Rays"});

  Start();
  const std::string window = "LDQEventPointCollectionRewardPopup";
  for (int seconds = 0; seconds < 40 && !Sees(window + "/Collect"); ++seconds) {
    // Passes other windows only; the reward's own must stay until its button is there.
    if (!Sees(window)) Does("on");
    Do({"wait 1"});
  }
  Do({"wait 3"});  // its button grows last
  const int64_t before = Own("coins");
  const std::string prize = game->Text("Prize/Amount");
  Do({"tap " + window + "/Collect"});
  Run({"tap Meter/Touch"});
  // The prize is written short, so the gain is put into the same form first.
  EXPECT_EQ(AmountText(Own("coins") - before), prize);
  EXPECT_EQ(game->Text("Meter/Count"), "4/48");
}

TEST_F(PlayedRestaurantEventsTest, ARaidAndANewRestaurantPayTheirEvents) {
  WithoutDailyWindows(server());
  StartTaught();
  OpenOnItsDay("RaidMadness");
  Run({"tap Go", R"(restaurant {"bet": 3, "next": "Raid"})", "tap Spin", "tap Dish0", "tap Dish1",
       "tap Dish2", "until Conclusion/Continue", "wait 3"});
  Do({"tap Conclusion/Continue"});
  Run({"until LDQEventPointCollectionRewardPopup/Collect", "wait 3"});
  // Read after the raid itself has paid, so that the difference is the event's prize alone.
  const int64_t coins = Own("coins");
  const std::string prize = game->Text("Prize/Amount");
  Do({"tap LDQEventPointCollectionRewardPopup/Collect"});
  EXPECT_EQ(AmountText(Own("coins") - coins), prize);
  Do({"gone LDQEventPointCollectionRewardPopup"});

  // The master's prize comes between the list and the chest, which leads back to the slot.
  OpenOnItsDay("RestaurantMaster");
  Run({"tap GotIt", "tap Top/Menu", R"(restaurant {"built": 25, "spins": 100})",
       "tap \"RESTAURANT\"", "until Won/Collect", "wait 3"});
  Do({"tap Won/Collect"});
  // The master's prize is 35 spins; the chest after it adds 25 and leads to restaurant 9.
  EXPECT_EQ(Own("spins"), 135);
  Run({"until LDQForestChestButtonPopup", "gone LDQForestChestButtonPopup"});
  EXPECT_EQ(Own("level"), 9);
  EXPECT_EQ(Own("spins"), 160);
}
