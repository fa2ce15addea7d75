/*
 * Plays a game, and somebody at the server, over HTTP and checks what the server keeps of players,
 * devices, awards and saves. Requests under /api act for a game and those under /local for the
 * server's own tools, while a few tests look straight into data/server.db. Most tests begin with
 * Register, whose id the later updates name. Time passes when /local/clock is told so, hence what
 * has to be old must be registered before that call. In the second half saves form a chain: each
 * names those it builds on, and is taken when the last one kept is among them.
 */
#include "engine/data/Clock.h"
#include "server/users/Users.h"
#include "tests/server/ServerTest.h"

using UsersTest = ServerTest;

TEST_F(UsersTest, KeepsPlayersAcrossRestarts) {
  const std::string id = Register("phone");
  EXPECT_NE(id, "");
  EXPECT_NE(Register("tablet"), id);
  Update(id, R"({"level": "12", "credits": "40.5", "email": "012"})");
  // Start stands between writing and asking, so the values compared below have to outlast it.
  Start();
  const Json user = AskJson("POST", "/api/users", On("phone"))["user"];
  EXPECT_EQ(user["id"].Text(), id) << "a new installation on the same device";
  // All three were sent as texts, and the field decides what becomes of them: "12" turns into the
  // number 12, "40.5" stays a text with its exact decimals, and "012" keeps its leading zero.
  EXPECT_EQ(user["level"], Json(12));
  EXPECT_EQ(user["credits"], Json("40.5"));
  EXPECT_EQ(user["email"], Json("012"));
}

// One phone may have been set up from the other's backup, and have its id.
TEST_F(UsersTest, ADeviceIsKnownByItsSecretAlone) {
  const std::string ann = Register("old"), carl = Register("laptop");
  // The order matters: "old" is used for ann and then for carl, so it leads to carl in the end,
  // and "new" leads to ann. All three requests name the device "phone", so a lookup by that name
  // could not tell them apart.
  for (const auto& [player, secret] :
       {std::pair(ann, "old"), std::pair(carl, "old"), std::pair(ann, "new")})
    AskJson("PUT", "/api/users/" + player, On(secret).Set("device", "phone").Set("user", Json()));
  EXPECT_EQ(Register("old"), carl);
  EXPECT_EQ(Register("new"), ann);
  // A secret nobody has used, none at all and an empty one: each comes with the known device name
  // and must still lead to neither of the two.
  for (const Json& body : {On("newest"), Json(), On("")}) {
    const Json stranger = AskJson("POST", "/api/users", Json(body).Set("device", "phone"))["user"];
    EXPECT_TRUE(stranger["id"].Text() != ann && stranger["id"].Text() != carl) << body.Write();
  }
  Database database(folder_ + "/data/server.db");
  EXPECT_TRUE(database.Run("SELECT 1 FROM devices WHERE device = 'old'").empty()) << "in the clear";
}

TEST_F(UsersTest, ADeviceThatHadNoSecretGetsOne) {
  const std::string ann = Register("phone");
  // Overwrites what was stored for the phone, so that from here on ann can be found by the mark
  // alone.
  Database(folder_ + "/data/server.db").Run("UPDATE devices SET device = 'MARK'");
  const auto register_ = [this](const char* secret) {
    return AskJson("POST", "/api/users", On(secret).Set("device_mark", "MARK"))["user"]["id"];
  };
  // The same request twice: the first answer may not arrive, so asking again with the same secret
  // must still give ann.
  for (const char* answer : {"lost", "heard"}) EXPECT_EQ(register_("new"), Json(ann)) << answer;
  // The mark has done its work once the secret "new" is tied to ann; with another secret it leads
  // to somebody else.
  EXPECT_NE(register_("thief"), Json(ann)) << "from then on";
}

