#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "server/Route.h"
#include "server/Tables.h"
#include "tests/server/ServerTest.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>

using GameServerTest = ServerTest;

// A subject of the tests' own.
namespace {

const Tables kTables("notes", {"CREATE TABLE notes (text TEXT)"});
const Tables kGrown("pages",
                    {"CREATE TABLE pages (text TEXT)", "ALTER TABLE pages ADD COLUMN at DEFAULT 5"},
                    2);

const Route kEcho("POST", "/notes/{player}/*", [](ServerCall& call) {
  call.status = 201;
  return Json()
      .Set("game", call.game)
      .Set("player", call.player)
      .Set("name", call.names[0])
      .Set("query", call.query)
      .Set("body", call.body);
});
const Route kLiteral("POST", "/notes/open/*/",
                     [](ServerRequest& request) { return Json().Set("open for", request.player); });
const Route kHalfDone("PUT", "/notes", [](ServerCall& call) -> Json {
  call.database.Run("INSERT INTO notes VALUES ('half')");
  throw std::runtime_error("no more");
});
const Route kCount("GET", "/notes", [](ServerCall& call) {
  return Json(call.database.Run("SELECT * FROM notes").size());
});
const Route kMany("POST", "/notes/many", [](ServerCall& call) {  // as many as are kept, but one
  call.database.Run(
      "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 4999)"
      " INSERT INTO orders SELECT ?, ?, 'old ' || i, '{}', 0 FROM n",
      call.game, call.player);
  return Success();
});
const Route kAdd("POST", "/notes", [](ServerCall& call) {
  call.database.Run("INSERT INTO notes VALUES ('bought')");
  const size_t count = call.database.Run("SELECT * FROM notes").size();
  return count == 1 ? call.Refuse() : Success().Set("count", count);
});

}  // namespace

TEST_F(GameServerTest, ARouteSeesAllOfItsRequest) {
  const HttpAnswer answer =
      Ask("POST", "/games/Quizline/notes/ann/a%20b/?q=x+y%26&empty", Parse("[1]"));
  EXPECT_EQ(answer.status, 201);
  Json seen = Parse(answer.body);
  EXPECT_NEAR(seen["srv_time"].Double(), Clock::utcNow().unixSeconds(), 60);
  seen.Remove("srv_time");
  EXPECT_EQ(seen, Parse(R"({"game": "Quizline", "player": "ann", "name": "a b",
                            "query": {"q": "x y&", "empty": ""}, "body": [1]})"));
  EXPECT_EQ(AskJson("POST", "/notes//x")["game"].Text(), "Lexomire");
  EXPECT_EQ(AskJson("POST", "/notes/open/x?user_id=bo")["open for"].Text(), "bo");
  EXPECT_EQ(Ask("POST", "/notes/ann/x/y").status, 404);

  const LogCapture log;
  EXPECT_EQ(Ask("PUT", "/notes").status, 500);
  EXPECT_EQ(AskJson("GET", "/notes").Int(-1), 0) << "what it wrote is undone";
}

TEST_F(GameServerTest, HelpIsAboutTheGameAndInOneLanguage) {
  Files::Write(folder_ + "/settings/pages.json",
               R"({"help": {"en": ["Help", "Sound?"], "es": ["Ayuda", "¿Sonido?"]}})");
  Files::Write(folder_ + "/settings/questions.json", R"({"es": ["¿La rueda?"]})");
  Files::Write(folder_ + "/settings/questions.Quizline.json", R"({"es": ["¿Las <gemas>?"]})");
  const std::string quiz = Ask("GET", "/games/Quizline/pages/help?language=es").body;
  EXPECT_THAT(quiz, testing::HasSubstr("¿Las &lt;gemas&gt;?</p>\n<p>¿Sonido?"));
  EXPECT_THAT(quiz, testing::Not(testing::HasSubstr("Help")));
  const std::string all = Ask("GET", "/games/Lexomire/pages/help?language=").body;
  EXPECT_THAT(all, testing::AllOf(testing::HasSubstr("Sound?"), testing::HasSubstr("¿La rueda?")));
}

