/*
 * Tests the forests that players plant, raid and attack, through the HTTP routes that the game
 * uses. Settle gives a device a forest with known contents; the tests then let rivals act on it,
 * move the clock and compare what the owner reads back. Much of it turns on the blows count: the
 * owner's game sends the number of blows it knows of, and the server takes off whatever that game
 * has not yet seen. Seeded people strike too while time passes, so reading a forest can bring
 * losses with it.
 */
#include "tests/server/ServerTest.h"

namespace {

class ForestsTest : public ServerTest {
 protected:
  struct Owner {
    std::string user;
    int id = 0;
  };

  // A GET has no body, so the user id goes into the query, after "&" if the path already has a
  // query and after "?" if not. Other methods carry it in the body.
  Json Call(const Owner& who, const std::string& method, const std::string& path,
            std::string_view body = "{}") {
    const std::string url = "/api/words/forests" + path;
    if (method == "GET")
      return AskJson(method, Concat(url, Contains(url, "?") ? "&" : "?", "user_id=", who.user));
    return AskJson(method, url, Parse(body).Set("user_id", who.user));
  }
  // The query can carry the revision of the update and the blows that the game knows of.
  Json Push(const Owner& who, std::string_view body, std::string_view query = "") {
    return Call(who, "PUT", Concat("/", who.id, query), body)["myself"];
  }
  Json Myself(const Owner& who) { return Call(who, "GET", Concat("/", who.id))["myself"]; }
  // In forest 5, with two of three trees and 600 acorns.
  Owner Settle(const std::string& device, int shields = 0) {
    Owner who{Register(device)};
    who.id = Call(who, "POST", "/")["myself"]["id"].Int();
    Push(who, Concat(R"({"level": 5, "acorns": 600, "map": {"area": [[{"id": 0, "status": 1},
                         {"id": 1, "status": 1}, {"id": 2}]]}, "shields": )",
                     shields, "}"));
    return who;
  }
  Json BeginRaid(const Owner& who, const Owner& victim) {
    return Call(who, "POST", "/raid/",
                Concat(R"({"receiver_forest_id": )", victim.id, "}"))["raid"];
  }
  Json EndRaid(const Owner& who, const Json& raid, std::string_view picks) {
    return Call(who, "PUT", "/raid/" + raid["id"].Text(),
                Concat(R"({"selected_option_indexes": ")", picks, "\"}"));
  }
  // True only when the rival stands first in the pool; further down counts as not offered.
  bool Offered(const Owner& who, std::string_view pool, const Owner& rival) {
    const Json reply = Call(who, "GET", Concat("/", pool, "/pool?acorns=162&base_level=5"));
    EXPECT_EQ(reply["pool"].size(), 10u);
    return reply["pool"][size_t{0}]["id"].Int() == rival.id;
  }
  void Pass(int hours) { AskJson("POST", "/local/clock", Json().Set("pass", hours * 3600)); }
};

TEST_F(ForestsTest, APlayerHasOneForestAndNobodyElseMayTouchIt) {
  const Owner ann = Settle("ann"), bob = Settle("bob");
  // A second POST returns the forest that exists and ignores the map sent along, so the three
  // trees stay.
  const Json again = Call(ann, "POST", "/", R"({"map": {"area": [[{"id": 0}]]}})")["myself"];
  EXPECT_EQ(again["id"].Int(), ann.id);
  EXPECT_EQ(again["map"]["area"][size_t{0}].size(), 3u);

  const std::string hers = Concat("/api/words/forests/", ann.id);
  // With Bob's id, Ann's forest is answered like one that does not exist, and her 600 acorns stay
  // as they were.
  for (const std::string& path : {hers, hers + "/reset"})
    EXPECT_EQ(Ask("PUT", path, Json().Set("user_id", bob.user).Set("acorns", 0)).status, 404);
  EXPECT_EQ(Ask("POST", "/api/words/forests/", Json().Set("user_id", "nobody")).status, 404);
  EXPECT_EQ(Myself(ann)["acorns"].Int(), 600);
}

