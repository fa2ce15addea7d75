#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

TEST(PlayedChestsTest, TheFirstChestIsExplainedWonAndAfterAKillOpened) {
  const TestFolder data;
  const LocalServer server;
  const std::string options = "--game Groveline --server " + server.Url();
  const auto does = [](PlayedGame& game, std::initializer_list<std::string> commands) {
    for (const std::string& command : commands)
      ASSERT_TRUE(GetPast([&](const std::string& next) { return game.Does(next); }, command))
          << command;
  };
  {
    PlayedGame game(data.path(), options);
    does(game, {R"(player {"level": 6})", "until Play"});
    game.Do(R"(forest {"forest": 4})");
    does(game, {"idle", "tap Play", "tap LetsGo", "tap Tip/GotIt", "wait 1"});
    const Json chest = Json::Parse(Split(game.Do("chests"), "\n").front()).value();
    does(game, {"swipe " + chest["word"].Text(), "wait 0.2"});
    game.Do("kill");
  }
  PlayedGame game(data.path(), options);
  does(game, {"until Play", "idle", "tap Play", "wait 3", "solve", "until TapToOpen", "wait 1"});
  EXPECT_EQ(game.Text("TapToOpen"), "Tap to Open (3)");
  does(game,
       {"tap Place/Chest", "wait 2", "tap Place/Chest", "wait 2", "tap Place/Chest", "wait 2"});
  EXPECT_NE(game.Text("Bubble").find("You found an Axe!"), std::string::npos);

  const auto first = [&](const std::string& command) {
    return Json::Parse(Split(game.Do(command), "\n").front()).value();
  };
  // The axe leads to a rival, and what it wins is paid with the level.
  does(game, {"tap \"LET'S GO\"", "until Lesson/Target", "wait 2", "tap Lesson/Target",
              "until Leave", "wait 1", "tap Leave", "until Place/Continue", "wait 1.5"});
  EXPECT_EQ(game.Number("ChestAcorns"), first("forest")["level_acorns"].Int());
  for (int taps = 0; taps < 30 && game.Text("GVQLevelCompletePopup").empty(); ++taps) {
    game.Does("tap Continue") || game.Does("tap Place/Chest");
    game.Do("wait 2");
  }
  game.Do("idle");
  const Json mine = first("server GET /local/forests")["forests"][size_t{0}];
  EXPECT_EQ(mine["attacks_sent_count"].Int(), 1);
  EXPECT_GT(mine["acorns"].Int(), 70);
  EXPECT_EQ(mine["acorns"], first("forest")["acorns"]);
  EXPECT_EQ(game.Do("errors").find("error"), std::string::npos);
}

TEST(PlayedChestsTest, ANewcomerIsLedFromTheLastTreeOfTheFirstForestToHisFirstRaid) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(), "--game Groveline --server " + server.Url());
  bool dug = false;
  const auto tap = [&](const std::string& command) {
    const bool done = game.Does(command);
    dug |= done && command == "tap Spot2/Cross";
    return done;
  };
  const auto first = [&](const std::string& command) {
    return Json::Parse(Split(game.Do(command), "\n").front()).value_or(Json());
  };
  ASSERT_TRUE(game.Does(R"(player {"level": 6})") && game.Does("until Play"));
  game.Do(R"(forest {"trees": 9, "acorns": 50})");
  for (const char* const command :
       {"idle", "tap Dock/Forest", "tap Grow", "tap NextForest", "wait 8", "tap Chest", "tap Grow",
        "wait 3", "tap Safe/Play", "tap LetsGo", "tap Tip/GotIt"})
    ASSERT_TRUE(GetPast(tap, command)) << command;

  const auto mine = [&] { return Json(first("server GET /local/forests")["forests"][size_t{0}]); };
  const auto step = [&] {
    if (GetOn(tap)) return;
    const std::string chestWord = first("chests")["word"].Text();
    game.Does(chestWord.empty() ? "solve" : "swipe " + chestWord);
  };
  for (int steps = 0; steps < 400 && !(dug && game.Text("GVQLevelCompletePopup") != ""); ++steps) {
    step();
    game.Do("wait 1.5");
  }
  ASSERT_TRUE(dug);
  game.Do("idle");
  EXPECT_EQ(first("forest")["forest"].Int(), 2);
  EXPECT_GE(first("forest")["shields"].Int(), 1);
  EXPECT_EQ(mine()["acorns"], first("forest")["acorns"]);
  EXPECT_EQ(game.Do("errors").find("error"), std::string::npos);
}
