// The world around the real program: its clock, its server, and what one data folder holds.

#include "app/player/Player.h"
#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"
#include "tests/support/PlayedGame.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <optional>
#include <thread>

using testing::HasSubstr;
using testing::Not;

class WorldTest : public testing::Test {
 protected:
  ~WorldTest() override { Http::Reset(); }

  void Start(const std::string& options = "") {
    game_.emplace(data_.path(), Concat("--server ", server_.Url(), " ", options));
    Do("until Play");
    Do("idle");
  }
  // The first line of the answer.
  static Json Do(PlayedGame& game, const std::string& command) {
    const std::vector<std::string> lines = Split(game.Do(command), "\n", EmptyParts::Drop);
    EXPECT_TRUE(!lines.empty() && lines.back().starts_with("ok")) << command << Join(lines, " ");
    return lines.empty() ? Json() : Json::Parse(lines.front()).value_or(Json());
  }
  Json Do(const std::string& command) { return Do(*game_, command); }

  static double HoursAfterStart(const Json& text) {
    DateTime time;
    EXPECT_TRUE(FromText(text.Text(), time)) << text.Write();
    return (time - DateTime(2031, 5, 6, 12)).totalHours();
  }
  void ExpectHours(double ofDevice, double ofServer) {
    constexpr double kMinutes = 0.1;
    const Json clock = Do("clock");
    EXPECT_NEAR(HoursAfterStart(clock["device"]), ofDevice, kMinutes);
    EXPECT_NEAR(HoursAfterStart(clock["server"]), ofServer, kMinutes) << "as the game knows it";
    const Json told = Json::Parse(server_.Ask("GET", "/local/clock").body).value();
    EXPECT_NEAR(HoursAfterStart(told["now"]), ofServer, kMinutes);
  }
  static constexpr const char* kAtStart = "--clock 2031-05-06T12:00:00Z";

  const TestFolder data_;
  const LocalServer server_;
  std::optional<PlayedGame> game_;
};

TEST_F(WorldTest, DeviceAndServerAgreeOnTomorrow) {
  Start(kAtStart);
  ExpectHours(0, 0);
  Do("wait 4");  // some features ask only once the lobby has settled
  Do("idle");
  const size_t asked = server_.Requests().size();
  Do("leave +1d");
  ExpectHours(24, 24);
  EXPECT_EQ(server_.Requests().size(), asked) << "the day is over before the player is back";
  Do("idle");
  EXPECT_GT(server_.Requests().size(), asked);
  Do("kill");
  Start();
  ExpectHours(24, 24);

  // Also without the server, which then hears of it.
  game_.emplace(data_.path());
  Do("clock +1d");
  Do("wait 900");
  Do("kill");
  Start();
  ExpectHours(48.25, 48.25);
}

TEST_F(WorldTest, TheDeviceFollowsTheServerButCanBeSetApart) {
  Start(kAtStart);
  Do("clock device -2h");
  Do("zone +9h");
  server_.Ask("POST", "/local/clock", R"({"pass": 36000})");
  Do("leave");
  Do("idle");
  ExpectHours(8, 10);
  Start();
  ExpectHours(8, 10);
  EXPECT_NEAR(HoursAfterStart(Do("clock")["local"]), 17, 0.1);

  Do("offline on");
  Do("clock 2031-05-05T12:00:00Z");
  ExpectHours(-26, -24);
}

TEST_F(WorldTest, TwoGamesOnOneServerAreTwoPlayers) {
  Start("--seed 1");
  PlayedGame other(data_.path(), "--seed 1 --game Pocketril --server " + server_.Url());
  Do(other, "idle");
  const Json before = Do("player"), otherBefore = Do(other, "player");
  EXPECT_NE(before["id"], otherBefore["id"]);

  for (const int level : {200, 20}) {
    Do(Concat("player {\"level\":", level, "}"));
    EXPECT_EQ(Do("player"), Json(before).Set("level", level));
    Do(other, "leave");
    Do(other, "idle");
    EXPECT_EQ(Do(other, "player"), otherBefore);
  }
  Do("kill");
  Start();
  EXPECT_EQ(Do("player")["level"].Int(), 20);

  const TestFolder elsewhere;
  PlayedGame twin(elsewhere.path(), "--seed 1 --server " + server_.Url());
  Do(twin, "idle");
  EXPECT_EQ(Do(twin, "player")["level"].Int(), 1) << "another installation with the same seed";
}