TEST_F(ForestsTest, ARaidTakesWhatWasDugUpOnceAndAnUnawareUpdateDoesNotGiveItBack) {
  const Owner ann = Settle("ann"), bob = Settle("bob");
  EXPECT_TRUE(Offered(bob, "raid", ann));
  const Json raid = BeginRaid(bob, ann);
  // The four prizes are known once the raid is opened, and the picks sent at its end are indexes
  // into them.
  const auto prizes = Split(raid["chest_options"].Text(), "|");
  ASSERT_EQ(prizes.size(), 4u);
  const int found = Json(prizes[2]).Int() + Json(prizes[0]).Int() + Json(prizes[3]).Int();

  // Refused are a repeated pick, a fourth pick, an index past the last prize and something that is
  // no number. None of them uses up the raid, since the proper picks still succeed afterwards.
  for (const char* picks : {"0|0|0", "0|1|2|3", "4", "x"})
    EXPECT_FALSE(EndRaid(bob, raid, picks)["success"].Bool()) << picks;
  // Only the raider can end the raid, not its victim.
  EXPECT_FALSE(EndRaid(ann, raid, "0")["success"].Bool());
  EXPECT_TRUE(EndRaid(bob, raid, "2|0|3")["success"].Bool());
  EXPECT_FALSE(EndRaid(bob, raid, "2|0|3")["success"].Bool());
  EXPECT_FALSE(Offered(bob, "raid", ann));

  // With blows=0 Ann's game has not heard of the raid, so the loot is taken off the 700 it
  // reports.
  const Json after = Push(ann, R"({"acorns": 700})", "?revision=5&blows=0");
  EXPECT_EQ(after["acorns"].Int(), 700 - found);
  EXPECT_TRUE(Contains(after["news"][size_t{0}]["msg"].Text(), Concat(" stole ", found, " ")));
  // With blows=1 the game has reckoned with the raid already, so its 500 stand as sent.
  EXPECT_EQ(Push(ann, R"({"acorns": 500})", "?revision=7&blows=1")["acorns"].Int(), 500);
  // Revision 6 arrives after 7 and is therefore out of date, so its 900 are dropped.
  EXPECT_EQ(Push(ann, R"({"acorns": 900})", "?revision=6&blows=1")["acorns"].Int(), 500);
}

TEST_F(ForestsTest, AShieldHoldsOnceWhateverTheAttackerSaysAndRevengeIsTakenOnce) {
  const Owner ann = Settle("ann", 1), bob = Settle("bob");
  // The request claims success, but the return value is what the server decided.
  const auto attack = [&](const Owner& who, const Owner& victim) {
    return Call(who, "POST", Concat("/attack/", victim.id),
                R"({"tree_id": 1, "auto_success": true})")["felled"]
        .Bool();
  };
  EXPECT_FALSE(attack(bob, ann));
  EXPECT_FALSE(attack(bob, ann)) << "not twice within an hour";
  Pass(1);
  EXPECT_TRUE(attack(bob, ann));
  const Json hers = Myself(ann);
  // Two blows are booked, one for the shield and one for the tree. The attack that came too early
  // is not counted.
  EXPECT_EQ(hers["losses"], Parse(R"({"blows": 2, "acorns": 0, "shields": 1, "trees": 1})"));
  EXPECT_EQ(hers["attacks_to_apply"].Int(), 1);
  // Status 2 marks a tree that was felled, where 1 is one that stands.
  EXPECT_EQ(hers["map"]["area"][size_t{0}][1]["status"].Int(), 2);
  EXPECT_NE(hers["news"][size_t{0}]["time"], hers["news"][1]["time"]);

  Pass(1);
  const std::string revenges = Concat("/", ann.id, "/revenges/");
  const Json list = Call(ann, "GET", revenges)["revenges"];
  // Bob struck twice, yet Ann gets one revenge, and taking it empties the list.
  ASSERT_EQ(list.size(), 1u);
  EXPECT_TRUE(list[size_t{0}]["offline"].Bool());
  EXPECT_TRUE(attack(ann, bob));
  EXPECT_TRUE(Call(ann, "GET", revenges)["revenges"].empty());
}

