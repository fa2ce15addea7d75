// The real program, from a fresh start with the shipped knobs to the second restaurant.

#include "tests/games/restaurant/PlayedRestaurantTest.h"

using RestaurantRoadTest = PlayedRestaurantTest;

TEST_F(RestaurantRoadTest, ANewcomerWhoIsKilledOnTheWayFinishesTheFirstRestaurant) {
  const auto reachTheSlot = [&] {
    Do({"until Welcome", "until BuildHand", "tap Build", "until StarInfo", "tap Okay", "until Save",
        "tap Following", "tap Save", "until ToTheSlot", "drag 540,900 540,500", "until FirstSpin"});
  };

  // Killed within the opening, it begins again.
  Start();
  reachTheSlot();
  Do({"solve 5", "tap Spin", "wait 1"});
  Start();
  Do({"until Welcome"});
  EXPECT_EQ(Own("coins"), 75'000);
  EXPECT_EQ(Own("built"), 0);

  // No window but the tutorial's comes, and its spins are just enough.
  reachTheSlot();
  Do({"solve 17"});
  EXPECT_EQ(Own("spins"), 1);
  EXPECT_EQ(Own("tutorial"), 0b1'1111'1110);

  // The last spin was paid for: it pays, and so ends the opening.
  Do({"tap Spin", "wait 0.5"});
  Start();
  Run({"until Spin"});
  EXPECT_EQ(Own("spun"), 18);
  EXPECT_EQ(Own("built"), 1);

  Run({"solve 8"});
  EXPECT_TRUE(Own("tutorial") >> 16 & 1) << "no welcome bonus";
  const int64_t built = Own("built"), coins = Own("coins");
  Start();
  Do({"until Spin"});
  EXPECT_EQ(Own("built"), built);
  EXPECT_EQ(Own("coins"), coins);

  Run({"solve"});
  EXPECT_EQ(Own("built"), 20);
  Do({"until NextRestaurant", "wait 3", "tap NextRestaurant", "wait 8"});
  EXPECT_EQ(Own("level"), 2);
}
