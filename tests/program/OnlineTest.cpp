// The real game and a real game server: what each knows of the other, what a bad server can do to a
// player, and what is left when the game is killed.

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/SettingsStore.h"
#include "engine/data/Text.h"
#include "server/Database.h"
#include "tests/support/GetOn.h"
#include "tests/support/LocalServer.h"
#include "tests/support/PlayedGame.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <optional>
#include <thread>

using testing::AnyOf;
using testing::HasSubstr;

// Plays a game process against a local server and compares three views of one player: the requests
// the server has received, what the game shows, and what lies in its data folder. Commands go to
// the game through Does, which also moves its time on, while the server is asked and prepared over
// HTTP. Start may be called again in a test: it replaces the process but keeps the folder and the
// server, so the same player comes back. Knobs and answers for a start have to be in place before
// it, and Synchronise comes between a change on the server and a look at its effect.
class OnlineTest : public testing::Test {
 protected:
  using Seconds = std::chrono::duration<double>;

  // The hint test counts with this 120.
  OnlineTest() { SetKnobs(R"({"word_gameplay": {"hint_cost": 120, "lgv": 2}})"); }

  // ---- the server ----
  void SetKnobs(std::string_view text) { server_.Write("knobs.json", text); }
  // An answer that cannot be parsed becomes an empty Json instead of ending the test here.
  Json Ask(const std::string& method, const std::string& path, const std::string& body = {}) {
    return Json::Parse(server_.Ask(method, path, body).body).value_or(Json());
  }
  // How often the player was sent, with the method POST or PUT.
  int Sent(std::string_view method) {
    // The count goes on across restarts of the game, so tests compare it with an earlier value or
    // expect a single POST for one player.
    int count = 0;
    for (const Json& request : Ask("GET", "/local/requests"))
      count += request["method"].Text() == method && Contains(request["path"].Text(), "/api/users");
    return count;
  }
  // The trick must be valid JSON, since value() does not forgive a failed parse. The path is added
  // to keep it to requests about users.
  void Next(const std::string& trick) {
    Ask("POST", "/local/next", Json::Parse(trick).value().Set("path", "/api/users").Write());
  }

