// The test bot and the sweepstakes client in the real program.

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