TEST_F(GameServerTest, AnOrderIsDoneOrRefusedOnceHoweverOftenItComes) {
  const std::string ann = Register("a"), bo = Register("b");
  const auto order = [this](std::string_view id, std::string_view player) {
    return AskJson("POST", "/notes", Json().Set("order_id", id).Set("user_id", player))["count"]
        .Int();
  };
  for (int i = 0; i < 2; ++i) EXPECT_EQ(order("refused", ann), 0);
  EXPECT_EQ(order("a", ann), 2);
  EXPECT_EQ(order("a", ann), 2);
  EXPECT_EQ(order("a", bo), 3);
  Start();
  EXPECT_EQ(order("refused", ann), 0) << "though it would be taken now";
  EXPECT_EQ(order("a", ann), 2);
  EXPECT_EQ(order("b", ann), 4);
  EXPECT_EQ(AskJson("GET", "/notes").Int(), 4);

  const LogCapture log;
  const Json fails = Json().Set("order_id", "fails").Set("user_id", ann);
  EXPECT_EQ(Ask("PUT", "/notes", fails).status, 500);
  EXPECT_EQ(AskJson("GET", "/notes").Int(), 4) << "what it wrote is undone";
  EXPECT_EQ(order("fails", ann), 0) << "and its price was given back";

  const Json gift = Parse(R"({"order_id": "gift", "gems": 5})");
  for (int i = 0; i < 2; ++i)
    EXPECT_TRUE(AskJson("POST", "/local/users", gift)["success"].Bool()) << "to whoever came last";

  const std::string noId(100'000, 'c');
  EXPECT_EQ(order(noId, ann), 5);
  EXPECT_EQ(order(noId, ann), 6) << "too long to keep";

  for (const std::string& player : {ann, bo}) {
    AskJson("POST", "/notes/many", Json().Set("user_id", player));
    EXPECT_EQ(order("a", bo), 3) << "nobody pushes out another's";
  }
  EXPECT_EQ(order("c", bo), 7);
  EXPECT_EQ(order("a", bo), 8) << "of his own, the latest are known";
  EXPECT_EQ(order("c", bo), 7);
}

TEST_F(GameServerTest, AnswersNoWebPage) {
  const std::tuple<const char*, std::string, int> cases[] = {
      {"Host", Concat("evil.example:", server_->port()), 403},
      {"Host", Concat("localhost:", server_->port()), 200},
      {"Origin", "https://evil.example", 403},
      {"Origin", "http://127.0.0.1:1", 403},
      {"Origin", "null", 403},
      {"Origin", server_->Url(), 200},
      {"Sec-Fetch-Site", "cross-site", 403}};
  Files::Write(folder_ + "/content/file", "");
  for (const auto& [header, value, status] : cases) {
    for (const char* path : {"/local/users", "/content/file"})
      EXPECT_EQ(Send({.url = server_->Url(path), .headers = {{header, value}}}).status, status)
          << header << ": " << value;
  }
}

// What a page sends, it chooses freely, but for a few headers. So nothing in it may pass for a
// request of its own.
TEST_F(GameServerTest, NoRequestHidesInTheBodyOfAnother) {
  const std::string ann = Register("phone");
  Update(ann, R"({"level": 71})");
  const std::string host = Concat("Host: 127.0.0.1:", server_->port(), "\r\n"),
                    order = R"({"level": 1})",
                    hidden = Concat("POST /local/users HTTP/1.1\r\n", host,
                                    "Content-Length: ", order.size(), "\r\n\r\n", order);
  const std::string length = Concat("Content-Length: ", hidden.size(), "\r\n"),
                    longAddress = Concat("POST /", std::string(9'000, 'x'));
  const std::pair<std::string, std::string> cases[] = {
      {longAddress, Concat("Origin: https://evil.example\r\n", length)},
      {"POST /ping", Concat("Origin: https://evil.example\r\n", length)},
      {"GET /ping", length},
      {"GET /ping", "Transfer-Encoding: chunked\r\n"},
      {"HEAD /ping", length},
      {"OPTIONS /ping", length},
      {"PATCH /ping", length},
      {"POST /ping", "Content-Length: no number\r\n"},
      {"POST /ping", Concat("Content-Length: 0\r\n", length)},
      {"POST /ping", Concat("Transfer-Encoding: identity\r\n", length)},
      {"NONSENSE", length}};
  for (const auto& [line, headers] : cases) {
    SendAsItStands(Concat(line, " HTTP/1.1\r\n", host, headers, "\r\n", hidden));
    EXPECT_EQ(AskJson("GET", "/local/users/" + ann)["level"].Int(), 71) << line.substr(0, 20);
  }
}

TEST_F(GameServerTest, HasOneClockAndRemembersIt) {
  const auto daysAfter = [this](DateTime start) {
    const int64_t now = AskJson("POST", "/games/Quizline/api/users")["srv_time"].Long();
    return (DateTime::FromUnixSeconds(now) - start).totalDays();
  };
  const auto tell = [this](const ClockSetting& setting) {
    Send({.url = server_->Url("/ping"), .headers = {{ClockSetting::kHeader, ToText(setting)}}});
  };
  const DateTime today = ClockSetting().now(), past(2020, 2, 2);
  {
    const GameServer beside({.data = folder_ + "/data"});
    Send({.url = beside.Url("/local/clock"), .method = "POST", .body = R"({"pass": 86400})"});
  }
  EXPECT_NEAR(daysAfter(today), 1, 0.01) << "moved by another server of the same folder";
  Start();
  EXPECT_NEAR(daysAfter(today), 1, 0.01);
  const ClockSetting ofAGame = ClockSetting().PassedTo(today.AddDays(3));
  tell(ofAGame);
  tell(ClockSetting());
  EXPECT_NEAR(daysAfter(today), 3, 0.01) << "time that has passed stays passed";

  AskJson("POST", "/local/clock", Parse(R"({"now": "2020-02-02"})"));
  tell(ofAGame);
  EXPECT_NEAR(daysAfter(past), 0, 0.01) << "until somebody names another";
  for (const char* wrong : {"{}", R"({"pass": -1})", R"({"now": "noon"})"})
    EXPECT_EQ(Ask("POST", "/local/clock", Parse(wrong)).status, 400) << wrong;
}

TEST_F(GameServerTest, AClockAnywhereHarmsNobody) {
  const std::string id = Register("phone"), me = "?user_id=" + id;
  Update(id, R"({"level": 60})");
  const auto setClock = [this](const char* time) {
    AskJson("POST", "/local/clock", Json().Set("now", time));
  };
  const auto club = [&](const char* path, const char* name, const Json& value) {
    return AskJson("POST", Concat("/api/league/clubs/1/", path),
                   Json().Set("user_id", id).Set(name, value))["success"]
        .Bool();
  };
  for (const char* time : {"0001-01-01", "1969-12-31", "9999-12-31T23:59:59Z"}) {
    setClock(time);
    Start();
    for (const char* path : {"/api/league/clubs", "/api/game_events", "/api/words/forests/econ",
                             "/api/word/daily_challenges/1", "/local/people", "/local/calendar"})
      EXPECT_EQ(Ask("GET", path + me).status, 200) << path << " in " << time;
    EXPECT_EQ(Ask("POST", "/api/words/forests", Json().Set("user_id", id)).status, 200);
    club("join", "x", 0);
    EXPECT_TRUE(club("coins", "coins", 50)) << time;
    club("chat", "message", "Then");
  }
  setClock("2031-03-05");
  EXPECT_TRUE(club("coins", "coins", 50)) << "a gift of the year 9999 counts for nothing now";
  EXPECT_TRUE(club("chat", "message", "Now"));
  EXPECT_TRUE(Contains(AskJson("GET", "/api/league/clubs/1/chat" + me)["chat"].Write(), ": Now"));
  const Json people = AskJson("GET", "/local/people");
  for (const Json& person : people["people"]) EXPECT_LT(person["level"].Int(), 10'000);

  // A time that is set tomorrow would win over all others.
  Send({.url = server_->Url("/ping"),
        .headers = {{ClockSetting::kHeader, "316224000000000 -316224000000000"}}});
  EXPECT_EQ(AskJson("GET", "/local/clock")["now"].Text().substr(0, 10), "2031-03-05");
}

TEST_F(GameServerTest, ADatabaseGetsTheStepsThatItLacks) {
  server_.reset();
  Database(folder_ + "/data/server.db").RunScript(R"(
      ALTER TABLE pages DROP COLUMN at;
      INSERT INTO pages VALUES ('kept');
      UPDATE steps_taken SET steps = 2 WHERE subject = 'pages' AND steps = 3)");
  Start();
  server_.reset();
  EXPECT_EQ(Database(folder_ + "/data/server.db").Run("SELECT text, at FROM pages"),
            (Database::Rows{{"kept", "5"}}));
}

TEST_F(GameServerTest, SetsADamagedDatabaseAside) {
  const std::string file = folder_ + "/data/server.db";
  const LogCapture log;
  for (const size_t sound : {0, 4096}) {  // bytes: none, or the first page
    Register("phone");
    server_.reset();
    std::string bytes = Files::Read(file).value();
    std::fill(bytes.begin() + long(sound), bytes.end(), 'x');
    Files::Write(file, bytes);
    Start();
    EXPECT_TRUE(AskJson("GET", "/local/users").empty());
    EXPECT_TRUE(Files::Read(file + (sound ? ".broken-2" : ".broken-1")) == bytes);
  }
}

TEST_F(GameServerTest, KeepsWhatCanBeReadOfADamagedDatabase) {
  constexpr int kPlayers = 90, kPage = 4096;
  std::vector<std::string> ids;
  for (int i = 0; i < kPlayers; ++i) {
    ids.push_back(Register(Concat("phone ", i)));
    Update(ids.back(), R"({"level": 12})");
  }
  const std::string file = folder_ + "/data/server.db";
  server_.reset();
  const std::string sound = Files::Read(file).value();
  const auto playersAfter = [&](std::string bytes) {
    server_.reset();
    Files::Write(file, bytes);
    const LogCapture log;
    Start();
    EXPECT_TRUE(log.Has("is damaged; kept as"));
    return AskJson("GET", "/local/users").size();
  };
  // A page that the file's head counts and nobody uses.
  std::string longer = sound + std::string(kPage, '\0');
  const uint32_t pages = uint32_t(longer.size() / kPage);
  for (int byte = 0; byte < 4; ++byte) longer[size_t(28 + byte)] = char(pages >> (24 - 8 * byte));
  EXPECT_EQ(playersAfter(longer), kPlayers);

  // One in the midst of the players.
  std::string torn = sound;
  const size_t page = torn.find(Concat("\"id\":\"", ids[kPlayers / 2])) / kPage * kPage;
  std::fill_n(torn.begin() + long(page), kPage, 'x');
  const size_t left = playersAfter(torn);
  EXPECT_GT(left, kPlayers / 2);
  EXPECT_LT(left, kPlayers);
  EXPECT_EQ(Register("phone 1"), ids[1]);
}

// As in a copy that was made by hand while somebody was written.
TEST_F(GameServerTest, FindsWhomAnIndexLacks) {
  Register("phone");
  server_.reset();
  Database(folder_ + "/data/server.db").RunScript(R"(
    PRAGMA writable_schema = ON;
    CREATE TEMP TABLE kept AS SELECT * FROM sqlite_master WHERE name = 'users_by_game';
    DELETE FROM sqlite_master WHERE name = 'users_by_game';
    PRAGMA writable_schema = RESET;
    INSERT INTO users (game, id, turn, record) SELECT game, 'another', turn + 1, record FROM users;
    PRAGMA writable_schema = ON;
    INSERT INTO sqlite_master SELECT * FROM kept;
    PRAGMA writable_schema = RESET)");
  const LogCapture log;
  Start();
  EXPECT_EQ(AskJson("GET", "/local/users").size(), 2u);
  EXPECT_TRUE(log.Has("server.db has all that was in it"));
}

TEST_F(GameServerTest, TakesNoRowsOfOneTableForThoseOfAnother) {
  const std::string player = Register("phone");
  server_.reset();
  Database(folder_ + "/data/server.db").RunScript(R"(
    PRAGMA writable_schema = ON;
    UPDATE sqlite_master SET rootpage = (SELECT rootpage FROM sqlite_master WHERE name = 'users')
      WHERE name = 'club_members';
    PRAGMA writable_schema = RESET)");
  const LogCapture log;
  Start();
  EXPECT_TRUE(log.Has("club_members (0 are left)"));
  EXPECT_GT(AskJson("GET", "/api/league/clubs/open?user_id=" + player)["guilds"].size(), 0u);
}

TEST_F(GameServerTest, ABackupOfARunningServerIsWhole) {
  for (int i = 0; i < 20; ++i) Register(Concat("phone ", i));
  const std::string copy = folder_ + "/copy";
  const auto backUp = [&] {
    return std::system(Concat(SERVER_PROGRAM, " --data ", folder_, "/data --backup ", copy, " 2> ",
                              folder_, "/refused")
                           .c_str());
  };
  EXPECT_EQ(backUp(), 0);
  EXPECT_NE(backUp(), 0) << "over another";
  const LogCapture log;
  const GameServer restored({.data = copy});
  EXPECT_EQ(Parse(Send({.url = restored.Url("/local/users")}).body).size(), 20u);
  EXPECT_THAT(log.lines(), testing::IsEmpty());
}

TEST_F(GameServerTest, ANewerServersFolderIsRefusedInOneSentence) {
  server_.reset();
  Database(folder_ + "/data/server.db")
      .Run("UPDATE steps_taken SET steps = 99 WHERE subject = 'notes'");
  try {
    Start();
    FAIL() << "it starts";
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), testing::StartsWith("A newer game server has used this data folder"));
  }
}

TEST_F(GameServerTest, HandsOutContentAndNothingElse) {
  Files::MakeFolder(folder_ + "/content/bundles/word_games/v130");
  Files::Write(folder_ + "/content/bundles/word_games/v130/fonts", std::string("a\0b", 3));
  EXPECT_EQ(Ask("GET", "/content/bundles/word_games/v130/fonts").body, std::string("a\0b", 3));
  for (const char* path : {"/content/absent", "/content/../data/server.db",
                           "/content/%2e%2e/data/server.db", "/nowhere"}) {
    EXPECT_EQ(Ask("GET", path).status, 404) << path;
  }
}

TEST_F(GameServerTest, MisbehavesWhenTold) {
  const auto next = [this](std::string_view trick) {
    AskJson("POST", "/local/next", Parse(trick));
  };
  next(R"({"status": 500, "times": 2, "path": "/api"})");
  EXPECT_EQ(Ask("GET", "/ping").status, 200);
  EXPECT_EQ(Ask("POST", "/api/users").status, 500);
  EXPECT_EQ(Ask("POST", "/api/users").status, 500);
  EXPECT_EQ(Ask("POST", "/api/users").status, 200);

  next(R"({"lost": true})");
  const size_t known = AskJson("GET", "/local/users").size();
  EXPECT_EQ(Ask("POST", "/api/users").status, 502);
  EXPECT_EQ(AskJson("GET", "/local/users").size(), known + 1);
  next(R"({"body": "{\"user\": "})");
  EXPECT_EQ(Ask("POST", "/api/users").body, "{\"user\": ");
  next(R"({"wait": 1000})");
  EXPECT_EQ(Ask("POST", "/api/users", {}, 0.2).error, HttpError::Timeout);
  EXPECT_EQ(AskJson("GET", "/local/next")["waiting"].Int(), 1);
  next(R"({"merge": {"no_server_data": true, "data": {"knobs": {"gameplay": {"new": 1}}}}})");
  const Json answer = AskJson("POST", "/api/users");
  EXPECT_TRUE(answer.Has("no_server_data"));
  EXPECT_EQ(answer["data"]["knobs"]["gameplay"], Parse(R"({"price": 0.10, "new": 1})"));
}

// That many letters, packed into 13 bits for each 258 of them, and cut short before their checksum.
static std::string Folded(size_t letters) {
  std::string bytes("\x1f\x8b\x08\0\0\0\0\0\0\3", 10);
  int used = 8;
  const auto put = [&](unsigned bits, int count) {
    for (; count > 0; --count, bits >>= 1, ++used) {
      if (used == 8) bytes += '\0', used = 0;
      bytes.back() = static_cast<char>(bytes.back() | ((bits & 1) << used));
    }
  };
  put(3, 3);
  put(0x15, 8);
  for (size_t i = 0; i < letters; i += 258) put(0xA3, 13);
  put(0, 7);
  return bytes;
}

TEST_F(GameServerTest, NothingThatComesInFillsTheMemory) {
  const auto post = [this](std::string body, const char* encoding = "") {
    return Send({.url = server_->Url("/api/users"),
                 .method = "POST",
                 .headers = {{"Content-Encoding", encoding}},
                 .body = std::move(body),
                 .packsBody = !*encoding})
        .status;
  };
  EXPECT_EQ(post(Folded(300'000'000), "gzip"), 413);
  EXPECT_EQ(post(std::string(4'100'000, ' ')), 413);
  EXPECT_EQ(post(Concat("[0", Replace(std::string(150'000, ' '), " ", ",0"), "]")), 413);
  EXPECT_TRUE(AskJson("GET", "/local/users").empty());

  EXPECT_EQ(post(Concat(R"({"bucket": ")", std::string(500'000, ','), "\"}")), 200) << "one text";
  EXPECT_EQ(AskJson("GET", "/local/requests")[size_t{0}]["body"].Text(), "500014 bytes");
  EXPECT_LT(AskJson("GET", "/local/users").Write().size(), 1000u);
  EXPECT_FALSE(
      Send({.url = server_->Url("/ping"), .headers = {{"X", std::string(50'000, 'x')}}}).ok());
}

TEST_F(GameServerTest, SlowConnectionsFromOneAddressLeaveOthersRoom) {
  std::vector<int> slow;
  for (int i = 0; i < 300; ++i) {
    slow.push_back(Connect("127.0.0.9"));
    send(slow.back(), "PUT /", 5, MSG_NOSIGNAL);
  }
  EXPECT_TRUE(Ask("GET", "/local/users").ok());
  char byte;
  EXPECT_TRUE(std::ranges::any_of(slow, [&](int connection) {
    return recv(connection, &byte, 1, MSG_DONTWAIT) < 0 && errno == EAGAIN;
  })) << "before those that wait have lost their threads";

  slow.push_back(Connect("127.0.0.8"));
  constexpr int kMost = 300;
  int sent = 0;
  for (; sent < kMost && send(slow.back(), "x", 1, MSG_NOSIGNAL) == 1; ++sent)
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
  EXPECT_LT(sent, kMost) << "who goes on for ever is given up, too";
  for (const int socket : slow) close(socket);
}

TEST_F(GameServerTest, ABrokenRequestHarmsNobody) {
  const std::string id = Register("phone");
  for (const char* body : {"", "null", "[1]", "{\"user\": [1]}", "{\"user\": 5}", "{\"device\":"}) {
    const HttpAnswer answer =
        Send({.url = server_->Url("/api/users/" + id), .method = "PUT", .body = body});
    EXPECT_TRUE(answer.ok()) << body;
  }
  EXPECT_EQ(Send({.url = server_->Url("/api/users/" + id),
                  .method = "PUT",
                  .headers = {{"Content-Encoding", "gzip"}},
                  .body = Folded(258)})
                .status,
            400);
  EXPECT_EQ(Update(id, "{}")["user"]["id"].Text(), id);
}

TEST_F(GameServerTest, TheProgramSurvivesAKill) {
  // Runs the program, asks it something and kills it.
  const auto run = [this](const Json& body) {
    int ends[2];
    EXPECT_EQ(pipe(ends), 0);
    const pid_t child = fork();
    if (child == 0) {
      dup2(ends[1], STDOUT_FILENO);
      execl(SERVER_PROGRAM, "game-server", "--data", (folder_ + "/program").c_str(), nullptr);
      _exit(1);
    }
    close(ends[1]);
    char url[100] = "";
    const ssize_t length = read(ends[0], url, sizeof url - 1);
    close(ends[0]);
    const HttpAnswer answer = Send({.url = std::string(url, size_t(length - 1)) + "/api/users/me",
                                    .method = "PUT",
                                    .body = body.Write()});
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    return Json::Parse(answer.body).value_or(Json());
  };
  EXPECT_TRUE(run(Parse(R"({"user": {"level": "8"}})"))["data"]["knobs"].IsObject());
  EXPECT_EQ(run(Parse("{}"))["user"]["level"].Int(), 8);
}