  // ---- the game ----
  void Start() {
    WithoutDailyWindows(server_);
    // The old game is destroyed before the new one is made, and both use the same data folder.
    game_.emplace(Data(), "--server " + server_.Url());
    ASSERT_TRUE(Does("until Play"));
  }
  void Enter() {
    ASSERT_TRUE(Does("wait 1") && Does("tap Play") && Does("until LevelName") && Does("wait 2"));
  }
  std::string Data() const { return folder_ / "game"; }
  bool Does(const std::string& command) { return game_->Does(command); }
  // The commas between thousands go first, so that "4,880" is read as 4880. The start value of -1
  // can't be mistaken for a price or a purse.
  int Number(std::string_view name) {
    int number = -1;
    FromText(Replace(game_->Text(name), ",", ""), number);
    return number;
  }
  // A fast game is far ahead of any server.
  template <class Condition>
  bool Await(Condition condition) {
    // The limit is 60 seconds of real time, whatever the game's clock says. Each turn moves the
    // game on by 0.1 and then sleeps 5 ms, in which the server can answer. The condition is tried
    // first and may itself give commands.
    const auto start = std::chrono::steady_clock::now();
    while (!condition()) {
      if (std::chrono::steady_clock::now() - start > Seconds(60)) return false;
      Does("wait 0.1");
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    return true;
  }
  // Whoever comes back to the game asks the server, but not while an answer is still to come: the
  // second request means that the first one has had its answer.
  void Synchronise(int requests = 2) {
    // With 3 PUTs so far and the default of 2, this waits for the fifth. Every try leaves the game
    // once more, until enough requests have arrived.
    const int enough = Sent("PUT") + requests;
    ASSERT_TRUE(Await([&] { return Does("leave") && Does("wait 0.1") && Sent("PUT") >= enough; }));
  }
  // What is on disk when the game is killed now.
  SettingsStore KillAndRead() {
    // The process must be gone before its settings are opened, or it could still write to them.
    // Another Start is needed before the next command.
    game_->Kill();
    return SettingsStore(Data() + "/Lexomire/settings.db");
  }
  std::string Tracked() { return Files::Read(Data() + "/Lexomire/tracking.jsonl").value_or(""); }

  // Members are destroyed from the last to the first: the game ends before its server, and both
  // before the folder they may use.
  const TestFolder folder_;
  const LocalServer server_{LocalServer::kBlank};
  std::optional<PlayedGame> game_;
};

TEST_F(OnlineTest, TheServerKeepsANewPlayerAndFollowsTheGame) {
  Start();
  ASSERT_TRUE(Await([&] { return Sent("POST") == 1; }));
  ASSERT_TRUE(Does("wait 1") && Does("idle"));
  // Taken once the lobby is idle, so that the one further PUT can only come from the change of
  // scene.
  const int inTheLobby = Sent("PUT");
  Enter();
  EXPECT_TRUE(Await([&] { return Sent("PUT") == inTheLobby + 1; })) << "another scene";
  ASSERT_TRUE(Does("solve") && Does("wait 4"));
  Synchronise();
  EXPECT_EQ(Sent("POST"), 1);

  // Reads the server's own database, not its answers. The record is JSON in which level and
  // credits are texts.
  const auto rows = Database(server_.folder() / "data/server.db").Run("SELECT record FROM users");
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_THAT(rows[0][0], HasSubstr(R"("level":"2")"));
  EXPECT_THAT(rows[0][0], HasSubstr(R"("credits":"500")"));

  const std::string tracked = Tracked();
  EXPECT_THAT(tracked, HasSubstr(R"("event":"Start Session","properties":{"local_time")"));
  EXPECT_THAT(tracked, HasSubstr(R"("Access Point":"game_lobby_play_button")"));
  EXPECT_THAT(tracked, HasSubstr(R"("event":"End Session","properties":{"Minimize App":true)"));
}

TEST_F(OnlineTest, TakesWhatAGoodServerSaysAndNothingElse) {
  // Of these only the hint's price is seen to arrive. The credits end as 1234.5 below, not as 7.
  SetKnobs(R"({"word_gameplay": {"hint_cost": 45, "lgv": 2},
               "player_credits": 7, "player_client_created": 0, "Language": "xx"})");
  Start();
  ASSERT_TRUE(Await([&] { return Sent("POST") == 1; }));
  // Synchronise has to follow, for the game learns of this only from an answer to its own request.
  Ask("POST", "/local/users", R"({"level": 12, "credits": 1234.5, "override_user_data": true})");
  Synchronise();
  Enter();
  EXPECT_EQ(game_->Text("LevelName/Level"), "Level 12");
  EXPECT_EQ(Number("HintButton/Price"), 45);

  // Good in part is not good enough.
  SetKnobs(R"({"word_gameplay": {"hint_cost": 77, "lgv": 2}})");
  // The level alone would be acceptable, but "noon" is no time, so the whole answer is refused:
  // level 12 and price 45 stay, not 99 and 77. The trick is repeated often enough to outlast both
  // restarts.
  Next(R"({"merge": {"user": {"level": 99}, "srv_time": "noon"}, "times": 1000})");
  // Nor does another language, which writes numbers in another way, change anything.
  for (const char* language : {"en_US.UTF-8", "es_AR.UTF-8"}) {
    // Set before Start, because a process gets its environment when it begins. Argentine Spanish
    // writes 1234,5 where the file must keep 1234.5.
    setenv("LANG", language, 1);
    Start();
    Synchronise();
    const SettingsStore left = KillAndRead();
    EXPECT_EQ(left.GetInt("player_level"), 12);
    EXPECT_EQ(left.GetText("player_credits"), "1234.5");
    EXPECT_THAT(left.GetText("knob:word_gameplay"), HasSubstr("45"));
  }
  unsetenv("LANG");
  EXPECT_EQ(Sent("POST"), 1) << "the same player";
}

