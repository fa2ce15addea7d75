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
  game->Do("wait 1");
  const int64_t before = coins();
  const std::string prize = game->Text("Prize/Amount");
  ASSERT_TRUE(game->Does("tap " + collect));
  ASSERT_TRUE(run("tap Meter/Touch"));
  EXPECT_EQ(ToText(coins() - before), prize);
  EXPECT_EQ(game->Text("Meter/Count"), "4/48");
  EXPECT_EQ(Trim(game->Do("errors")), "ok");
}
