// An event in the real program: from the calendar to a reward, with a kill before it is collected.

#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

TEST(PlayedRestaurantEventsTest, PeppersWinCoinsOnce) {
  const TestFolder data;
  const LocalServer server;
  std::optional<PlayedGame> game;
  const auto start = [&] {
    game.emplace(data.path(), "--game Larderlux --server " + server.Url());
    game->Do("events");  // waits for the feed
    game->Do("wait 2");
  };
  const auto run = [&](const std::string& command) {
    return GetPast([&](const std::string& c) { return game->Does(c); }, command);
  };
  const auto coins = [&] {
    return Json::Parse(Split(game->Do("restaurant"), "\n").front()).value()["coins"].Long();
  };
  const auto spicyRuns = [&] {
    game->Do("event calendar");
    return Contains(game->Do("events"), R"("HotNSpicy","running":true,"joined":true)");
  };

  start();
  game->Do(R"(restaurant {"taught": true, "level": 8, "spins": 100})");
  for (int day = 0; day < 8 && !spicyRuns(); ++day) game->Do("clock +1d");
  game->Do("kill");

  start();
  ASSERT_TRUE(run("tap Column/HotNSpicy/Face"));
  ASSERT_TRUE(run("tap Go"));
  game->Do(R"(restaurant {"bet": 3, "next": "EventSymbol"})");
  ASSERT_TRUE(run("tap Spin"));
  ASSERT_TRUE(game->Does("until PointGain/Rays"));
  EXPECT_EQ(Trim(game->Do("errors")), "ok");
  game->Do("kill");

  start();
  const std::string collect = "LDQEventPointCollectionRewardPopup/Collect";
  for (int seconds = 0; seconds < 40 && game->Text(collect).empty(); ++seconds) {
    if (game->Text("LDQEventPointCollectionRewardPopup").empty())
      GetOn([&](const std::string& tap) { return game->Does(tap); });
    game->Do("wait 1");
  }
  game->Do("wait 3");  // its button grows last
  const int64_t before = coins();
  const std::string prize = game->Text("Prize/Amount");
  ASSERT_TRUE(game->Does("tap " + collect));
  ASSERT_TRUE(run("tap Meter/Touch"));
  EXPECT_EQ(ToText(coins() - before), prize);
  EXPECT_EQ(game->Text("Meter/Count"), "4/48");
  EXPECT_EQ(Trim(game->Do("errors")), "ok");
}

TEST(PlayedRestaurantEventsTest, ARaidAndANewRestaurantPayTheirEvents) {
  const TestFolder data;
  const LocalServer server;
  WithoutDailyWindows(server);
  std::optional<PlayedGame> game;
  const auto start = [&] {
    game.emplace(data.path(), "--game Larderlux --server " + server.Url());
    game->Do("events");  // waits for the feed
    game->Do("wait 2");
  };
  const auto run = [&](const std::string& command) {
    return GetPast([&](const std::string& c) { return game->Does(c); }, command);
  };
  const auto state = [&](std::string_view what) {
    return Json::Parse(Split(game->Do("restaurant"), "\n").front()).value()[what].Long();
  };
  const auto awaits = [&](const std::string& name) {
    return run("until " + name) && game->Does("wait 3");
  };
  const auto opensOnItsDay = [&](const std::string& type) {
    for (int day = 0; day < 9; ++day) {
      game->Do("event calendar");
      if (Contains(game->Do("events"), type + R"(","running":true,"joined":true)")) break;
      game->Do("clock +1d");
    }
    game->Do("wait 2");
    return run("tap Column/" + type + "/Face");
  };
  start();
  game->Do(R"(restaurant {"taught": true, "level": 8, "spins": 100})");
  game->Do("wait 1");
  start();

  ASSERT_TRUE(opensOnItsDay("RaidMadness"));
  ASSERT_TRUE(run("tap Go"));
  game->Do(R"(restaurant {"bet": 3, "next": "Raid"})");
  for (const std::string next : {"Spin", "Dish0", "Dish1", "Dish2"})
    ASSERT_TRUE(run("tap " + next)) << next;
  ASSERT_TRUE(awaits("Conclusion/Continue") && game->Does("tap Conclusion/Continue"));
  ASSERT_TRUE(awaits("LDQEventPointCollectionRewardPopup/Collect"));
  const int64_t coins = state("coins");
  const std::string prize = game->Text("Prize/Amount");
  ASSERT_TRUE(game->Does("tap LDQEventPointCollectionRewardPopup/Collect"));
  EXPECT_EQ(ToText(state("coins") - coins), prize);
  ASSERT_TRUE(game->Does("gone LDQEventPointCollectionRewardPopup"));

  // The master's prize comes between the list and the chest, which leads back to the slot.
  ASSERT_TRUE(opensOnItsDay("RestaurantMaster"));
  ASSERT_TRUE(run("tap GotIt"));
  ASSERT_TRUE(run("tap Top/Menu"));
  game->Do(R"(restaurant {"built": 25, "spins": 100})");
  ASSERT_TRUE(run("tap \"RESTAURANT\""));
  ASSERT_TRUE(awaits("Won/Collect") && game->Does("tap Won/Collect"));
  EXPECT_EQ(state("spins"), 135);
  ASSERT_TRUE(run("until LDQForestChestButtonPopup"));
  ASSERT_TRUE(game->Does("gone LDQForestChestButtonPopup"));
  EXPECT_EQ(state("level"), 9);
  EXPECT_EQ(state("spins"), 160);
  EXPECT_EQ(Trim(game->Do("errors")), "ok");
}