TEST_F(OnlineTest, IsSilentUntilTheNextStartWhenTheServerWantsIt) {
  Start();
  ASSERT_TRUE(Await([&] { return Sent("POST") == 1; }));
  Next(R"({"merge": {"no_server_data": true}, "times": 9})");
  for (int visit = 0; visit < 2; ++visit)  // who leaves tells the server, but hears no answer
    ASSERT_TRUE(Does("leave") && Does("wait 1") && Does("idle"));
  const int sent = Sent("PUT");
  const std::string tracked = Tracked();
  Enter();
  Does("leave");
  Does("wait 5");
  EXPECT_EQ(Sent("PUT"), sent);
  EXPECT_EQ(Tracked(), tracked);

  // The silence belongs to the process: a new one on the same data asks and tracks again.
  game_.reset();
  Start();
  EXPECT_TRUE(Await([&] { return Sent("PUT") > sent; }));
  EXPECT_TRUE(Await([&] { return Tracked() != tracked; }));
}

TEST_F(OnlineTest, NeverWaitsForAServer) {
  Ask("POST", "/local/next", R"({"wait": 1000, "times": 1000})");
  // A server that answers late, a port where nobody listens and a name that can't be resolved.
  for (const std::string& address : {server_.Url(), std::string("http://127.0.0.1:1"),
                                     std::string("http://no-such-host.invalid")}) {
    SCOPED_TRACE(address);
    std::filesystem::remove_all(Data());
    game_.emplace(Data(), "--server " + address);
    ASSERT_TRUE(Does("until Play"));
    Seconds longest{};
    // Measures each short step in real time and keeps the longest, since one blocked frame would
    // vanish in an average.
    const auto frames = [&](int count) {
      for (int i = 0; i < count; ++i) {
        const auto start = std::chrono::steady_clock::now();
        Does("wait 0.01");
        longest = std::max<Seconds>(longest, std::chrono::steady_clock::now() - start);
      }
    };
    frames(60);
    Enter();
    Does("leave");
    frames(60);
    EXPECT_LT(longest.count(), 15) << "a frame that waited, not one that had much to do";
    ASSERT_TRUE(Does("solve"));
    EXPECT_TRUE(Does("until Continue"));
  }
}

TEST_F(OnlineTest, AHintIsPaidExactlyWhenItIsGiven) {
  Start();
  ASSERT_TRUE(Await([&] { return Sent("POST") == 1; }));
  Ask("POST", "/local/users", R"({"level": 12, "credits": 5000, "override_user_data": true})");
  Synchronise();
  Enter();
  int coins = 5000, hints = 0;
  // The kill comes a few milliseconds after the tap, to hit different moments of paying and
  // saving.
  for (const int afterMilliseconds : {1, 2, 3, 5}) {
    SCOPED_TRACE(afterMilliseconds);
    game_->DoAndKill("tap HintButton", afterMilliseconds);
    Start();
    Enter();
    const int paid = coins - Number("Coins");
    // No word is solved here, so every letter on the board comes from a hint.
    const int given = static_cast<int>(Letters(Replace(game_->Text("WordBoard"), " ", "")).size());
    EXPECT_THAT(paid, AnyOf(0, 120));
    EXPECT_EQ(given > hints, paid > 0);
    // The next round plays on from what was saved. If 5000 has become 4880, it starts from 4880
    // and the letters already given.
    coins -= paid;
    hints = given;
  }

  // In the background everything is on disk, however suddenly the end comes.
  ASSERT_TRUE(Does("tap HintButton") && Does("leave"));
  game_->Kill();
  Start();
  Enter();
  EXPECT_EQ(Number("Coins"), coins - 120);
}