TEST_F(ForestsTest, WhoeverStaysAwayIsVisitedWithinBoundsButANewcomerIsLeftAlone) {
  std::vector<Owner> away;
  for (const char* device : {"a", "b", "c", "d"}) away.push_back(Settle(device));
  const Owner newcomer = Settle("new");
  // The level of 3, against 5 for the others, is what makes this one a newcomer.
  Push(newcomer, R"({"level": 3})");
  Pass(24 * 30);
  int blows = 0;
  for (const Owner& who : away) {
    const Json mine = Myself(who);
    blows += mine["losses"]["blows"].Int();
    // A month away costs at most three raids and half of the 600 acorns, and what is missing must
    // be booked as lost.
    EXPECT_LE(mine["raids_received_count"].Int(), 3);
    EXPECT_GE(mine["acorns"].Int(), 300);
    EXPECT_EQ(mine["acorns"].Int() + mine["losses"]["acorns"].Int(), 600);
    // A second look must not add new losses.
    EXPECT_EQ(Myself(who)["losses"], mine["losses"]);
  }
  EXPECT_GT(blows, 0);
  EXPECT_EQ(Myself(newcomer)["losses"]["blows"].Int(), 0);
  EXPECT_FALSE(Offered(away[0], "raid", newcomer));
}

// Half a tree's price a day, and a felled one costs half.
TEST_F(ForestsTest, WhoCanPlantLittleGetsOnAllTheSame) {
  const Owner ann = Settle("ann");
  int standing = 0, spent = 0;
  for (int day = 0; day < 40; ++day) {
    Pass(24);
    // For an owner who has a forest already, POST returns it as it is now, with the damage of the
    // past day.
    const Json mine = Call(ann, "POST", "/")["myself"];
    Json spots = Json::EmptyArray();
    bool rich = true;
    standing = 0;
    for (int id = 0; id < 20; ++id) {
      int status = mine["map"]["area"][size_t{0}][static_cast<size_t>(id)]["status"].Int();
      // The exchange clears rich at the first tree that does not stand, so one tree a day gets the
      // money. A felled one is replaced at once. An empty spot needs two payments: the first makes
      // spent 1 and plants nothing, the second makes it 2 and plants.
      if (status != 1 && std::exchange(rich, false) && (status == 2 || ++spent % 2 == 0))
        status = 1;
      standing += status == 1;
      spots.Add(Json().Set("id", id).Set("status", status));
    }
    // Sending back the blows just read tells the server that this map already includes them;
    // otherwise trees replaced here could be taken off again.
    Push(ann, Json().Set("level", 15).Set("map", Json().Set("area", Json().Add(spots))).Write(),
         Concat("?blows=", mine["losses"]["blows"]));
  }
  // Makes sure that trees were really lost, so that the count of standing ones means something.
  EXPECT_GT(Myself(ann)["losses"]["trees"].Int(), 2);
  EXPECT_GT(standing, 11);
}

TEST_F(ForestsTest, WhatSeededPeopleDidByAClockThatWasAheadNeverWas) {
  const Owner ann = Settle("ann", 1), bob = Settle("bob");
  // The time is kept so that the clock can be set back to it after the jump of 30 days.
  const Json before = Myself(ann), start = AskJson("GET", "/local/clock")["now"];
  Pass(24 * 30);
  // The first blow is a raid and the other two are attacks, enough to use up the one shield.
  for (int blow = 0; blow < 3; ++blow)
    AskJson("POST", Concat("/local/forests/", ann.id, blow == 0 ? "/raid" : "/attack"));
  // Bob is a real player, so unlike the blows of seeded people his raid must outlast the clock's
  // return.
  EndRaid(bob, BeginRaid(bob, ann), "0|1|2");
  const Json ahead = Myself(ann);
  EXPECT_LT(ahead["acorns"].Int(), before["acorns"].Int());
  EXPECT_EQ(ahead["shields"].Int(), 0);

  AskJson("POST", "/local/clock", Json().Set("now", start));
  const Json now = Myself(ann);
  const int stolen = now["losses"]["acorns"].Int();  // by Bob
  EXPECT_EQ(now["acorns"].Int(), before["acorns"].Int() - stolen);
  EXPECT_EQ(now["shields"].Int(), 1);
  EXPECT_EQ(now["map"], before["map"]);
  EXPECT_EQ(now["losses"]["trees"].Int() + now["losses"]["shields"].Int(), 0);
  // The blows count goes up even though losses are taken back. A game that knows the old count
  // would otherwise not notice that its forest had changed.
  EXPECT_GT(now["losses"]["blows"].Int(), ahead["losses"]["blows"].Int()) << "the game sees it";
  EXPECT_EQ(now["news"].size(), 1u);
  // Reading once more must not give anything back a second time.
  EXPECT_EQ(Myself(ann)["losses"], now["losses"]);
}

