// The real program, from a fresh start with the shipped knobs to the second restaurant.

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

TEST(RestaurantRoadTest, ANewcomerWhoIsKilledOnTheWayFinishesTheFirstRestaurant) {
  const TestFolder data;
  const LocalServer server;
  std::optional<PlayedGame> game;
  const auto start = [&] {
    if (game) {
      EXPECT_EQ(Trim(game->Do("errors")), "ok");
    }
    game.emplace(data.path(), "--game Larderlux --server " + server.Url());
  };
  const auto does = [&](const std::string& command) { return game->Does(command); };
  const auto plays = [&](std::initializer_list<std::string> script) {
    for (const std::string& command : script)
      if (const std::string answer = game->Do(command); !answer.starts_with("ok"))
        return testing::AssertionFailure() << command << ": " << answer;
    return testing::AssertionSuccess();
  };
  const auto state = [&](std::string_view what) {
    return Json::Parse(Split(game->Do("restaurant"), "\n").front()).value()[what].Long();
  };
  const auto reachTheSlot = [&] {
    return plays({"until Welcome", "until BuildHand", "tap Build", "until StarInfo", "tap Okay",
                  "until Save", "tap Following", "tap Save", "until ToTheSlot",
                  "drag 540,900 540,500", "until FirstSpin"});
  };

  // Killed within the opening, it begins again.
  start();
  ASSERT_TRUE(reachTheSlot());
  ASSERT_TRUE(plays({"solve 5", "tap Spin", "wait 1"}));
  start();
  ASSERT_TRUE(plays({"until Welcome"}));
  EXPECT_EQ(state("coins"), 75'000);
  EXPECT_EQ(state("built"), 0);

  // No window but the tutorial's comes, and its spins are just enough.
  ASSERT_TRUE(reachTheSlot());
  ASSERT_TRUE(plays({"solve 17"}));
  EXPECT_EQ(state("spins"), 1);
  EXPECT_EQ(state("tutorial"), 0b1'1111'1110);

  // The last spin was paid for: it pays, and so ends the opening.
  ASSERT_TRUE(plays({"tap Spin", "wait 0.5"}));
  start();
  ASSERT_TRUE(GetPast(does, "until Spin"));
  EXPECT_EQ(state("spun"), 18);
  EXPECT_EQ(state("built"), 1);

  ASSERT_TRUE(GetPast(does, "solve 8"));
  EXPECT_TRUE(state("tutorial") >> 16 & 1) << "no welcome bonus";
  const int64_t built = state("built"), coins = state("coins");
  start();
  ASSERT_TRUE(plays({"until Spin"}));
  EXPECT_EQ(state("built"), built);
  EXPECT_EQ(state("coins"), coins);

  ASSERT_TRUE(GetPast(does, "solve"));
  EXPECT_EQ(state("built"), 20);
  ASSERT_TRUE(plays({"until NextRestaurant", "wait 3", "tap NextRestaurant", "wait 8"}));
  EXPECT_EQ(state("level"), 2);
  EXPECT_EQ(Trim(game->Do("errors")), "ok");
}
