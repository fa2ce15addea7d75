#include "engine/data/Clock.h"
#include "server/users/Users.h"
#include "tests/server/ServerTest.h"

#include <httplib.h>

using UsersTest = ServerTest;

TEST_F(UsersTest, KeepsPlayersAcrossRestarts) {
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

TEST_F(UsersTest, AnswersWithWhatGamesRead) {
  const std::string id = Register("phone");
  const int64_t before = Clock::utcNow().unixSeconds();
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
  EXPECT_FALSE(Contains(requests.Write(), "secret"));
  EXPECT_FALSE(Contains(AskJson("GET", "/local/users").Write(), "secret"));
}

TEST_F(UsersTest, KeepsTheFurtherRecord) {
  const std::string id = Register("phone");
  Update(id, R"({"level": "40", "credits": "100"})");
  EXPECT_EQ(Update(id, R"({"level": "40", "credits": "7"})")["user"]["credits"].Int(), 7);
  EXPECT_EQ(Update(id, R"({"level": "35", "credits": "900"})")["user"]["credits"].Int(), 7);

  // What people change on the server goes out until the game has it, also when it is behind.
  AskJson("POST", "/local/users", Parse(R"({"level": 5})"));
  const Json changed = Update(id, R"({"level": "40"})")["user"];
  EXPECT_EQ(changed["level"].Int(), 5);
  EXPECT_TRUE(changed["override_user_data"].Bool());
  EXPECT_EQ(Update(id, R"({"level": "41"})")["user"], changed) << "the answer may have been lost";
  const Json next = Json().Set("level", "6").Set("override_taken", changed["override_id"]);
  EXPECT_EQ(Update(id, next.Write())["user"]["level"].Int(), 6);

  const Json reset = AskJson("PUT", "/api/users/" + id,
                             Parse(R"({"hard_reset": true, "user": {"level": "1"}})"))["user"];
  EXPECT_EQ(reset["level"].Int(), 1);
  EXPECT_FALSE(reset.Has("credits"));
  EXPECT_EQ(reset["id"].Text(), id);
}

TEST_F(UsersTest, TakesInPlayersItDoesNotKnow) {
  EXPECT_EQ(Update("oldplayer", R"({"level": "9"})")["user"]["id"].Text(), "oldplayer");
  const Json users = AskJson("GET", "/local/users");
  ASSERT_EQ(users.size(), 1u);
  EXPECT_EQ(users[0]["level"].Int(), 9);
}

// An answer may get lost, so an award comes again; the game knows it by its id.
TEST_F(UsersTest, RepeatsAwardsUnderTheirId) {
  const std::string id = Register("phone");
  AskJson("POST", "/local/users", Parse(R"({"awards": [{"kind": "coins", "amount": 100}]})"));
  const Json first = Update(id, "{}")["user"]["awards"][0];
  EXPECT_EQ(first["amount"].Int(), 100);
  EXPECT_FALSE(first["id"].Text().empty());
  EXPECT_EQ(Update(id, "{}")["user"]["awards"][0], first);
  AskJson("POST", "/local/clock", Parse(R"({"pass": 86401})"));
  EXPECT_TRUE(Update(id, "{}")["user"]["awards"].empty()) << "for a day";
}

TEST_F(UsersTest, OneDeviceIsAPlayerOfItsOwnInEachGame) {
  const std::string first = Register("phone"), other = Register("tablet");
  Update(first, R"({"level": "30"})");
  Update(other, R"({"level": "3"})");
  const Json second =
      AskJson("POST", "/games/Pocketril/api/users", Parse(R"({"device": "phone"})"))["user"];
  EXPECT_NE(second["id"].Text(), first);
  EXPECT_FALSE(second.Has("level"));

  AskJson("POST", "/local/users", Parse(R"({"level": 200})"));  // whoever came last
  AskJson("POST", "/local/users/" + first, Parse(R"({"level": 7})"));
  EXPECT_EQ(AskJson("GET", "/games/Pocketril/local/users")[0]["level"].Int(), 200);
  EXPECT_EQ(Update(first, R"({"level": "30"})")["user"]["level"].Int(), 7);
  EXPECT_EQ(Update(other, R"({"level": "3"})")["user"]["level"].Int(), 3);
  EXPECT_EQ(Ask("POST", "/games/Pocketril/local/users/" + first, Parse("{}")).status, 404);
}

TEST_F(UsersTest, OtherSubjectsTakePartInASynchronisation) {
  static const Users::OnSync kGreeter("greeter", [](ServerCall& call, Json& answer) {
    answer.Set("greeting", Concat(call.player, " on ", Users::Find(call, call.player)["level"]));
  });
  EXPECT_EQ(Update("ann", R"({"level": 4})")["greeting"].Text(), "ann on 4");
  const Json newcomer = AskJson("POST", "/api/users");
  EXPECT_EQ(newcomer["greeting"].Text(), newcomer["user"]["id"].Text() + " on null");
}

TEST_F(UsersTest, NobodyRegistersUnderAnIdThatIsNoPlayers) {
  for (const char* id : {"person-7", "%20"})
    EXPECT_EQ(Ask("PUT", Concat("/api/users/", id), Parse("{}")).status, 503) << id;
  EXPECT_TRUE(AskJson("GET", "/local/users").empty());
}

// This machine has many addresses.
static int StatusFrom(const GameServer& server, const char* address, std::string_view path,
                      const Json& body) {
  httplib::Client client("127.0.0.1", server.port());
  client.set_interface(address);
  const auto answer = client.Post(std::string(path), body.Write(), "application/json");
  return answer ? answer->status : 0;
}

TEST_F(UsersTest, AFloodOfNewcomersKeepsOutOnlyWhoComesFromThere) {
  const std::string silent = Register("silent"), ann = Register("phone");
  Update(ann, R"({"level": 3})");
  const auto flood = [&](std::string_view wave) {
    int begun = 0;
    for (int i = 0; i < 110; ++i)
      begun += StatusFrom(*server_, "127.0.0.9", Concat("/games/Game", i % 7, "/api/users"),
                          Json().Set("device", Concat(wave, i))) == 200;
    return begun;
  };
  EXPECT_EQ(flood("first "), 100) << "of all games together";
  EXPECT_FALSE(Register("another phone").empty());
  EXPECT_EQ(Update(ann, R"({"level": 4})")["user"]["level"].Int(), 4);

  AskJson("POST", "/local/clock", Parse(R"({"pass": 601})"));
  EXPECT_EQ(flood("second "), 100) << "a little later";

  AskJson("POST", "/local/clock", Parse(R"({"pass": 86401})"));
  Register("newest");
  const Json left = AskJson("GET", "/local/users");
  ASSERT_EQ(left.size(), 2u) << "who did nothing is forgotten";
  EXPECT_EQ(left[0]["id"].Text(), ann);
  EXPECT_TRUE(AskJson("GET", "/games/Game1/local/users").empty());
  EXPECT_EQ(Update(silent, R"({"level": 2})")["user"]["id"].Text(), silent) << "and may come back";
}

TEST_F(UsersTest, WhoIsForgottenLeavesNoMembership) {
  const auto lookAtClubs = [this](const std::string& id) {
    return AskJson("GET", "/api/league/clubs?user_id=" + id)["myself"]["id"].Int();
  };
  const std::string ann = Register("phone"), silent = Register("silent");
  Update(ann, R"({"level": 3})");
  const int hers = lookAtClubs(ann);
  lookAtClubs(silent);
  AskJson("POST", "/local/clock", Parse(R"({"pass": 86401})"));
  lookAtClubs(Register("another phone"));
  Database database(folder_ + "/data/server.db");
  EXPECT_EQ(database.Run("SELECT id FROM club_members WHERE player != ''").size(), 2u);
  EXPECT_EQ(lookAtClubs(ann), hers);
  EXPECT_EQ(Update(silent, R"({"level": 2})")["user"]["id"].Text(), silent);
  EXPECT_GT(lookAtClubs(silent), hers);
}

TEST_F(UsersTest, NothingIsKeptForAGameThatNobodyPlays) {
  for (const char* path :
       {"api/league/clubs?user_id=x", "api/league/clubs/1/ranks", "social/x/friends"})
    EXPECT_EQ(Ask("GET", Concat("/games/Madeup/", path)).status, 200);
  const std::string longName(51, 'a');
  EXPECT_EQ(Ask("POST", Concat("/games/", longName, "/api/users"), Parse("{}")).status, 503);
  Database database(folder_ + "/data/server.db");
  for (const char* table : {"clubs", "leagues", "people_since", "users"})
    EXPECT_TRUE(database.Run(Concat("SELECT game FROM ", table)).empty()) << table;
}

// What a device sends along of its save.
static Json SaveOf(std::string_view device, int beganWith, std::string_view copy,
                   int timesSent = 0) {
  return Json()
      .Set("goes_on", device)
      .Set("began_with", beganWith)
      .Set("times_sent", timesSent)
      .Set("copy", Json(copy).Write());
}

TEST_F(UsersTest, OneDeviceAtATimeGoesOnWithASave) {
  const std::string ann = Register("phone");
  const auto send = [&](const Json& save, int level, const char* spent = "0") {
    const Json user = Json().Set("level", level).Set("total_purchase", spent);
    return AskJson("PUT", "/api/users/" + ann, Json().Set("save", save).Set("user", user))["save"];
  };
  EXPECT_TRUE(send(SaveOf("phone", 0, "a"), 5).IsNull());
  EXPECT_TRUE(send(SaveOf("phone", 0, "b"), 6).IsNull()) << "also when an answer was lost";

  const Json back = AskJson("POST", "/api/users", Json().Set("device", "phone"));
  EXPECT_EQ(back["user"]["id"].Text(), ann);
  ASSERT_EQ(back["save"]["copy"].Text(), R"("b")");
  const int number = back["save"]["number"].Int();
  EXPECT_TRUE(send(SaveOf("tablet", number, "c"), 6).IsNull());
  EXPECT_TRUE(send(SaveOf("tablet", number, "d"), 7).IsNull());

  EXPECT_EQ(send(SaveOf("phone", 0, "old"), 7)["copy"].Text(), R"("d")")
      << "the first one is behind";
  EXPECT_EQ(AskJson("GET", "/local/users/" + ann)["level"].Int(), 7);
  EXPECT_TRUE(send(SaveOf("phone", 0, "further"), 9).IsNull()) << "unless it got further";
  EXPECT_EQ(send(SaveOf("tablet", number, "d"), 8)["copy"].Text(), R"("further")");
  EXPECT_TRUE(send(SaveOf("tablet", number, "paid"), 8, "4.99").IsNull()) << "or more was bought";
}

TEST_F(UsersTest, AnOlderOrPartialSaveDoesNotPushOutAWholeOne) {
  const std::string ann = Register("phone");
  const auto send = [&](const Json& save) {
    const Json body = Json().Set("save", save).Set("user", Json().Set("level", 5));
    return AskJson("PUT", "/api/users/" + ann, body)["save"];
  };
  EXPECT_TRUE(send(SaveOf("tablet", -1, "in part", 1)).IsNull()) << "it began with a record";
  EXPECT_TRUE(send(SaveOf("tablet", -1, "in part", 2)).IsNull());
  const Json copy = AskJson("POST", "/api/users", Json().Set("device", "phone"))["save"];
  EXPECT_TRUE(send(SaveOf("reader", copy["number"].Int(), "in part, too", 1)).IsNull());
  EXPECT_EQ(send(SaveOf("tablet", -1, "in part", 3))["copy"].Text(), R"("in part, too")");
  EXPECT_TRUE(send(SaveOf("phone", 0, "whole", 7)).IsNull());
  EXPECT_EQ(send(SaveOf("reader", copy["number"].Int(), "", 2))["copy"].Text(), R"("whole")");
  EXPECT_EQ(send(SaveOf("tablet", -1, "in part", 3))["copy"].Text(), R"("whole")");

  EXPECT_TRUE(send(SaveOf("phone", 0, "later", 8)).IsNull());
  EXPECT_EQ(send(SaveOf("phone", 0, "backup", 3))["copy"].Text(), R"("later")");

  send(SaveOf("phone", 0, "", 9).Set("copy", Concat("[0", std::string(200'000, ','), "]")));
  EXPECT_EQ(send(SaveOf("old phone", 0, ""))["copy"].Text(), R"("later")") << "too costly to read";

  EXPECT_TRUE(send(SaveOf("phone", 0, "", 9).Set("copy", "{\"dama")).IsNull());
  EXPECT_TRUE(AskJson("POST", "/api/users", Json().Set("device", "phone"))["save"].IsNull());
  EXPECT_TRUE(send(SaveOf("new phone", -1, "in part", 1)).IsNull());
  EXPECT_TRUE(send(SaveOf("tablet", 5, "whole", 1)).IsNull()) << "it had begun with another copy";

  AskJson("PUT", "/api/users/" + ann, Json().Set("hard_reset", true));
  EXPECT_TRUE(send(SaveOf("new phone", -1, "weeks of play", 300)).IsNull());
  EXPECT_EQ(send(SaveOf("old phone", 0, "out of a drawer", 9))["copy"].Text(),
            R"("weeks of play")");

  AskJson("PUT", "/api/users/" + ann, Json().Set("hard_reset", true));
  const Json asAnother = SaveOf("somebody's phone", -1, "in part", 901).Set("sent_before", 900);
  EXPECT_TRUE(send(asAnother).IsNull()) << "weeks in which another player had that phone";
  EXPECT_TRUE(send(SaveOf("old phone", 0, "whole", 9)).IsNull());
}