TEST_F(UsersTest, AnswersWithWhatGamesRead) {
  const std::string id = Register("phone");
  // Taken before the request, so the server's time can be equal or later but not earlier.
  const int64_t before = Clock::utcNow().unixSeconds();
  // Numbers go out as texts and come back as numbers, the chest goes out as a text and comes back
  // as an object, and the two ab_ fields come back together under alphabet_progress.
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

  // The requests are listed in the order they came, registering first and the update second.
  // Bodies are shown as sent, so the level is still the text "2", but the token must be missing
  // from them.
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
  // At an equal level the later record counts, so credits fall from 100 to 7. Level 35 is behind
  // 40, so that whole record is passed over and its 900 credits with it.
  EXPECT_EQ(Update(id, R"({"level": "40", "credits": "7"})")["user"]["credits"].Int(), 7);
  EXPECT_EQ(Update(id, R"({"level": "35", "credits": "900"})")["user"]["credits"].Int(), 7);

  // What people change on the server goes out until the game has it, also when it is behind.
  AskJson("POST", "/local/users", Parse(R"({"level": 5})"));
  // The game says 40 and gets 5 all the same, together with an override_id. Until the game names
  // that id in override_taken, the answer stays the same, even when the game reports 41.
  const Json changed = Update(id, R"({"level": "40"})")["user"];
  EXPECT_EQ(changed["level"].Int(), 5);
  EXPECT_TRUE(changed["override_user_data"].Bool());
  EXPECT_EQ(Update(id, R"({"level": "41"})")["user"], changed) << "the answer may have been lost";
  const Json next =
      Json().Set("level", "6").Set("override_taken", Json().Add(changed["override_id"]));
  // With the override taken, the game's record is compared with level 5, so 6 is further and is
  // kept.
  EXPECT_EQ(Update(id, next.Write())["user"]["level"].Int(), 6);

  // A hard reset may go back from 6 to 1, and drops what the new record does not mention, here the
  // credits. The id stays.
  const Json reset = AskJson("PUT", "/api/users/" + id,
                             Parse(R"({"hard_reset": true, "user": {"level": "1"}})"))["user"];
  EXPECT_EQ(reset["level"].Int(), 1);
  EXPECT_FALSE(reset.Has("credits"));
  EXPECT_EQ(reset["id"].Text(), id);
}

TEST_F(UsersTest, TakesInPlayersItDoesNotKnow) {
  // The id was not given out by this server. The player is created under it instead of being
  // refused or renamed.
  EXPECT_EQ(Update("oldplayer", R"({"level": "9"})")["user"]["id"].Text(), "oldplayer");
  const Json users = AskJson("GET", "/local/users");
  ASSERT_EQ(users.size(), 1u);
  EXPECT_EQ(users[0]["level"].Int(), 9);
}

// An answer may get lost, so an award comes again; the game knows it by its id.
TEST_F(UsersTest, RepeatsAwardsUnderTheirId) {
  const std::string id = Register("phone");
  // Neither a player nor an award id is named: the award goes to the one who came last, and the
  // server must give it an id itself.
  AskJson("POST", "/local/users", Parse(R"({"awards": [{"kind": "coins", "amount": 100}]})"));
  const Json first = Update(id, "{}")["user"]["awards"][0];
  EXPECT_EQ(first["amount"].Int(), 100);
  EXPECT_FALSE(first["id"].Text().empty());
  // Ten days and one second. The award must come back equal in every field, its id included, or
  // the game would take it for a second one.
  AskJson("POST", "/local/clock", Parse(R"({"pass": 864001})"));
  EXPECT_EQ(Update(id, "{}")["user"]["awards"][0], first) << "however long he is away";
}

TEST_F(UsersTest, OneDeviceIsAPlayerOfItsOwnInEachGame) {
  const std::string first = Register("phone"), other = Register("tablet");
  Update(first, R"({"level": "30"})");
  Update(other, R"({"level": "3"})");
  // The same secret as for first, but under another game's path: a new id, and nothing of the
  // level 30 reached in the other game.
  const Json second = AskJson("POST", "/games/Pocketril/api/users", On("phone"))["user"];
  EXPECT_NE(second["id"].Text(), first);
  EXPECT_FALSE(second.Has("level"));

  // The path names neither game nor player, so level 200 goes to the newest one, who is in
  // Pocketril. The next request names first, and the lines below check that each change reached
  // one player and that other still has 3.
  AskJson("POST", "/local/users", Parse(R"({"level": 200})"));  // whoever came last
  AskJson("POST", "/local/users/" + first, Parse(R"({"level": 7})"));
  EXPECT_EQ(AskJson("GET", "/games/Pocketril/local/users")[0]["level"].Int(), 200);
  EXPECT_EQ(Update(first, R"({"level": "30"})")["user"]["level"].Int(), 7);
  EXPECT_EQ(Update(other, R"({"level": "3"})")["user"]["level"].Int(), 3);
  // The id exists, but not in this game, so it is answered with 404 and not created.
  EXPECT_EQ(Ask("POST", "/games/Pocketril/local/users/" + first, Parse("{}")).status, 404);
}

