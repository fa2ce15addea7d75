/*
 * Plays clubs through the server's HTTP interface: who may do what, how people get in, gifts,
 * points, weekly seasons, seeded people who act by themselves, and clocks that go wrong. The
 * fixture sets the server's clock to noon of 5 March 2031, and the tests move it on with Pass or
 * set it outright, so that weeks go by at once. As signs a request with both ids of a Gamer, and
 * most helpers build on it. Since the state lives in the server, a Start in mid-test shows what
 * survives a restart.
 */
#include "tests/server/ServerTest.h"

#include <gmock/gmock.h>
#include <map>
#include <set>

using testing::HasSubstr;

namespace {

constexpr int kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;
// Ids of clubs that a new server already has. The tests count on the first letting anyone in, the
// second asking for a vip level and the third taking people by request alone.
constexpr int kOpenClub = 1, kDemandingClub = 4, kPrivateClub = 6;

// A player has two ids: the text id of the account and the number of the membership in the league.
// The server wants both to belong together; a membership id alone opens nothing.
struct Gamer {
  std::string user;
  int id;
};

class ClubsTest : public ServerTest {
 protected:
  // The base class has started the server by now, so its clock can be set. The fixed day is what
  // lets tests expect texts such as "Mar 5".
  ClubsTest() { AskJson("POST", "/local/clock", Parse(R"({"now": "2031-03-05T12:00:00Z"})")); }

