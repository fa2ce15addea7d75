// The world around the real program: its clock, its server, and what one data folder holds.

#include "app/player/Player.h"
#include "engine/data/Clock.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"

#include <filesystem>
#include <thread>

using testing::HasSubstr;
using testing::Not;

class WorldTest : public PlayedTest {
 protected:
  ~WorldTest() override { Http::Reset(); }

  void Start(const std::string& options = "") {
    PlayedTest::Start(options);
    Do({"until Play", "idle"});
  }

  static double HoursAfterStart(const Json& text) {
    DateTime time;
    EXPECT_TRUE(FromText(text.Text(), time)) << text.Write();
    return (time - DateTime(2031, 5, 6, 12)).totalHours();
  }
  void ExpectHours(double ofDevice, double ofServer) {
    constexpr double kMinutes = 0.1;
    const Json clock = Lines("clock").at(0);
    EXPECT_NEAR(HoursAfterStart(clock["device"]), ofDevice, kMinutes);
    EXPECT_NEAR(HoursAfterStart(clock["server"]), ofServer, kMinutes) << "as the game knows it";
    const Json told = JsonOf(server().Ask("GET", "/local/clock").body);
    EXPECT_NEAR(HoursAfterStart(told["now"]), ofServer, kMinutes);
  }
  static constexpr const char* kAtStart = "--clock 2031-05-06T12:00:00Z";
};

TEST_F(WorldTest, DeviceAndServerAgreeOnTomorrow) {
  Start(kAtStart);
  ExpectHours(0, 0);
  Do({"wait 4", "idle"});  // some features ask only once the lobby has settled
  const size_t asked = server().Requests().size();
  Do({"leave +1d"});
  ExpectHours(24, 24);
  const size_t withFarewell = asked + 1;
  for (int tries = 0; tries < 2000 && server().Requests().size() < withFarewell; ++tries)
    std::this_thread::sleep_for(std::chrono::milliseconds(1));  // it is on its way
  EXPECT_EQ(server().Requests().size(), withFarewell) << "the day is over before he is back";
  Do({"idle"});
  EXPECT_GT(server().Requests().size(), withFarewell);
  Start();
  ExpectHours(24, 24);

  // Also without the server, which then hears of it.
  StartOffline();
  Do({"clock +1d", "wait 900"});
  Start();
  ExpectHours(48.25, 48.25);
}

TEST_F(WorldTest, TheDeviceFollowsTheServerButCanBeSetApart) {
  Start(kAtStart);
  Do({"clock device -2h", "zone +9h"});
  server().Ask("POST", "/local/clock", R"({"pass": 36000})");
  Do({"leave", "idle"});
  ExpectHours(8, 10);
  Start();
  ExpectHours(8, 10);
  EXPECT_NEAR(HoursAfterStart(Lines("clock").at(0)["local"]), 17, 0.1);

  Do({"offline on", "clock 2031-05-05T12:00:00Z"});
  ExpectHours(-26, -24);
}

TEST_F(WorldTest, TwoGamesOnOneServerAreTwoPlayers) {
  const std::string online = "--server " + server().Url();
  Start();
  PlayedGame other(data.path(), "--game Pocketril " + online);
  ASSERT_TRUE(other.Does("idle"));
  const Json before = game->Ask("player"), otherBefore = other.Ask("player");
  EXPECT_NE(before["id"], otherBefore["id"]);

  for (const int level : {200, 20}) {
    Do({Concat("player {\"level\":", level, "}")});
    EXPECT_EQ(game->Ask("player"), Json(before).Set("level", level));
    ASSERT_TRUE(other.Does("leave") && other.Does("idle"));
    EXPECT_EQ(other.Ask("player"), otherBefore);
  }
  Start();
  EXPECT_EQ(game->Ask("player")["level"].Int(), 20);

  const TestFolder elsewhere;
  PlayedGame twin(elsewhere.path(), online);
  ASSERT_TRUE(twin.Does("idle"));
  EXPECT_EQ(twin.Ask("player")["level"].Int(), 1) << "another installation with the same seed";
}

TEST_F(WorldTest, ValuesForAPlayerOutlastALostAnswer) {
  Start();
  Do({R"(player {"level": 30})", R"(server POST /local/next {"path": "/api/users", "merge": {}})",
      R"(server POST /local/next {"path": "/api/users", "merge": {"srv_time": "soon"}})"});
  EXPECT_FALSE(Does(R"(player {"level": 20})"));
  EXPECT_EQ(game->Ask("player")["level"].Int(), 30);
  Start();
  EXPECT_EQ(game->Ask("player")["level"].Int(), 20);
}

TEST_F(WorldTest, APlayerComesBackAfterADamagedSave) {
  Start();
  Do({R"(player {"level": 30, "credits": 77})"});
  const Json before = game->Ask("player");
  game.reset();
  data.Write("Lexomire/settings.db", std::string(9000, 'x'));
  Files::Remove(data / "Lexomire/settings.db-wal");
  Start();
  EXPECT_EQ(game->Ask("player"), before);
  EXPECT_THAT(game->Do("errors"), HasSubstr("cannot be read; kept as"));
}

TEST_F(WorldTest, AScriptTurnsKnobsAndSeesWhatFollows) {
  WithoutDailyWindows(server());
  Start();
  Do({R"(player {"level": 12})", "knob word_gameplay.hint_cost 45"});
  EXPECT_EQ(Lines("server GET /local/knobs").at(0)["word_gameplay"]["hint_cost"].Int(), 45);
  EXPECT_EQ(Lines("tracked Start Session").at(0)["event"].Text(), "Start Session");
  EXPECT_THAT(game->Do("tracked"), Not(HasSubstr("Start Session")));
  Do({"wait 1", "tap Play", "until HintButton", "wait 2"});
  EXPECT_EQ(game->Number("HintButton/Price"), 45);
  EXPECT_THAT(game->Do("tree"), HasSubstr("\"sprite\":\"ui/"));
  EXPECT_EQ(game->Do("errors"), "ok\n");

  Do({R"(server POST /local/next {"path": "/api/users", "status": 500})"});
  EXPECT_THAT(game->Do(R"(player {"level": 13})"), HasSubstr("error the game got no good answer"));
  EXPECT_THAT(game->Do("errors"), HasSubstr("500"));
  for (const char* wrong :
       {"knob hint_cost 5", "knob a.b", "knob a. 5", "player 5", R"(player {"level": 0})",
        "server GET", "server GET /nowhere", "server PUT /ping {", "leave -1d", "zone 9"})
    EXPECT_FALSE(Does(wrong)) << wrong;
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
  EXPECT_NEAR((Clock::utcNow() - before).totalHours(), 24, 0.1);
  EXPECT_NEAR((Clock::deviceNow() - before).totalHours(), 19, 0.1);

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
  EXPECT_NEAR((Clock::utcNow() - Clock::deviceNow()).totalHours(), 0, 0.1);
}

// As on a busy machine, where a few frames take seconds.
TEST_F(WorldInProcessTest, AGameThatHasFallenBehindIsInStepAgainAndStaysSo) {
  StartServer();
  Start();
  Do("idle");
  const DateTime before = Clock::utcNow();
  Clock::Shift(TimeSpan::FromSeconds(-20));
  for (const char* command : {"leave", "idle", "wait 30", "leave", "idle"}) {
    Do(command);
    EXPECT_NEAR((Clock::utcNow() - Clock::deviceNow()).totalSeconds(), 0, 1) << command;
  }
  EXPECT_GT((Clock::utcNow() - before).totalSeconds(), 28);
}