TEST_F(UsersTest, OtherSubjectsTakePartInASynchronisation) {
  // Constructing the object is what registers the handler. Being static, it outlives this test, so
  // answers in later tests of the same run may carry a greeting as well.
  static const Users::OnSync kGreeter("greeter", [](ServerCall& call, Json& answer) {
    answer.Set("greeting", Concat(call.player, " on ", Users::Find(call, call.player)["level"]));
  });
  // The level just sent is already stored when the handler looks the player up, which is why it
  // reads 4.
  EXPECT_EQ(Update("ann", R"({"level": 4})")["greeting"].Text(), "ann on 4");
  // A newcomer has an id by the time the handler runs but no level yet, hence "on null".
  const Json newcomer = AskJson("POST", "/api/users");
  EXPECT_EQ(newcomer["greeting"].Text(), newcomer["user"]["id"].Text() + " on null");
}

TEST_F(UsersTest, NobodyRegistersUnderAnIdThatIsNoPlayers) {
  // The second id is a space once decoded. Both are refused before a player is made, as the empty
  // list shows.
  for (const char* id : {"person-7", "%20"})
    EXPECT_EQ(Ask("PUT", Concat("/api/users/", id), Parse("{}")).status, 503) << id;
  EXPECT_TRUE(AskJson("GET", "/local/users").empty());
}

TEST_F(UsersTest, AFloodOfNewcomersKeepsOutOnlyWhoComesFromThere) {
  const std::string silent = Register("silent"), ann = Register("phone");
  Update(ann, R"({"level": 3})");
  // Tries to begin 110 games from one address, each with its own device name and spread over seven
  // games, and returns how many the server let in.
  const auto flood = [&](std::string_view wave) {
    int begun = 0;
    for (int i = 0; i < 110; ++i) {
      const std::string body = Json().Set("device", Concat(wave, i)).Write();
      begun += SendAsItStands(Concat("POST /games/Game", i % 7,
                                     "/api/users HTTP/1.1\r\nHost: 127.0.0.1:", server_->port(),
                                     "\r\nContent-Length: ", body.size(), "\r\n\r\n", body),
                              "127.0.0.9")
                   .starts_with("HTTP/1.1 200");
    }
    return begun;
  };
  // The 110 tries give each game 16 at the most, so a limit of 100 for each game would have let
  // all of them in. Stopping at 100 shows that they are counted together.
  EXPECT_EQ(flood("first "), 100) << "of all games together";
  EXPECT_FALSE(Register("another phone").empty());
  // The address has used up its newcomers, but a request about a player who exists must still be
  // answered from there.
  const std::string signsOut = Concat("DELETE /api/imports/", ann, "/login?copy=poor HTTP/1.1\r\n",
                                      "Host: 127.0.0.1:", server_->port(), "\r\n\r\n");
  EXPECT_THAT(SendAsItStands(signsOut, "127.0.0.9"), testing::StartsWith("HTTP/1.1 200"));
  EXPECT_EQ(Update(ann, R"({"level": 4})")["user"]["level"].Int(), 4);

  // One second more than ten minutes, after which the same address has its full 100 again.
  AskJson("POST", "/local/clock", Parse(R"({"pass": 601})"));
  EXPECT_EQ(flood("second "), 100) << "a little later";

  // One day and one second. Registering after that leaves two players: ann, who has reached a
  // level, and the newest, who is not a day old. The silent one, the other phone and the flood are
  // gone.
  AskJson("POST", "/local/clock", Parse(R"({"pass": 86401})"));
  Register("newest");
  const Json left = AskJson("GET", "/local/users");
  ASSERT_EQ(left.size(), 2u) << "who did nothing is forgotten";
  EXPECT_EQ(left[0]["id"].Text(), ann);
  EXPECT_TRUE(AskJson("GET", "/games/Game1/local/users").empty());
  // The game on a forgotten device still knows its id, and is taken in again under it.
  EXPECT_EQ(Update(silent, R"({"level": 2})")["user"]["id"].Text(), silent) << "and may come back";
}

