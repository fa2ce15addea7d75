// The test bot and the sweepstakes client in the real program.

#include "engine/data/Files.h"
#include "engine/draw/Picture.h"
#include "tests/support/PlayedTest.h"

namespace {

// Lets the test bot play in the real program and compares what it sent to the local server with
// what is on the screen; then tries the sweepstakes client across two starts. The bot's tests read
// the server's records of the game named in their path, so the server, and not the program, says
// how far the bot came.
class TestBotTest : public PlayedTest, public testing::WithParamInterface<std::string> {};

TEST_P(TestBotTest, WinsALevelAndReportsIt) {
  Start("--test-device --bot 10 --clock 2027-03-02T09:00:00Z --game " + GetParam());
  // Takes the level from the last record. While there are no records, or the answer cannot be
  // read, it is 0, so the loop below simply goes on.
  const auto reportedLevel = [&] {
    const std::string path = "/games/" + GetParam() + "/local/bot/events";
    const Json records = Json::Parse(server().Ask("GET", path).body).value_or(Json());
    return records.empty() ? 0 : records[records.size() - 1]["globals"]["Level"].Int();
  };
  // At most 60 rounds of ten seconds, and fewer once level 2 is reported.
  for (int seconds = 0; seconds < 600 && reportedLevel() < 2; seconds += 10)
    Do({"wait 10", "idle"});
  EXPECT_GE(reportedLevel(), 2);
}

INSTANTIATE_TEST_SUITE_P(EachSolver, TestBotTest,
                         testing::Values("Lexomire", "Pocketril", "Quizline", "Tilewhirl"),
                         [](const auto& info) { return info.param; });

using PlayedBotTest = PlayedTest;

// Nobody looks at such a run, so hardly a frame of it is drawn.
TEST_F(PlayedBotTest, TheLastPictureShowsTheScreenAsItIsAtTheStop) {
  const std::string file = data / "now.png";
  picturesMatter = true;
  Start("--test-device --bot 1");
  Do({"until Play", "key F1"});  // the panel's ground covers all
  Do({"wait 62", "idle", "shot " + file});
  const auto sent = Picture::Decode(server().Ask("GET", "/games/Lexomire/local/bot/picture").body);
  const auto now = Picture::Decode(Files::Read(file).value_or(""));
  ASSERT_TRUE(sent && now);
  EXPECT_EQ(sent->At(5, 900), now->At(5, 900));
}

using PlayedSweepstakesTest = PlayedTest;

TEST_F(PlayedSweepstakesTest, EntriesOutliveAKillAndAPlayerHasNoWayIn) {
  // Both rounds use the same player's data: the coupon is taken in the first and refused in the
  // second, while the five entries are there each time.
  for (const bool first : {true, false}) {
    Start("--test-device");
    Do({"sweepstakes initialize"});
    EXPECT_EQ(Does("sweepstakes coupon WELCOME"), first);
    EXPECT_EQ(Lines("sweepstakes ping").at(0)["entries"].Int(), 5);
  }
  // Without --test-device the very first command is refused.
  Start();
  EXPECT_FALSE(Does("sweepstakes initialize"));
}

}  // namespace
