// The test bot and the sweepstakes client in the real program.

#include "engine/data/Files.h"
#include "engine/draw/Picture.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

namespace {

using TestBotTest = testing::TestWithParam<std::string>;

TEST_P(TestBotTest, WinsALevelAndReportsIt) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(),
                  "--test-device --bot 10 --seed 1 --clock 2027-03-02T09:00:00Z --game " +
                      GetParam() + " --server " + server.Url());
  const auto reportedLevel = [&] {
    const std::string path = "/games/" + GetParam() + "/local/bot/events";
    const Json records = Json::Parse(server.Ask("GET", path).body).value_or(Json());
    return records.empty() ? 0 : records[records.size() - 1]["globals"]["Level"].Int();
  };
  for (int seconds = 0; seconds < 600 && reportedLevel() < 2; seconds += 10)
    ASSERT_TRUE(game.Does("wait 10") && game.Does("idle"));
  EXPECT_GE(reportedLevel(), 2);
  EXPECT_EQ(Trim(game.Do("errors")), "ok");
}

INSTANTIATE_TEST_SUITE_P(EachSolver, TestBotTest,
                         testing::Values("Lexomire", "Pocketril", "Quizline", "Tilewhirl"),
                         [](const auto& info) { return info.param; });

// Nobody looks at such a run, so hardly a frame of it is drawn.
TEST(PlayedBotTest, TheLastPictureShowsTheScreenAsItIsAtTheStop) {
  const TestFolder data;
  const LocalServer server;
  PlayedGame game(data.path(), "--test-device --bot 1 --game Lexomire --server " + server.Url());
  ASSERT_TRUE(game.Does("until Play") && game.Does("key F1"));  // the panel's ground covers all
  ASSERT_TRUE(game.Does("wait 62") && game.Does("idle"));
  const std::string file = Concat(data.path(), "/now.png");
  ASSERT_TRUE(game.Does("shot " + file));
  const auto sent = Picture::Decode(server.Ask("GET", "/games/Lexomire/local/bot/picture").body);
  const auto now = Picture::Decode(Files::Read(file).value_or(""));
  ASSERT_TRUE(sent && now);
  EXPECT_EQ(sent->At(5, 900), now->At(5, 900));
}

TEST(PlayedSweepstakesTest, EntriesOutliveAKillAndAPlayerHasNoWayIn) {
  const TestFolder data;
  const LocalServer server;
  const std::string online = "--server " + server.Url();
  for (const bool first : {true, false}) {
    PlayedGame game(data.path(), online + " --test-device");
    ASSERT_TRUE(game.Do("sweepstakes initialize").starts_with("{"));
    EXPECT_EQ(game.Do("sweepstakes coupon WELCOME").starts_with("{"), first);
    EXPECT_TRUE(Contains(game.Do("sweepstakes ping"), "\"entries\":5"));
  }
  EXPECT_TRUE(PlayedGame(data.path(), online).Do("sweepstakes initialize").starts_with("error"));
}

}  // namespace