TEST_F(ForestsTest, AFinishedForestLosesNoTreeUnlessItIsTheLast) {
  const Owner ann = Settle("ann"), bob = Settle("bob");
  // Plants a forest of a single standing tree, which makes it finished, and checks that the pool
  // and the attack agree: whoever is not offered cannot be hit either.
  const auto felled = [&](int forest) {
    Push(ann, Concat(R"({"map": {"area": [[{"id": 0, "status": 1}]]}, "level": )", forest, "}"));
    const bool offered = Offered(bob, "attack", ann);
    EXPECT_EQ(Call(bob, "POST", Concat("/attack/", ann.id))["felled"].Bool(), offered);
    return offered;
  };
  EXPECT_FALSE(felled(5));
  Pass(48);
  // Seeded people had two days for it and felled nothing either.
  EXPECT_EQ(Myself(ann)["losses"]["trees"].Int(), 0);
  // Forest 50 is the last one, so being finished no longer protects it.
  EXPECT_TRUE(felled(50));
}

TEST_F(ForestsTest, WhoCameByACodeIsAFriend) {
  const Owner ann = Settle("ann"), bob = Settle("bob"), eve = Settle("eve");
  const Json profile = AskJson("POST", "/api/word/profiles", Json().Set("id", ann.user));
  const Json& code = profile["profile"]["m_id"];
  AskJson("POST", "/api/recruits", Json().Set("id", bob.user).Set("amb_code", code));
  // Adds one seeded recruit for Ann, so she has two friends, with Bob first.
  AskJson("POST", "/local/recruits", Json().Set("id", ann.user).Set("count", 1));
  const auto friends = [&](const Owner& owner) {
    // The fbids value is an empty JSON list in URL form, so friends found here come from codes
    // alone.
    return Call(owner, "GET", "/attack/friends/?fbids=%5B%5D")["friends"];
  };
  ASSERT_EQ(friends(ann).size(), 2u);
  EXPECT_EQ(friends(ann)[size_t{0}]["id"].Int(), bob.id);
  // Friendship goes both ways: Bob, who used the code, sees Ann as well.
  ASSERT_EQ(friends(bob).size(), 1u);
  EXPECT_EQ(friends(bob)[size_t{0}]["id"].Int(), ann.id);
  EXPECT_TRUE(friends(eve).empty());
}

TEST_F(ForestsTest, FriendsAreFoundByTheirIdsOnTheSocialNetwork) {
  const Owner ann = Settle("ann"), bob = Settle("bob");
  Push(bob, R"({"fbid": "77"})");
  const Json seeded = AskJson("GET", "/social/1/friends")["data"][size_t{0}];
  // Three ids go out and two friends come back, since the empty one must match nobody, not even
  // players who have no id on the network.
  const std::string ids = Json().Add("77").Add(seeded["id"]).Add("").Write();
  const Json friends = Call(ann, "GET", "/attack/friends/?fbids=" + EscapeUrl(ids))["friends"];
  ASSERT_EQ(friends.size(), 2u);
  EXPECT_EQ(friends[size_t{0}]["id"].Int(), bob.id);
  // The reply does not hand out a friend's id on the social network.
  EXPECT_FALSE(friends[size_t{0}].Has("fbid"));
  EXPECT_EQ(friends[1]["name"], seeded["name"]);
}

}  // namespace