TEST_F(UsersTest, WhoIsForgottenLeavesNoMembership) {
  // Looking at the clubs is enough to become a member, and the number returned is that of the
  // membership.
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
  // The two are ann and the other phone. The silent player's membership has to go with the player,
  // or it would stay in a club with nobody behind it.
  EXPECT_EQ(database.Run("SELECT id FROM club_members WHERE player != ''").size(), 2u);
  EXPECT_EQ(lookAtClubs(ann), hers);
  EXPECT_EQ(Update(silent, R"({"level": 2})")["user"]["id"].Text(), silent);
  // Who comes back joins anew, with a number above ann's, so no membership still in use is handed
  // out twice.
  EXPECT_GT(lookAtClubs(silent), hers);
}

TEST_F(UsersTest, NothingIsKeptForAGameThatNobodyPlays) {
  // Reading from a game without players is answered as usual, but must not create its clubs or
  // leagues on the way.
  for (const char* path :
       {"api/league/clubs?user_id=x", "api/league/clubs/1/ranks", "social/x/friends"})
    EXPECT_EQ(Ask("GET", Concat("/games/Madeup/", path)).status, 200);
  // A game's name of 51 characters is refused, so this request leaves no user either.
  const std::string longName(51, 'a');
  EXPECT_EQ(Ask("POST", Concat("/games/", longName, "/api/users"), Parse("{}")).status, 503);
  Database database(folder_ + "/data/server.db");
  for (const char* table : {"clubs", "leagues", "people_since", "users"})
    EXPECT_TRUE(database.Run(Concat("SELECT game FROM ", table)).empty()) << table;
}

// ---- the copy of the save ----

class SavesOnServerTest : public ServerTest {
 protected:
  // The least that the server accepts as a save: without player_client_created, or with level 0,
  // it is turned down.
  static Json Copy(int level, const Json& texts = Json::EmptyObject()) {
    return Json()
        .Set("whole", Json().Set("player_client_created", 1).Set("player_level", level))
        .Set("texts", texts);
  }
  // The names in buildsOn are separated by spaces. The copy is written out first, so it travels as
  // a text inside the request.
  static Json Save(const char* name, const char* buildsOn, const Json& copy) {
    return Json()
        .Set("name", name)
        .Set("builds_on", JsonList(Split(buildsOn, " ")))
        .Set("copy", copy.Write());
  }
  // Takes the changes as a text and not as Json, so that tests can also send what cannot be
  // parsed.
  static Json Changes(const char* name, const char* buildsOn, std::string_view changes) {
    Json save = Save(name, buildsOn, {});
    save.Remove("copy");
    return save.Set("changes", changes);
  }
  Json Send(const Json& save, const Json& user = Json::EmptyObject()) {
    return AskJson("PUT", "/api/users/" + ann_, Json().Set("save", save).Set("user", user));
  }
  // The level of the copy that comes back; 0 for none.
  static int LevelOf(const Json& answer) {
    // Without a copy "{}" is parsed instead, and the missing level reads as 0.
    return Parse(answer["save"]["copy"].Text("{}"))["whole"]["player_level"].Int();
  }
  // Registers the phone once more, as a new installation would, and so sees the save that the
  // server would hand out.
  int LevelForNewDevice() { return LevelOf(AskJson("POST", "/api/users", On("phone"))); }

  // Initialised after the constructor of ServerTest but before any SetUp, so Register has to work
  // at that point.
  const std::string ann_ = Register("phone");
};