TEST_F(WorldTest, ValuesForAPlayerOutlastALostAnswer) {
  Start();
  Do(R"(player {"level": 30})");
  Do(R"(server POST /local/next {"path": "/api/users", "merge": {}})");
  Do(R"(server POST /local/next {"path": "/api/users", "merge": {"srv_time": "soon"}})");
  EXPECT_FALSE(game_->Does(R"(player {"level": 20})"));
  EXPECT_EQ(Do("player")["level"].Int(), 30);
  Do("kill");
  Start();
  EXPECT_EQ(Do("player")["level"].Int(), 20);
}

TEST_F(WorldTest, APlayerComesBackAfterADamagedSave) {
  Start();
  Do(R"(player {"level": 30, "credits": 77})");
  const Json before = Do("player");
  Do("kill");
  data_.Write("Lexomire/settings.db", std::string(9000, 'x'));
  Files::Remove(data_ / "Lexomire/settings.db-wal");
  Start();
  EXPECT_EQ(Do("player"), before);
}

TEST_F(WorldTest, TheSaveThatAllGamesOnceSharedGoesToTheBuiltInOne) {
  Start();
  Do(R"(player {"level": 30})");
  Do("leave");
  game_.reset();
  for (const std::string file : {"settings.db", "settings.db-wal"})
    std::filesystem::rename(data_ / ("Lexomire/" + file), data_ / file);
  game_.emplace(data_.path(), "--game Pocketril");
  EXPECT_EQ(Do("player")["level"].Int(), 1);
  game_.emplace(data_.path());
  EXPECT_EQ(Do("player")["level"].Int(), 30);
}

TEST_F(WorldTest, AScriptTurnsKnobsAndSeesWhatFollows) {
  WithoutDailyWindows(server_);
  Start();
  Do(R"(player {"level": 12})");
  Do("knob word_gameplay.hint_cost 45");
  EXPECT_EQ(Do("server GET /local/knobs")["word_gameplay"]["hint_cost"].Int(), 45);
  EXPECT_EQ(Do("tracked Start Session")["event"].Text(), "Start Session");
  EXPECT_THAT(game_->Do("tracked"), Not(HasSubstr("Start Session")));
  for (const char* command : {"wait 1", "tap Play", "until HintButton", "wait 2"}) Do(command);
  EXPECT_EQ(game_->Number("HintButton/Price"), 45);
  EXPECT_THAT(game_->Do("tree"), HasSubstr("\"sprite\":\"ui/"));
  EXPECT_EQ(game_->Do("errors"), "ok\n");

  Do(R"(server POST /local/next {"path": "/api/users", "status": 500})");
  EXPECT_THAT(game_->Do(R"(player {"level": 13})"), HasSubstr("error the game got no good answer"));
  EXPECT_THAT(game_->Do("errors"), HasSubstr("500"));
  for (const char* wrong :
       {"knob hint_cost 5", "knob a.b", "knob a. 5", "player 5", R"(player {"level": 0})",
        "server GET", "server GET /nowhere", "server PUT /ping {", "leave -1d", "zone 9"})
    EXPECT_FALSE(game_->Does(wrong)) << wrong;
}

// The same commands serve a game in the test's own process.
using WorldInProcessTest = GameTest;

TEST_F(WorldInProcessTest, ChangesThePlayerAndTheDayAcrossARestart) {
  StartServer();
  Start();
  Do(R"(player {"level": 9, "gems": 3})");
  EXPECT_EQ(App::Player()->level(), 9);
  EXPECT_EQ(Lines("player").at(0)["gems"].Int(), 3);

  const DateTime before = Clock::utcNow();
  Do("clock device -5h");
  Do("leave +1d");
  Restart();
  Do("idle");
  ASSERT_TRUE(Clock::hasServerTime());
  EXPECT_NEAR((Clock::serverNow() - before).totalHours(), 24, 0.1);
  EXPECT_NEAR((Clock::utcNow() - before).totalHours(), 19, 0.1);

  Do("offline on");
  EXPECT_FALSE(Does(R"(player {"level": 10})"));
}

TEST_F(WorldInProcessTest, AnAnswerFromYesterdayDoesNotBringItBack) {
  StartServer();
  Start();
  Do("idle");
  Do("leave");
  Do("leave");  // back for a moment, which starts a synchronisation
  while (Http::underWay()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  Do("clock +1d");
  Do("offline on");  // no newer answer comes
  Do("idle");
  EXPECT_NEAR((Clock::serverNow() - Clock::utcNow()).totalHours(), 0, 0.1);
}