  Gamer Arrive(const std::string& name) {
    const std::string user = Register(name);
    // As can't be used yet, since it needs the membership id that this first question brings.
    const Gamer gamer{user,
                      AskJson("GET", "/api/league/clubs/?user_id=" + user)["myself"]["id"].Int()};
    As(gamer, "PUT", Concat("memberships/", gamer.id), Json().Set("name", name));
    return gamer;
  }
  // Who has won no level is forgotten after a day.
  Gamer Settle(const std::string& name) {
    const Gamer gamer = Arrive(name);
    Update(gamer.user, R"({"level": 9})");
    return gamer;
  }
  // The ids are set last, so they replace any values of the same name from the test. POST and PUT
  // carry the values as a JSON body, the other methods as a query.
  Json As(const Gamer& gamer, const std::string& method, const std::string& path,
          Json values = {}) {
    values.Set("membership_id", gamer.id).Set("user_id", gamer.user);
    if (method == "POST" || method == "PUT") return AskJson(method, "/api/league/" + path, values);
    std::string query;
    // Values go in without escaping, so they must hold no space, & or #. For example, q with sTILL
    // becomes "q=sTILL&".
    for (const auto& [name, value] : values.Members())
      query += Concat(name, "=", value.Text(), "&");
    return AskJson(method, Concat("/api/league/", path, "?", query));
  }
  Json InClub(const Gamer& gamer, const std::string& method, int club, const std::string& rest,
              Json values = {}) {
    return As(gamer, method, Concat("clubs/", club, "/", rest), values);
  }
  Json Me(const Gamer& gamer) { return As(gamer, "GET", "clubs/")["myself"]; }
  int Found(const Gamer& gamer, std::string_view name, bool closed = false) {
    const Json club = Json().Set("name", name).Set("private", closed);
    return As(gamer, "POST", "clubs/", Json().Set("guild", club))["guild"]["id"].Int();
  }
  Json Earn(const Gamer& gamer, int points) {
    return As(gamer, "POST", "clubs/non_club_points", Json().Set("points", points));
  }
  std::vector<std::string> Wall(const Gamer& gamer, int club, const char* which = "chat") {
    // Kept in a variable because the loop walks a part of it, which might not outlive a temporary.
    const Json answer = InClub(gamer, "GET", club, "chat/");
    std::vector<std::string> lines;
    for (const Json& line : answer[which]) lines.push_back(line.Text());
    return lines;
  }
  void Pass(int seconds) { AskJson("POST", "/local/clock", Json().Set("pass", seconds)); }
  // The first error, or "ok" when there is none. Refusals arrive with a successful HTTP status, or
  // AskJson would fail the test, so this text is what tells them apart.
  static std::string Outcome(const Json& answer) { return answer["errors"][size_t{0}].Text("ok"); }
};

TEST_F(ClubsTest, RolesDecideWhoMayDoWhat) {
  const Gamer leader = Arrive("Lea"), deputy = Arrive("Dep"), other = Arrive("Oda"),
              plain = Arrive("Pat"), stranger = Arrive("Sam");
  const int club = Found(leader, "Ours");
  for (const Gamer& gamer : {deputy, other, plain}) InClub(gamer, "POST", club, "join/");
  const auto appoint = [](const Gamer& whom) {
    return Json().Set("co_leader_membership_id", whom.id);
  };
  const auto remove = [](const Gamer& whom) {
    return Json().Set("membership_id_to_remove", whom.id);
  };
  const auto rename = [](const char* name) {
    return Json().Set("guild", Json().Set("name", name));
  };
  // Three who claim a membership that isn't theirs to use: a seeded one without an account, the
  // leader's without an account, and the leader's with the account of Pat. Each has to be turned
  // away as Forbidden.
  const Gamer seeded{"", 1}, nameless{"", leader.id}, impostor{plain.user, leader.id};

  // The steps run in this order on one club, and later ones rest on earlier ones. Dep must be
  // appointed before he can remove Pat, and Oda too before the test can show that one deputy can't
  // remove another. The leader's own leaving comes last, as nobody could act as leader after it.
  const struct {
    const Gamer& who;
    const char *method, *path;
    Json values;
    const char* outcome;
  } steps[] = {
      {plain, "POST", "co_leaders/", appoint(plain), "Not allowed"},
      {leader, "POST", "co_leaders/", appoint(stranger), "Member not found"},
      {leader, "DELETE", "co_leaders/", appoint(leader), "Not allowed"},
      {leader, "POST", "co_leaders/", appoint(deputy), "ok"},
      {leader, "POST", "co_leaders/", appoint(other), "ok"},
      {deputy, "DELETE", "co_leaders/", appoint(other), "Not allowed"},
      {deputy, "PUT", "", rename("Mine"), "Not allowed"},
      {leader, "PUT", "", rename("night OWLS"), "Name is taken"},
      {leader, "PUT", "", rename(" "), "Name is not allowed"},
      {leader, "PUT", "", rename("Still Ours"), "ok"},
      {stranger, "POST", "chat/", Json().Set("message", "Hi"), "Forbidden"},
      {stranger, "DELETE", "members/", remove(plain), "Forbidden"},
      {seeded, "POST", "join/", {}, "Forbidden"},
      {nameless, "DELETE", "members/", remove(plain), "Forbidden"},
      {impostor, "DELETE", "members/", remove(deputy), "Forbidden"},
      {plain, "DELETE", "members/", remove(deputy), "Not allowed"},
      {deputy, "DELETE", "members/", remove(other), "Not allowed"},
      {deputy, "DELETE", "members/", remove(leader), "Not allowed"},
      {deputy, "DELETE", "members/", remove(plain), "ok"},
      {leader, "DELETE", "members/", remove(other), "ok"},
      {leader, "DELETE", "members/", remove(leader), "ok"},
  };
  for (int n = 0; const auto& step : steps)
    EXPECT_EQ(Outcome(InClub(step.who, step.method, club, step.path, step.values)), step.outcome)
        << n++;

  // From here on the answers come from a server that has read everything back from disk.
  Start();
  // -1 stands for being in no club.
  EXPECT_EQ(Me(plain)["guild_id"].Int(), -1);
  EXPECT_TRUE(Wall(plain, club).empty());
  // Pat, Oda and the leader are gone by now, so Dep is the last member and has to be the leader.
  EXPECT_TRUE(Me(deputy)["leader"].Bool()) << "somebody takes over";
  EXPECT_THAT(Wall(deputy, club, "log"), testing::Contains("Mar 5|Pat was removed by Dep"));
  EXPECT_EQ(As(plain, "GET", "clubs/search/", Json().Set("q", "sTILL"))["guilds"].size(), 1u);
  // When the last member leaves, the club ends with him, and joining it finds nothing.
  InClub(deputy, "DELETE", club, "members/", remove(deputy));
  EXPECT_EQ(Outcome(InClub(plain, "POST", club, "join/")), "Club not found");
}

TEST_F(ClubsTest, ADeviceThatHasNotHeardOfANewNamePutsNoOldOneBack) {
  const Gamer ann = Arrive("Ann");
  // Sends a name and a picture, each with the time of its change, and gives back what the server
  // then holds, as "Bea 3". The time of the picture stays the same in all calls.
  const auto tell = [&](const char* name, const char* changed, int picture) {
    const Json me = As(ann, "PUT", Concat("memberships/", ann.id),
                       Json()
                           .Set("name", name)
                           .Set("name_changed", changed)
                           .Set("avatar", picture)
                           .Set("avatar_changed", "2031-03-04T12:00:00Z"))["myself"];
    return Concat(me["name"].Text(), " ", me["avatar"].Int());
  };
  EXPECT_EQ(tell("Bea", "2031-03-04T12:00:01Z", 3), "Bea 3");
  // The name is a second older than Bea and loses. The picture has the same time as the one before
  // and still wins, so name and picture are weighed apart, and a tie goes to the newcomer.
  EXPECT_EQ(tell("Ann", "2031-03-04T12:00:00Z", 4), "Bea 4") << "the picture is new";
  Start();
  EXPECT_EQ(tell("Ann", "2031-03-04T12:00:00.9Z", 4), "Bea 4");
  EXPECT_EQ(tell("Cis", "2031-03-04T12:00:01.1Z", 4), "Cis 4");
  // Both times are years ahead of the server's 2031. If the one of 2040 were held to, no honest
  // change would get through until then, so the earlier 2039 has to win against it.
  tell("Dee", "2040-03-04T12:00:00Z", 4);
  EXPECT_EQ(tell("Eve", "2039-03-04T12:00:00Z", 4), "Eve 4") << "no clock that was ahead holds";
}

TEST_F(ClubsTest, DoorsOpenByRequirementRequestOrInvitation) {
  const Gamer ann = Arrive("Ann"), bob = Arrive("Bob"), cem = Arrive("Cem");
  EXPECT_EQ(Outcome(InClub(ann, "POST", kDemandingClub, "join/")), "Vip level required");
  // The golden currency reported here is what lifts Ann to the level that the club demands.
  As(ann, "PUT", Concat("memberships/", ann.id), Json().Set("golden_currency", 500));
  EXPECT_EQ(Outcome(InClub(ann, "POST", kDemandingClub, "join/")), "ok");

  EXPECT_EQ(Outcome(InClub(ann, "POST", kPrivateClub, "join/")), "Private club");
  const auto to = [](int club) { return Json().Set("guild_id", club); };
  // The request waits as pending while Ann is still a member of the demanding club.
  EXPECT_EQ(As(ann, "POST", "invites/", to(kPrivateClub))["myself"]["pending"].Int(), kPrivateClub);
  Pass(120);
  EXPECT_EQ(Me(ann)["guild_id"].Int(), kPrivateClub) << "a seeded leader answers";
  EXPECT_EQ(Me(ann)["pending"].Int(), 0);

  const int club = Found(bob, "By Request", true);
  As(ann, "POST", "invites/", to(club));
  // An outsider is shown no requests, while Bob as leader finds Ann's in the next line.
  EXPECT_TRUE(InClub(cem, "GET", club, "")["invites"].empty());
  const int request = InClub(bob, "GET", club, "")["invites"][size_t{0}]["id"].Int();
  // Ann may not let herself in. Once Bob has accepted, the request is used up, so accepting it
  // again finds nothing.
  EXPECT_EQ(Outcome(As(ann, "POST", Concat("invites/", request, "/accept/"))), "Not allowed");
  EXPECT_EQ(As(bob, "POST", Concat("invites/", request, "/accept/"))["guild"]["member_count"].Int(),
            2);
  EXPECT_EQ(Outcome(As(bob, "POST", Concat("invites/", request, "/accept/"))), "Request not found");

  const std::string accept = Concat("memberships/", cem.id, "/invites/accept");
  const Json guest = Json().Set("invited_membership_id", cem.id);
  // Without an invitation there is nothing to accept, and Ann as a plain member can't send one. It
  // takes Bob's.
  EXPECT_EQ(Outcome(As(cem, "POST", accept, to(club))), "Request not found");
  EXPECT_EQ(Outcome(InClub(ann, "POST", club, "invites/", guest)), "Not allowed");
  InClub(bob, "POST", club, "invites/", guest);
  EXPECT_EQ(As(cem, "GET", Concat("memberships/", cem.id, "/invites/"))["guilds"].size(), 2u)
      << "and one from a seeded club";
  EXPECT_EQ(As(cem, "POST", accept, to(club))["myself"]["guild_id"].Int(), club);

  // Bob, Ann and Cem hold three seats, so the seats 4 to 10 fill the club. After that even a
  // request to join is refused.
  for (int seat = 4; seat <= 10; ++seat) {
    const Gamer more = Arrive(Concat("No ", seat));
    InClub(bob, "POST", club, "invites/", Json().Set("invited_membership_id", more.id));
    EXPECT_EQ(Outcome(InClub(more, "POST", club, "join/")), "ok");
  }
  EXPECT_EQ(Outcome(As(Arrive("Late"), "POST", "invites/", to(club))), "Club is full");
}

TEST_F(ClubsTest, GiftsComeInTheirSizesOnceADayAndBuySeats) {
  const Gamer ann = Arrive("Ann");
  // Closed, so that no seeded people come in and Ann's gifts are the only ones.
  const int club = Found(ann, "Alone", true);
  const auto give = [&](const char* coins) {
    return InClub(ann, "POST", club, "coins/", Json().Set("coins", coins));
  };
  for (const char* odd : {"1000", "-50", "", "2,50"})
    EXPECT_EQ(Outcome(give(odd)), "Invalid amount");
  // Each day takes one gift, and a second is refused even in another size. The fourth 250 makes
  // 1000 in all, and with it the club grows from 10 seats to 15.
  for (int day = 1; day <= 4; ++day) {
    EXPECT_EQ(give("250")["guild"]["max_members"].Int(), day < 4 ? 10 : 15);
    EXPECT_EQ(Outcome(give("50")), "Too soon to contribute again");
    Pass(kDay);
  }
  const auto raise = [&](const char* step) {
    return InClub(ann, "POST", club, "points_multiplier/", Json().Set("multiplier", step));
  };
  // The step is added to the usual 1.0, which gives 1.5. A week later it has run out and 1.0 is
  // back.
  EXPECT_EQ(raise("0.5")["points_multiplier"].Text(), "1.5");
  for (const char* odd : {"-1", "998"}) EXPECT_EQ(Outcome(raise(odd)), "Invalid amount");
  Pass(kWeek);
  EXPECT_EQ(InClub(ann, "GET", club, "")["guild"]["points_multiplier"].Text(), "1.0");
}

TEST_F(ClubsTest, TheFirstPointsOfADayBringAMemberAReward) {
  const Gamer ann = Arrive("Ann");
  // Points without a club bring no reward.
  EXPECT_FALSE(Earn(ann, 3).Has("reward"));
  const int club = Found(ann, "Alone");
  for (int day = 1; day <= 2; ++day) {
    EXPECT_GT(Earn(ann, 5)["reward"].Int(), 0);
    // The restart between the two calls shows that the day's reward is noted on disk; otherwise
    // the second call would pay again.
    Start();
    EXPECT_FALSE(Earn(ann, 4).Has("reward"));
    // 5 + 4 = 9: the 3 points from before the club was founded don't count for it.
    if (day == 1) EXPECT_EQ(InClub(ann, "GET", club, "")["guild"]["points"].Int(), 9);
    Pass(kDay);
  }
  EXPECT_EQ(InClub(ann, "POST", kOpenClub, "join/")["myself"]["points"].Int(), 0)
      << "those of before stay with their club";

  // Two days have passed, so this is 7 March at noon. The rewards on offer differ 30 days later,
  // and must be the same again when the clock is set back to 13:00 of that very day.
  const Json today = Earn(ann, 5)["rewards"];
  Pass(30 * kDay);
  EXPECT_NE(Earn(ann, 5)["rewards"], today);
  AskJson("POST", "/local/clock", Parse(R"({"now": "2031-03-07T13:00:00Z"})"));
  EXPECT_EQ(Earn(ann, 5)["rewards"], today)
      << "the clock had been ahead, and the game knows this one";
}

TEST_F(ClubsTest, SeasonsMoveClubsAndOfferEachPrizeUntilItIsPaid) {
  const Gamer ann = Arrive("Ann"), loner = Arrive("Lou");
  // Closed, so that the club's points are Ann's alone.
  const int club = Found(ann, "Climbers", true);
  Earn(ann, 50'000);
  Earn(loner, 10);
  Pass(kWeek);
  // Who is in no club hears -1 once. The second call shows that the news isn't repeated.
  EXPECT_EQ(As(loner, "GET", "clubs/")["season_rewards"]["reward"].Int(), -1);
  EXPECT_FALSE(As(loner, "GET", "clubs/").Has("season_rewards"));

  const Json first = As(ann, "GET", "clubs/");
  const Json& won = first["season_rewards"];
  EXPECT_TRUE(won["promoted"].Bool());
  EXPECT_EQ(won["last_rank"].Int(), 1);
  // The prize is looked up in the table that the same answer brings: first place falls under "1_2"
  // of the tier played in, not of the one reached.
  EXPECT_EQ(won["reward"].Text(), first["economy"]["season_rewards"]["Bronze VI"]["1_2"].Text());
  EXPECT_EQ(first["season_ranks"][size_t{0}]["id"].Int(), club);
  // A lower number is a better tier: from 15 up to 14. The club starts again at 0 points, while
  // Ann's 50,000 are kept as those of last season.
  EXPECT_EQ(first["guild"]["tier"].Int(), 14);
  EXPECT_EQ(first["guild"]["points"].Int(), 0);
  EXPECT_EQ(first["myself"]["last_season_lp"].Int(), 50'000);

  // One point in the second season, which is not enough to stay in tier 14. The first prize is not
  // yet paid, so it is still the one offered after that season has ended too.
  Earn(ann, 1);
  Pass(kWeek);
  EXPECT_EQ(As(ann, "GET", "clubs/")["season_rewards"], won);
  // The player's own account says which season was last paid out; the server offers what comes
  // after it.
  const auto paid = [&](const Json& result) {
    Update(ann.user, Json().Set("leagues_paid_season", result["season"]).Write());
  };
  paid(won);
  EXPECT_NE(As(ann, "GET", "clubs/")["season_rewards"], won);
  // A null season wipes that note, as when a device saves an account that knows nothing of the
  // payment. The first prize must then be offered anew.
  paid({});
  EXPECT_EQ(As(ann, "GET", "clubs/")["season_rewards"], won)
      << "another device went on, without the coins";
  paid(won);
  const Json second = As(ann, "GET", "clubs/");
  EXPECT_TRUE(second["season_rewards"]["demoted"].Bool());
  EXPECT_EQ(second["guild"]["tier"].Int(), 15);
  paid(second["season_rewards"]);

  Pass(400 * kDay);
  EXPECT_FALSE(As(ann, "GET", "clubs/").Has("season_rewards")) << "nothing for who does not play";
  EXPECT_FALSE(Me(ann)["active"].Bool());
  // Counts clubs by tier and then by group. After more than a year of promotions and demotions,
  // each of the 15 tiers must still have clubs, in groups of 7 to 15.
  std::map<int, std::map<int, int>> groups;
  const Json all = AskJson("GET", "/local/clubs");
  for (const Json& one : all["clubs"]) ++groups[one["tier"].Int()][one["group"].Int()];
  EXPECT_EQ(groups.size(), 15u);
  for (const auto& [tier, sizes] : groups)
    for (const auto& [group, size] : sizes)
      EXPECT_TRUE(size >= 7 && size <= 15) << tier << ": " << size;
}

TEST_F(ClubsTest, WhatAClockThatWasAheadHasSettledNeverWas) {
  const Gamer ann = Arrive("Ann");
  Found(ann, "Climbers", true);
  Earn(ann, 50'000);
  const auto setClock = [this](const char* now) {
    AskJson("POST", "/local/clock", Json().Set("now", now));
  };
  // Two days after the end of the running season, the first just past it and the second by weeks,
  // and one before the test began. Each time Ann plays by the wrong clock and then goes back to 5
  // March.
  for (const char* wrong : {"2031-03-13", "2031-04-05", "2031-02-01"}) {
    setClock(wrong);
    As(ann, "GET", "clubs/");
    Earn(ann, 10);
    setClock("2031-03-05T13:00:00Z");
    const Json now = As(ann, "GET", "clubs/");
    EXPECT_EQ(now["guild"]["tier"].Int(), 15) << wrong;
    EXPECT_FALSE(now.Has("season_rewards")) << wrong;
    // At least, because the points earned by the wrong clock may stay; the 50,000 from before
    // must.
    EXPECT_GE(now["guild"]["points"].Int(), 50'000) << wrong;
  }
  // Now the week passes for real, and the season has to be settled as if the wrong clocks had
  // never been: up to tier 14, from first place.
  Earn(ann, 1);
  Pass(kWeek);
  EXPECT_EQ(As(ann, "GET", "clubs/")["guild"]["tier"].Int(), 14);
  EXPECT_EQ(As(ann, "GET", "clubs/")["season_rewards"]["last_rank"].Int(), 1);
}

// Players' deeds stay.
TEST_F(ClubsTest, WhatSeededPeopleDidByAClockThatWasAheadNeverWas) {
  const Gamer ann = Settle("Ann"), ben = Settle("Ben"), cem = Settle("Cem"), dora = Settle("Dora");
  const int open = Found(ann, "All Welcome"), closed = Found(cem, "Ask First", true);
  InClub(ben, "POST", open, "join/");
  InClub(ben, "POST", open, "chat/", Json().Set("message", "Hi all"));
  Pass(kHour);
  // Puts a club into one line to compare, beginning for instance with "Ann leads, Ben". The set
  // sorts the names, so the order in which the server lists them doesn't matter.
  const auto state = [&](const Gamer& gamer, int club) {
    const Json shown = InClub(gamer, "GET", club, "");
    std::set<std::string> members;
    for (const Json& member : shown["memberships"])
      members.insert(member["name"].Text() + (member["leader"].Bool() ? " leads" : ""));
    return Concat(Join(members, ", "), ", ", shown["guild"]["coins"].Text(), " coins, ",
                  shown["invites"].size(), " ask");
  };
  const std::string ours = state(ann, open), theirs = state(cem, closed);
  for (const int days : {3, 40}) {
    // Three days make one round of 3, forty make ten rounds of 4. Ben earns in each so that he
    // counts as playing, while Ann does nothing.
    for (int day = 0; day < days; day += 4) {
      Pass(std::min(days, 4) * kDay);
      Earn(ben, 10);
      Pass(60);
      Me(ben);
    }
    // Both clubs must have changed by now; otherwise finding them unchanged after the clock goes
    // back would prove nothing.
    EXPECT_NE(state(ben, open), ours);
    EXPECT_NE(state(cem, closed), theirs);
    // After 40 days without Ann the lead has passed to Ben, after 3 it has not.
    EXPECT_EQ(Me(ben)["leader"].Bool(), days == 40);
    InClub(ben, "POST", open, "chat/", Json().Set("message", Concat("After ", days)));
    // The very hour at which both states were taken. What seeded people did since is undone, and
    // Ann leads again, but Ben's messages stay.
    AskJson("POST", "/local/clock", Parse(R"({"now": "2031-03-05T13:00:00Z"})"));
    EXPECT_EQ(state(ann, open), ours) << days;
    EXPECT_EQ(state(cem, closed), theirs) << days;
    EXPECT_THAT(Wall(ann, open),
                testing::IsSupersetOf({std::string("Ben: Hi all"), Concat("Ben: After ", days)}));
  }
  // What a player does after the clock is right again is kept, through a restart as well.
  InClub(dora, "POST", open, "join/");
  Start();
  EXPECT_THAT(state(ann, open), HasSubstr("Dora"));
}

TEST_F(ClubsTest, SeededPeopleTalkInThePlayersLanguage) {
  const Gamer ann = Arrive("Ann");
  InClub(ann, "POST", kOpenClub, "join/");
  Pass(60);
  const auto wallIn = [&](const char* language) {
    const Json answer =
        InClub(ann, "GET", kOpenClub, "chat/", Json().Set("language", language))["chat"];
    return answer.Write();
  };
  // A set keeps equal texts once, so four entries mean that each language has a wall of its own.
  const std::set<std::string> walls{wallIn("en"), wallIn("es"), wallIn("fr"), wallIn("de")};
  EXPECT_EQ(walls.size(), 4u);
  // The pattern reaches to the closing bracket of the list, so it is the last line that has to
  // name Ann.
  for (const std::string& wall : walls)
    EXPECT_THAT(wall, testing::ContainsRegex(": [^\"]*Ann[^\"]*\"\\]")) << "she is greeted";
}

TEST_F(ClubsTest, SeededPeopleTalkEarnAndComeToNewClubs) {
  const Gamer ann = Arrive("Ann"), bob = Arrive("Bob"), cem = Arrive("Cem");
  const int before = InClub(ann, "POST", kOpenClub, "join/")["guild"]["points"].Int();
  // Ann has only just come, so these lines are older than her visit.
  EXPECT_GT(Wall(ann, kOpenClub).size(), 5u) << "they have been talking";
  Pass(30);
  // Her name has to stand after the colon, so a line spoken by Ann herself would not do.
  EXPECT_THAT(Wall(ann, kOpenClub), testing::Contains(testing::ContainsRegex(": .*Ann")));

  const int open = Found(bob, "All Welcome"), closed = Found(cem, "Ask First", true);
  const size_t lines = Wall(ann, kOpenClub).size();
  Pass(3 * kDay);
  EXPECT_GT(Wall(ann, kOpenClub).size(), lines + 5);
  EXPECT_GT(InClub(ann, "GET", kOpenClub, "")["guild"]["points"].Int(), before);
  const Json grown = InClub(bob, "GET", open, "")["guild"];
  // Seeded people fill an open club up to two free seats: with 10 seats they stop at 8 members.
  EXPECT_EQ(grown["member_count"].Int(), grown["max_members"].Int() - 2)
      << "room is left for friends";
  EXPECT_GT(grown["points"].Int(), 0);
  std::set<std::string> names, said;
  const Json club = InClub(bob, "GET", open, "");
  for (const Json& member : club["memberships"])
    EXPECT_TRUE(names.insert(member["name"].Text()).second) << "twins";
  // Compares what follows the speaker's name, so the same words from two people count as said
  // twice.
  for (const std::string& line : Wall(bob, open))
    EXPECT_TRUE(said.insert(line.substr(line.find(": ") + 1)).second) << line;
  // Into a closed club nobody comes without the leader. Three wait with requests, and Cem is still
  // alone.
  const Json asked = InClub(cem, "GET", closed, "");
  EXPECT_EQ(asked["memberships"].size(), 1u);
  EXPECT_EQ(asked["invites"].size(), 3u);
}

TEST_F(ClubsTest, InventedMembersMakeRoomForPlayers) {
  const Gamer ann = Settle("Ann");
  const int open = Found(ann, "All Welcome");
  Pass(2 * kDay);
  EXPECT_EQ(InClub(ann, "GET", open, "")["guild"]["member_count"].Int(), 8) << "the others came";
  // Ann and seven invented members make 8. Each of the five players who join must push an invented
  // one out, so the count never goes above 8.
  for (const char* name : {"Ben", "Cleo", "Dirk", "Eve", "Finn"}) {
    const Json guild = InClub(Arrive(name), "POST", open, "join/")["guild"];
    EXPECT_EQ(guild["id"].Int(), open) << name;
    EXPECT_LE(guild["member_count"].Int(), guild["max_members"].Int() - 2)
        << "who comes next sees that there is room";
  }
  // Ann and the five make 6 players, so these are the 7th to the 10th. They may take the last two
  // seats as well, after which nobody is left to make room and the 11th is refused.
  for (int more = 7; more <= 10; ++more)
    EXPECT_EQ(Outcome(InClub(Arrive(Concat("No ", more)), "POST", open, "join/")), "ok");
  EXPECT_EQ(Outcome(InClub(Arrive("Late"), "POST", open, "join/")), "Club is full");

  const Gamer bea = Settle("Bea"), cem = Settle("Cem");
  const int closed = Found(bea, "Ask First", true);
  Pass(2 * kDay);
  As(cem, "POST", "invites/", Json().Set("guild_id", closed));
  // Cem asked after the invented people, yet his request has to come first in the list.
  const Json asked = InClub(bea, "GET", closed, "")["invites"];
  EXPECT_GT(asked.size(), 1u);
  EXPECT_EQ(asked[size_t{0}]["membership"]["id"].Int(), cem.id) << "above those invented";
}

TEST_F(ClubsTest, AClubWhoseLeaderStaysAwayPassesToWhoPlays) {
  const Gamer ann = Settle("Ann"), ben = Settle("Ben"), cleo = Settle("Cleo");
  const int club = Found(ann, "Ours", true);
  for (const Gamer& gamer : {ben, cleo}) {
    InClub(ann, "POST", club, "invites/", Json().Set("invited_membership_id", gamer.id));
    InClub(gamer, "POST", club, "join/");
  }
  // Lets a week go by in which Ben alone earns, and tells whether Ann still leads. Asking for her
  // state each week doesn't count as playing, or she would never lose the lead.
  const auto weekLater = [&] {
    Pass(kWeek);
    Earn(ben, 10);
    return Me(ann)["leader"].Bool();
  };
  EXPECT_TRUE(weekLater());
  Update(ann.user, R"({"level": 9})");  // she plays, but earns no points
  for (int week = 0; week < 2; ++week) EXPECT_TRUE(weekLater());
  // The update above counted as a sign of life, so her absence starts anew there: two weeks are
  // forgiven, the third costs her the lead. It goes to Ben, who earned, and not to Cleo.
  EXPECT_FALSE(weekLater());
  EXPECT_TRUE(Me(ben)["leader"].Bool());
  EXPECT_TRUE(Me(ann)["co_leader"].Bool());
}

// What the server remembers between two calls is what it has written down.
TEST_F(ClubsTest, ARestartChangesNothing) {
  const Gamer ann = Settle("Ann"), ben = Settle("Ben");
  const int club = Found(ann, "Ours");
  InClub(ben, "POST", club, "join/");
  InClub(ben, "POST", club, "coins/", Json().Set("coins", 250));
  InClub(ann, "POST", kOpenClub, "join/");
  Earn(ann, 30);
  // Nine days take the clubs past the end of a season, so its results have to survive the restart
  // too.
  Pass(9 * kDay);
  Earn(ben, 40);
  // Gathers what both players and all clubs show, and the members of two clubs, into one text. Any
  // field that is lost or worked out differently after a restart makes the texts unequal.
  const auto state = [&] {
    Json all = Json::EmptyArray();
    for (const Gamer& gamer : {ann, ben}) all.Add(Me(gamer));
    const auto take = [&](const Json& from, std::initializer_list<const char*> names) {
      for (const char* name : names) all.Add(from[name]);
    };
    const Json clubs = AskJson("GET", "/local/clubs")["clubs"];
    for (const Json& one : clubs)
      take(one, {"id", "name", "tier", "group", "coins", "member_count", "points_multiplier",
                 "total_coins", "total_leagues"});
    for (const int shown : {club, kOpenClub}) {
      const Json members = InClub(ann, "GET", shown, "")["memberships"];
      for (const Json& member : members)
        take(member, {"id", "name", "leader", "co_leader", "coins", "best_season_lp", "mvp"});
    }
    return all.Write();
  };
  const std::string before = state();
  Start();
  EXPECT_EQ(state(), before);
}

TEST_F(ClubsTest, AnOrderThatComesAgainIsDoneOnceAndTellsHowThingsStand) {
  const Gamer ann = Arrive("Ann");
  const int club = Found(ann, "Ours");
  const auto earn = [&](const char* order) {
    return As(ann, "POST", "clubs/non_club_points", Json().Set("points", 5).Set("order_id", order));
  };
  const Json first = earn("one");
  EXPECT_GT(first["reward"].Int(), 0);
  earn("two");
  Start();
  // The order "one" was done before the restart, so its 5 points are not added again. The rewards
  // are those of the first time, but the total is today's: 5 + 5 = 10.
  const Json again = earn("one");
  EXPECT_EQ(again["rewards"], first["rewards"]);
  EXPECT_EQ(again["myself"]["points"].Int(), 10);

  const auto leave = [&] {
    return Outcome(InClub(ann, "DELETE", club, "members/",
                          Json().Set("membership_id_to_remove", ann.id).Set("order_id", "out")));
  };
  // The first call ends the club, as Ann is its only member. The second is known by its order and
  // still answers "ok".
  EXPECT_EQ(leave(), "ok");
  EXPECT_EQ(leave(), "ok") << "though there is no such club any more";
}

TEST_F(ClubsTest, PointsOfADeviceCountOnceWhoeverTellsOfThem) {
  const Gamer ann = Arrive("Ann");
  // For one device and time the points are a running sum, of which only the growth counts. The
  // phone's 5 and then 12 add 7, and a late 5 adds nothing. The tablet's 5 makes 17, and a new
  // time on the phone starts a new sum, so 22.
  const auto tell = [&](const char* device, const Json& time, int points) {
    const Json report = Json().Set("device", device).Set("time", time).Set("points", points);
    return As(ann, "POST", "clubs/non_club_points", report)["myself"]["points"].Int();
  };
  EXPECT_EQ(tell("phone", 3, 5), 5) << "by the tablet, which has its open order";
  EXPECT_EQ(tell("phone", 3, 12), 12) << "by itself, with what has come since";
  EXPECT_EQ(tell("phone", 3, 5), 12);
  EXPECT_EQ(tell("tablet", 3, 5), 17);
  EXPECT_EQ(tell("phone", 4, 5), 22);
  // Without a time the server can't tell a repeat from news, so each report adds its 5.
  for (const int sum : {27, 32}) EXPECT_EQ(tell("phone", {}, 5), sum) << "of no time";
}

TEST_F(ClubsTest, WhatHeWishedLastHoldsInWhicheverOrderHisDevicesTellIt) {
  const Gamer ann = Arrive("Ann");
  const int club = Found(ann, "Ours");
  // Moves the clock to 13:00, so that all the wishes below lie in the past.
  Pass(kHour);
  const auto wish = [&](const char* verb, int to, const char* rest, const char* when) {
    const Json wished =
        Json().Set("membership_id_to_remove", ann.id).Set("wished", Concat("2031-03-05T", when));
    const Json answer = InClub(ann, verb, to, rest, wished);
    EXPECT_EQ(Outcome(answer), "ok");
    return answer["myself"]["guild_id"].Int();
  };
  EXPECT_EQ(wish("POST", kOpenClub, "join/", "12:30:00Z"), kOpenClub);
  // Wished before the join of 12:30, though told after it, so it changes nothing. The leaving of
  // 12:25 is late in the same way. Both still answer "ok".
  EXPECT_EQ(wish("POST", 2, "join/", "12:20:00Z"), kOpenClub);
  EXPECT_EQ(wish("DELETE", kOpenClub, "members/", "12:25:00Z"), kOpenClub);
  // Newer than the join, but it speaks of the club he has already left, so it doesn't take him out
  // of the present one.
  EXPECT_EQ(wish("DELETE", club, "members/", "12:35:00Z"), kOpenClub) << "he is out of that one";
  EXPECT_EQ(wish("DELETE", kOpenClub, "members/", "12:40:00Z"), -1);
  EXPECT_EQ(wish("POST", 2, "join/", "12:30:00Z"), -1);
  // The same minute as the leaving of 12:40: when times are equal, the wish told last holds.
  EXPECT_EQ(wish("POST", 2, "join/", "12:40:00Z"), 2);
}

TEST_F(ClubsTest, StrangersTakeNeitherTheLastSeatsNorThoseOfPlayers) {
  const auto ask = [&](const std::string& user, const char* path, Json values) {
    return AskJson("POST", Concat("/api/league/clubs/", path), values.Set("user_id", user));
  };
  const auto join = [&](const std::string& user) {  // the first that is offered
    const Json offered = AskJson("GET", "/api/league/clubs/open?user_id=" + user)["guilds"];
    const int club = offered[size_t{0}]["id"].Int();
    return ask(user, Concat(club, "/join").c_str(), {})["myself"]["guild_id"].Int(-1);
  };
  const auto clubs = [&] { return AskJson("GET", "/local/clubs")["clubs"].size(); };
  const auto arrive = [&](const char* name) {
    const std::string user = Register(name);
    Update(user, R"({"level": 9})");
    return user;
  };
  const std::string ann = arrive("Ann"), bea = arrive("Bea");
  const size_t before = clubs();
  const int annsClub = join(ann), beasClub = join(bea);
  // Bea earns nothing, so the test covers both a player with points and one with nothing but a
  // level.
  ask(ann, "non_club_points", Json().Set("points", 5));

  constexpr int kStrangers = 220;  // there are 168 seats
  for (int n = 0; n < kStrangers; ++n) {
    if (n % 90 == 0) Pass(601);  // so that the server lets them in
    const std::string stranger = Register(Concat("No ", n));
    // Every twentieth stranger founds a club, 11 in all, and the other 209 join one. That is more
    // than the 168 seats, so strangers who came earlier have to give theirs up. Half of them have
    // a point, which must not be enough to hold a seat.
    if (n % 20 == 0) ask(stranger, "", Json().Set("guild", Json().Set("name", stranger)));
    if (n % 2) ask(stranger, "non_club_points", Json().Set("points", 1));
    if (n % 20) ASSERT_NE(join(stranger), -1) << n;
  }
  const std::string cem = arrive("Cem");
  EXPECT_NE(join(cem), -1);
  const auto clubOf = [&](const std::string& user) {
    return AskJson("GET", "/api/league/clubs?user_id=" + user)["myself"]["guild_id"].Int();
  };
  EXPECT_EQ(clubOf(ann), annsClub);
  EXPECT_EQ(clubOf(bea), beasClub) << "though she has not earned yet";
  Pass(kDay + 601);
  // Five newcomers, since 220 / 50 is 4 and the loop counts from 0. They come after more than a
  // day, when the strangers from before should be forgotten along with their clubs.
  for (int n = 0; n <= kStrangers / 50; ++n) join(Register(Concat("Later ", n)));
  EXPECT_LE(clubs(), before + 1) << "theirs are gone, unless Cem is in it";
}

TEST_F(ClubsTest, NobodyWritesInAnothersName) {
  const Gamer eve = Arrive("Ann: ok|\n");
  const int club = Found(eve, "Wall");
  // A wall line is the name, a colon and the text, and the log parts its fields with a bar. So the
  // name loses its own colon, bar and line break, and the message its bar and line break;
  // otherwise it could pass for a line by Bob. The 500 letters are cut.
  InClub(eve, "POST", club, "chat/", Json().Set("message", "a|b\nBob: " + std::string(500, 'x')));
  const std::string line = Wall(eve, club).back();
  EXPECT_THAT(line, testing::StartsWith("Ann  ok: a b Bob: xx"));
  EXPECT_LT(line.size(), 170u);
  const Json people = AskJson("GET", "/local/people");
  EXPECT_EQ(people["people"][size_t{0}]["name"].Text(), "Ann  ok")
      << "as raids and rankings show it";
  // The account id is what proves who is asking, so other people must not be shown it.
  EXPECT_THAT(InClub(Arrive("Bob"), "GET", club, "").Write(), testing::Not(HasSubstr(eve.user)));
}

}  // namespace
