#include "engine/data/Log.h"
#include "tests/server/ServerTest.h"

#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>

class GameServerTest : public ServerTest {};

TEST_F(GameServerTest, KeepsPlayersAcrossRestarts) {
  const std::string id = Register("phone");
  EXPECT_NE(id, "");
  EXPECT_NE(Register("tablet"), id);
  Update(id, R"({"level": "12", "credits": "40.5", "email": "012"})");
  Start();
  const Json user = AskJson("POST", "/api/users", Parse(R"({"device": "phone"})"))["user"];
  EXPECT_EQ(user["id"].Text(), id) << "a new installation on the same device";
  EXPECT_EQ(user["level"], Json(12));
  EXPECT_EQ(user["credits"], Json("40.5"));
  EXPECT_EQ(user["email"], Json("012"));
}

TEST_F(GameServerTest, AnswersWithWhatGamesRead) {
  const std::string id = Register("phone");
  const int64_t before = std::time(nullptr);
  const Json answer = Update(id, R"({"level": "2", "ab_next_lvl": "9", "ab_curr_lng": "en",
                                     "treasure_chest": "{\"keys\":1}", "total_ivds": "3",
                                     "fb_access_token": "secret"})");
  EXPECT_TRUE(answer["meta"].Has("versions"));
  EXPECT_GE(answer["srv_time"].Long(), before);
  EXPECT_EQ(answer["data"]["knobs"]["gameplay"]["price"].Text(), "0.10");
  EXPECT_EQ(answer["user"]["total_ivds"], Json(3));
  EXPECT_FALSE(answer["user"].Has("fb_access_token"));
  EXPECT_EQ(answer["user"]["treasure_chest"], Parse(R"({"keys": 1})"));
  EXPECT_EQ(answer["user"]["alphabet_progress"],
            Parse(R"({"ab_next_lvl": 9, "ab_curr_lng": "en"})"));

  const Json requests = AskJson("GET", "/local/requests");
  ASSERT_EQ(requests.size(), 2u);
  EXPECT_EQ(requests[0]["method"].Text(), "POST");
  EXPECT_EQ(requests[1]["path"].Text(), "/api/users/" + id);
  EXPECT_EQ(requests[1]["body"]["user"]["level"].Text(), "2");
}

TEST_F(GameServerTest, KeepsTheFurtherRecord) {
  const std::string id = Register("phone");
  Update(id, R"({"level": "40", "credits": "100"})");
  EXPECT_EQ(Update(id, R"({"level": "40", "credits": "7"})")["user"]["credits"].Int(), 7);
  EXPECT_EQ(Update(id, R"({"level": "35", "credits": "900"})")["user"]["credits"].Int(), 7);

  // What people change on the server goes out once, also when it is behind.
  AskJson("POST", "/local/users", Parse(R"({"level": 5, "override_user_data": true})"));
  const Json changed = Update(id, R"({"level": "40"})")["user"];
  EXPECT_EQ(changed["level"].Int(), 5);
  EXPECT_TRUE(changed["override_user_data"].Bool());
  EXPECT_EQ(Update(id, R"({"level": "6"})")["user"]["level"].Int(), 6);

  const Json reset = AskJson("PUT", "/api/users/" + id,
                             Parse(R"({"hard_reset": true, "user": {"level": "1"}})"))["user"];
  EXPECT_EQ(reset["level"].Int(), 1);
  EXPECT_FALSE(reset.Has("credits"));
  EXPECT_EQ(reset["id"].Text(), id);
}

TEST_F(GameServerTest, TakesInPlayersItDoesNotKnow) {
  EXPECT_EQ(Update("old-player", R"({"level": "9"})")["user"]["id"].Text(), "old-player");
  const Json users = AskJson("GET", "/local/users");
  ASSERT_EQ(users.size(), 1u);
  EXPECT_EQ(users[0]["level"].Int(), 9);
}

// An answer may get lost, so an award comes again; the game knows it by its id.
TEST_F(GameServerTest, RepeatsAwardsUnderTheirId) {
  const std::string id = Register("phone");
  AskJson("POST", "/local/users", Parse(R"({"awards": [{"kind": "coins", "amount": 100}]})"));
  const Json first = Update(id, "{}")["user"]["awards"][0];
  EXPECT_EQ(first["amount"].Int(), 100);
  EXPECT_FALSE(first["id"].Text().empty());
  EXPECT_EQ(Update(id, "{}")["user"]["awards"][0], first);
}

TEST_F(GameServerTest, ReadsEditedKnobsAtOnce) {
  const std::string id = Register("phone");
  SetKnobs("{\"gameplay\": {\"price\": 5}}");
  EXPECT_EQ(Update(id, "{}")["data"]["knobs"]["gameplay"]["price"].Int(), 5);
  const LogCapture log;
  SetKnobs("{\"gameplay\": {\"price\": ");
  EXPECT_EQ(Update(id, "{}")["data"]["knobs"]["gameplay"]["price"].Int(), 5);
  EXPECT_TRUE(log.Has("knobs.json"));
}

TEST_F(GameServerTest, DefinesWordsAndTheirForms) {
  Start(SERVER_CONTENT);
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"apple", "Noun", "fruit"},  {"APPLES", "Noun", "fruit"},      {"ran", "Verb", "move fast"},
      {"jumped", "Verb", "leaps"}, {"happiest", "Adjective", "joy"}, {"children", "Noun", "young"},
      {"cities", "Noun", "large"}};
  for (const auto& [word, category, part] : cases) {
    const Json found = AskJson("GET", std::string("/api/word/definitions/") + word + "?");
    EXPECT_EQ(found["definition"]["lookup"].Text(), word);
    EXPECT_EQ(found["definition"]["lexical_category"].Text(), category) << word;
    EXPECT_THAT(found["definition"]["definition"].Text(), testing::HasSubstr(part)) << word;
  }
  for (const char* unknown : {"xqzt", "apple%09Noun", "%0A", "..%2f..%2fetc"}) {
    const HttpAnswer answer = Ask("GET", std::string("/api/word/definitions/") + unknown);
    EXPECT_FALSE(Json::Parse(answer.body).value_or(Json())["success"].Bool()) << unknown;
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

  next(R"({"body": "{\"user\": "})");
  EXPECT_EQ(Ask("POST", "/api/users").body, "{\"user\": ");
  next(R"({"wait": 1000})");
  EXPECT_EQ(Ask("POST", "/api/users", {}, 0.2).error, HttpError::Timeout);
  next(R"({"merge": {"no_server_data": true, "data": {"knobs": {"gameplay": {"new": 1}}}}})");
  const Json answer = AskJson("POST", "/api/users");
  EXPECT_TRUE(answer.Has("no_server_data"));
  EXPECT_EQ(answer["data"]["knobs"]["gameplay"], Parse(R"({"price": 0.10, "new": 1})"));
}

TEST_F(GameServerTest, ABrokenRequestHarmsNobody) {
  const std::string id = Register("phone");
  for (const char* body : {"", "null", "[1]", "{\"user\": [1]}", "{\"user\": 5}", "{\"device\":"}) {
    const HttpAnswer answer =
        Send({.url = server_->Url("/api/users/" + id), .method = "PUT", .body = body});
    EXPECT_TRUE(answer.ok()) << body;
  }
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