TEST_F(SavesOnServerTest, WhoDoesNotBuildOnTheLastSaveJoinsItFirst) {
  EXPECT_TRUE(Send(Save("phone1", "", Copy(5)))["save_kept"].Bool());
  // phone2 never arrived. Because the game names it along with phone1, the server still finds its
  // last save among them and need not send it back.
  EXPECT_TRUE(Send(Save("phone3", "phone1 phone2", Copy(5)))["save_kept"].Bool())
      << "the second one got lost";
  // The tablet knows phone1 while the last save is phone3, so its own is not kept and it gets
  // phone3 to join. Having done so, it may build on phone3 below.
  const Json faster = Send(Save("tablet1", "phone1", Copy(9)), Json().Set("level", 9));
  EXPECT_FALSE(faster["save_kept"].Bool());
  EXPECT_EQ(faster["save"]["name"].Text(), "phone3");
  EXPECT_EQ(LevelOf(faster), 5);
  EXPECT_FALSE(faster["user"].Has("level")) << "nothing comes beside it";
  EXPECT_TRUE(Send(Save("tablet2", "phone3", Copy(9)))["save_kept"].Bool());

  const Json after = Send(Save("tablet3", "tablet2", Copy(9)), Json().Set("credits", 80));
  EXPECT_FALSE(after["user"].Has("credits")) << "the game has just said it";
  const Json anew = AskJson("POST", "/api/users", On("phone"));
  EXPECT_EQ(LevelOf(anew), 9);
  EXPECT_EQ(anew["user"], Json().Set("id", ann_)) << "a balance beside the save would count twice";
  // The reset takes the save away as well, so a new installation begins with nothing.
  AskJson("PUT", "/api/users/" + ann_, Json().Set("hard_reset", true));
  EXPECT_EQ(LevelForNewDevice(), 0);
}

