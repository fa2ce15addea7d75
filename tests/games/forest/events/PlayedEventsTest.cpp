#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(PlayedForestEventsTest, ForestMasterComesByTheCalendarAndPaysAfterAKill) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Groveline --server " + server.Url();
  const auto does = [](PlayedGame& game, std::initializer_list<std::string> commands) {
    for (const std::string& command : commands)
      ASSERT_TRUE(GetPast([&](const std::string& next) { return game.Does(next); }, command))
          << command;
  };
  const auto shows = [](PlayedGame& game, const std::string& path) {
    return game.Do("tree").find(path) != std::string::npos;
  };
  const auto tapOnUntil = [&](PlayedGame& game, const std::string& path) {
    for (int seconds = 0; seconds < 40 && !shows(game, path); ++seconds) {
      GetOn([&](const std::string& tap) { return game.Does(tap); });
      game.Do("wait 1");
    }
    return shows(game, path);
  };
  {
    PlayedGame game(data.path(), options);
    does(game, {R"(player {"level": 6})", "until Play"});
    game.Do(R"(forest {"forest": 6, "trees": 19, "acorns": 90000})");
    does(game, {"event calendar", "tap Dock/Forest", "wait 2"});
    for (int weeks = 0; weeks < 2 && !shows(game, "ForestMasterButton"); ++weeks)
      does(game, {"clock +7d", "event calendar", "wait 2"});
    does(game, {"tap Buttons/ForestMasterButton", "until Card/Body/Bar"});
    EXPECT_EQ(game.Text("Card/Body/Bar"), "95%");
    does(game,
         {"tap Card/Body/Grow", "wait 1", "tap Grow", "wait 3", "tap NextForest", "tap Chest"});
    ASSERT_TRUE(tapOnUntil(game, "ForestMasterRewardPopup"));
    game.Do("kill");
  }
  PlayedGame game(data.path(), options);
  does(game, {"until Play", "idle", "tap Dock/Forest"});
  ASSERT_TRUE(tapOnUntil(game, "ForestMasterRewardPopup"));
  game.Do("wait 1");
  const int before = game.Number("Safe/Acorns"), prize = game.Number("AcornPrize");
  does(game, {"tap Card/Body/Collect", "wait 5"});
  EXPECT_GT(prize, 0);
  EXPECT_EQ(game.Number("Safe/Acorns"), before + prize);
}