TEST_F(SavesOnServerTest, ACopyWithWhichNobodyCanBeginIsNotKept) {
  Send(Save("a", "", Copy(5)));
  Json unborn = Copy(9);
  unborn.Edit("whole").Remove("player_client_created");
  const std::string costly = Concat("[0", std::string(200'000, ','), "]");
  // No creation field, level 0, and two copies that are a bare text instead of an object, the last
  // with 200,000 commas.
  for (const Json& copy : {unborn, Copy(0), Json("damaged"), Json(costly)}) {
    const Json answer = Send(Save("b", "a", copy), Json().Set("gems", 9));
    // The save did build on the last one, so there is nothing to join and none is sent back. It is
    // just not kept, and the copy at level 5 stays.
    EXPECT_FALSE(answer["save_kept"].Bool() || answer.Has("save"));
    EXPECT_EQ(LevelForNewDevice(), 5);
  }
}

TEST_F(SavesOnServerTest, WhatHasChangedSinceTheLastOneIsEnough) {
  const auto kept = [this](const Json& save) { return Send(save)["save_kept"].Bool(); };
  const auto copy = [this] {
    const Json anew = AskJson("POST", "/api/users", On("phone"));
    return Parse(anew["save"]["copy"].Text());
  };
  EXPECT_FALSE(kept(Changes("a", "", R"({"whole": {"player_level": 5}})"))) << "since what?";
  kept(Save("a", "", Copy(5, Parse(R"({"coins": "5", "word": "CAT", "note": "x"})"))));
  EXPECT_TRUE(
      kept(Changes("b", "a", R"({"whole": {"player_level": 6}, "texts": {"coins": "7"}})")));
  // The save c never arrived, but b is named too. A null removes its key, so the word leaves the
  // texts and now stands among the secrets, and the note is gone.
  EXPECT_TRUE(kept(Changes(
      "d", "b c", R"({"secrets": {"word": "DOG"}, "texts": {"word": null, "note": null}})")));
  const Json now = Copy(6, Parse(R"({"coins": "7"})")).Set("secrets", Parse(R"({"word": "DOG"})"));
  EXPECT_EQ(copy(), now);

  // Changes from b would skip what d brought, so they are refused like a whole save, and d comes
  // back to be joined.
  const Json late = Send(Changes("e", "b", R"({"texts": {"coins": "9"}})"));
  EXPECT_EQ(late["save"]["name"].Text(), "d") << "another device was faster";
  // Level 0, a null that would remove the level, no JSON, a list and an empty text. None may touch
  // what is stored, which is compared afterwards.
  for (const char* const rubbish : {R"({"whole": {"player_level": 0}})",
                                    R"({"whole": {"player_level": null}})", "damaged", "[]", ""})
    EXPECT_FALSE(kept(Changes("e", "d", rubbish))) << rubbish;
  EXPECT_EQ(copy(), now);
  EXPECT_TRUE(kept(Save("f", "d", Copy(7))));
  EXPECT_EQ(copy(), Copy(7)) << "nothing of before is left";

  std::string last = "f";
  // Sends 62 changes in a row, each building on the one before. One refusal would break the chain
  // for all that follow, so the loop stops at the first.
  for (int level = 8; level < 70; ++level) {
    const std::string name = ToText(level), before = std::exchange(last, name);
    const Json changes = Json().Set("whole", Json().Set("player_level", level));
    ASSERT_TRUE(kept(Changes(name.c_str(), before.c_str(), changes.Write())));
  }
  EXPECT_EQ(copy(), Copy(69));
}

TEST_F(SavesOnServerTest, ChangesAddUpToNoMoreThanAWholeSaveMayHold) {
  Send(Save("0", "", Copy(5)));
  // Save number n builds on n - 1 and adds one text of the given size under its own key, so the
  // sizes add up. A refused number is free to be used again.
  const auto add = [this](int number, size_t size, char what) {
    const std::string name = ToText(number), before = ToText(number - 1);
    const Json texts = Json().Set(name, std::string(size, what));
    return Send(Changes(name.c_str(), before.c_str(),
                        Json().Set("texts", texts).Write()))["save_kept"]
        .Bool();
  };
  EXPECT_TRUE(add(1, 60'000, ','));
  // Each 60,000 commas would pass alone; the 120,000 together do not, although they stand inside
  // texts. Length has its own limit: two texts of 1,500,000 letters fit, a third does not.
  EXPECT_FALSE(add(2, 60'000, ','));
  EXPECT_TRUE(add(2, 1'500'000, 'a'));
  EXPECT_TRUE(add(3, 1'500'000, 'a'));
  EXPECT_FALSE(add(4, 1'500'000, 'a'));
  EXPECT_TRUE(Send(Save("4", "3", Copy(5)))["save_kept"].Bool()) << "the whole may be smaller";
}

TEST_F(SavesOnServerTest, AnAwardComesUntilASaveHasIt) {
  AskJson("POST", "/local/users/" + ann_,
          Parse(R"({"awards": [{"id": "prize", "kind": "gems", "amount": 5}]})"));
  // Returns how many awards the answer still carries.
  const auto send = [&](const Json& save, const char* received) {
    const Json body = Json().Set("save", save).Set("awards_received", Parse(received));
    return AskJson("PUT", "/api/users/" + ann_, body)["user"]["awards"].size();
  };
  EXPECT_EQ(send(Save("a", "", Copy(5)), "[]"), 1u);
  // The copy at level 0 is refused, so the receipt sent with it does not count: that award is in
  // no save the server has. Sent again with a good copy, it does.
  EXPECT_EQ(send(Save("b", "a", Copy(0)), R"(["prize"])"), 1u) << "not kept";
  EXPECT_EQ(send(Save("b", "a", Copy(5)), R"(["prize"])"), 0u);
  EXPECT_EQ(send(Save("c", "b", Copy(5)), "[]"), 0u);
}

TEST_F(SavesOnServerTest, WhatSomebodySetsArrivesAloneAndCostsNothingElse) {
  Send(Save("a", "", Copy(5)), Parse(R"({"level": 5, "credits": 100, "gems": 7})"));
  AskJson("POST", "/local/users/" + ann_, Parse(R"({"gems": 99})"));
  const Json won = Parse(R"({"level": 6, "credits": 130, "gems": 7})");
  // The answer carries the gems set on the server and leaves out credits and level, which the game
  // has just reported itself.
  const Json user = Send(Save("b", "a", Copy(6)), won)["user"];
  EXPECT_EQ(user["gems"].Int(), 99);
  EXPECT_TRUE(user["override_user_data"].Bool());
  EXPECT_FALSE(user.Has("credits") || user.Has("level"));
  EXPECT_EQ(LevelForNewDevice(), 6) << "the level was kept";

  Json taken = won;
  // Naming the override_id ends the sending of the 99 gems.
  taken.Set("gems", 99).Set("override_taken", Json().Add(user["override_id"]));
  EXPECT_FALSE(Send(Save("c", "b", Copy(6)), taken)["user"].Has("gems"));

  AskJson("POST", "/local/users/" + ann_, Parse(R"({"level": 2})"));
  const Json back = Send(Save("d", "c", Copy(6)), won)["user"];
  taken.Set("level", 2).Set("override_taken", Json().Add(back["override_id"]));
  // Level 2 is behind the 6 kept before, but it was set on the server and the save names that
  // override, so it is accepted.
  EXPECT_TRUE(Send(Save("e", "d", Copy(2)), taken)["save_kept"].Bool()) << "a step back, too";
}
