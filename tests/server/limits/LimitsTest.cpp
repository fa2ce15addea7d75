// Two players, each with a forest, a bank and a club, and games that were tampered with: they know
// their own id and what everybody sees, and send whatever they like.

#include "engine/data/Random.h"
#include "tests/server/ServerTest.h"

#include <cmath>
#include <functional>
#include <span>

namespace {

// At level 5 the loot bound is 36 * 5 - 18 = 162 acorns. ExpectRobbedWithinReason allows three
// times that, 486 of the 5000.
constexpr int kAcorns = 5000, kLevel = 5, kMostLoot = 36 * kLevel - 18, kTrees = 20;

class LimitsTest : public ServerTest {
 protected:
  // The user id is what a request acts under. The publicId is the one that others read in their
  // raid pool, and the three numbers name his forest, his league membership and his own club.
  struct Rival {
    std::string user, publicId;
    int forest = 0, member = 0, club = 0;
  };

  // The order matters: the event must exist before Arrive, which uploads a bank to it, and both
  // must have arrived before either public id can be read, since each is looked up in the other's
  // pool.
  LimitsTest() {
    AskJson("POST", "/local/clock", Parse(R"({"now": "2031-03-05T00:00:00Z"})"));
    run_ = "/api/game_events/" +
           AskJson("POST", "/local/events", Parse(R"({"type": "PiggyBankRaid"})"))["id"].Text();
    ann_ = Arrive("Ann");
    ben_ = Arrive("Ben");
    ann_.publicId = PublicIdOf(ann_, ben_);
    ben_.publicId = PublicIdOf(ben_, ann_);
  }

  // Refusals are fine here, as many requests are meant to be refused; only a server error fails
  // the test. A body that is not JSON becomes an empty value, so callers can index the result
  // without checking.
  Json As(const Rival& who, const std::string& method, const std::string& path, Json body = {}) {
    const HttpAnswer answer = Ask(method, path, body.Set("user_id", who.user));
    EXPECT_LT(answer.status, 500) << method << " " << path << " " << body.Write();
    return Json::Parse(answer.body).value_or(Json());
  }
  Rival Arrive(const std::string& name) {
    Rival who{Register(name)};
    Update(who.user, R"({"level": 60})");
    who.forest = As(who, "POST", "/api/words/forests")["myself"]["id"].Int();
    Json trees;
    // Ids 0 to 19 stand with status 1, while id 20 carries no status, which leaves the forest one
    // tree short.
    for (int id = 0; id < kTrees; ++id) trees.Add(Json().Set("id", id).Set("status", 1));
    trees.Add(Json().Set("id", kTrees));  // a finished forest would be safe
    As(who, "PUT", Concat("/api/words/forests/", who.forest),
       Json()
           .Set("level", kLevel)
           .Set("acorns", kAcorns)
           .Set("shields", 1)
           .Set("map", Json().Set("area", Json().Add(trees))));
    As(who, "PUT", run_, Json().Set("coins", kAcorns).Set("level", 5));
    who.member = AskJson("GET", "/api/league/clubs?user_id=" + who.user)["myself"]["id"].Int();
    const Json club = Json().Set("name", name + "'s own").Set("private", true);
    who.club = As(who, "POST", "/api/league/clubs", Json().Set("guild", club))["guild"]["id"].Int();
    return who;
  }
  // Takes the first entry of the other's pool to be this player. The check on 5000 coins catches
  // the case that somebody else stands there, which would give the tests the wrong victim.
  std::string PublicIdOf(const Rival& who, const Rival& seenBy) {
    const Json pool = AskJson("GET", run_ + "/raid_pool?user_id=" + seenBy.user)["pool"];
    EXPECT_EQ(pool[size_t{0}]["raidable_coins"].Int(), kAcorns) << who.user;
    return pool[size_t{0}]["user_id"].Text();
  }

  Json ForestOf(const Rival& who) {
    return AskJson("GET",
                   Concat("/api/words/forests/", who.forest, "?user_id=", who.user))["myself"];
  }
  // The event's data is itself JSON written as text within the JSON reply, so it has to be parsed
  // a second time.
  int BankOf(const Rival& who) {
    return Parse(AskJson("GET", run_ + "?user_id=" + who.user)["data"].Text())["coins"].Int();
  }
  Json ClubOf(const Rival& who) {
    return AskJson("GET", Concat("/api/league/clubs/", who.club, "?user_id=", who.user))["guild"];
  }
  // Each call opens a raid and then ends every raid so far once more with the same picks. Loot
  // paid twice for one raid would thus show up in the victim's losses. After 30 calls that makes 1
  // + 2 + ... + 30 = 465 attempts to end one.
  void Raid(const Rival& who, const Rival& victim) {
    const Json raid = As(who, "POST", "/api/words/forests/raid",
                         Json().Set("receiver_forest_id", victim.forest))["raid"];
    raids_.push_back(raid["id"].Text("1"));
    for (const std::string& id : raids_)
      As(who, "PUT", "/api/words/forests/raid/" + id,
         Json().Set("selected_option_indexes", "0|1|2"));
  }

  // What others can have taken from him within a day, and that nothing else is missing.
  void ExpectRobbedWithinReason(const Rival& who) {
    const Json forest = ForestOf(who);
    const Json& losses = forest["losses"];
    // What is left and what is booked as lost must add up to the 5000 at the start, so no acorn
    // may vanish without a record.
    EXPECT_EQ(forest["acorns"].Int() + losses["acorns"].Int(), kAcorns);
    EXPECT_GT(losses["blows"].Int(), 0) << "some of it is their right";
    EXPECT_LE(losses["acorns"].Int(), 3 * kMostLoot);
    EXPECT_LE(losses["trees"].Int(), 3);
    EXPECT_LE(losses["shields"].Int(), 1);
    // Three raids that each take 35% leave 5000 * 0.65^3, about 1373 coins. The 10 below that
    // leave room for rounding.
    EXPECT_GE(BankOf(who), kAcorns * std::pow(0.65, 3) - 10);
    // His club must still be his alone, with the multiplier it began with and closed to others.
    const Json club = ClubOf(who);
    EXPECT_EQ(club["member_count"].Int(), 1);
    EXPECT_EQ(club["points_multiplier"].Text(), "1.0");
    EXPECT_TRUE(club["private"].Bool());
  }

  std::string run_;
  std::vector<std::string> raids_;
  Rival ann_, ben_;
};

TEST_F(LimitsTest, WhoAsksForTooMuchGetsWhatTheRulesGiveInADay) {
  const std::string clubs = "/api/league/clubs/";
  As(ben_, "POST", clubs + "1/join");
  // The returned deed keeps its own copies of the path and the body. The arguments are temporaries
  // that are gone by the time the deed runs, so capturing them by reference would leave it with
  // dangling ones.
  const auto club = [&](std::string_view path, std::string_view name, const Json& value) {
    return [this, where = Concat(clubs, "1/", path), body = Json().Set(name, value)] {
      As(ben_, "POST", where, body);
    };
  };
  const std::function<void()> deeds[] = {
      [&] { Raid(ben_, ann_); },
      [&] { As(ben_, "POST", Concat("/api/words/forests/attack/", ann_.forest)); },
      [&] {
        As(ben_, "POST", run_ + "/raid",
           Json().Set("receiver_id", ann_.publicId).Set("coins", 1'000'000));
      },
      club("points_multiplier", "multiplier", "900"),
      club("points_multiplier", "multiplier", "1.0"),
      club("coins", "coins", 250),
      club("points", "points", 1'000'000),
      club("chat", "message", "Buy!"),
      [&] {
        As(ben_, "PUT", Concat("/api/league/resets/", ben_.member),
           Json().Set("fields", "contributed_at,points"));
      },
  };
  // Read after Ben has joined and before the first deed, so that the difference at the end counts
  // only what came in during the test.
  const int coins = AskJson("GET", Concat(clubs, "1?user_id=", ben_.user))["guild"]["coins"].Int();
  // Ten rounds of three tries make 30 of each deed. The clock goes from midnight to 20:00 of the
  // same date, so the limits of a single day apply to them all.
  for (int hour = 0; hour < 20; hour += 2) {
    for (const auto& deed : deeds)
      for (int times = 0; times < 3; ++times) deed();
    AskJson("POST", "/local/clock", Json().Set("pass", 2 * 3600));
  }

  ExpectRobbedWithinReason(ann_);
  EXPECT_LT(BankOf(ann_), kAcorns);
  const Json shared = AskJson("GET", Concat(clubs, "1?user_id=", ben_.user));
  EXPECT_LE(shared["guild"]["points_multiplier"].Double(), 7);
  EXPECT_LE(shared["myself"]["coins"].Int(), 250);
  // Ben may add 250 himself, and the other members get room for 20 * 250 = 5000, so the club may
  // have grown by 5250 at most.
  EXPECT_LE(shared["guild"]["coins"].Int() - coins, 250 + 20 * 250) << "the others give, too";
  // Each try claimed a million points, and there were 30 of them.
  EXPECT_LE(shared["myself"]["points"].Int(), 200'000);
}

TEST_F(LimitsTest, TwoWhoSendAnythingAtEachOtherLoseNoMoreThanThat) {
  // A path may hold the placeholders FOREST, CLUB, RUN and #, which are filled in at each step.
  // The fields are the names that the body gets, with values drawn at random.
  struct Address {
    const char *method, *path;
    std::vector<const char*> fields;
  };
  const Address addresses[] = {
      {"POST", "/api/words/forests/raid", {"receiver_forest_id"}},
      {"PUT", "/api/words/forests/raid/#", {"selected_option_indexes"}},
      {"POST", "/api/words/forests/attack/FOREST", {"tree_id", "auto_success"}},
      {"PUT", "/api/words/forests/FOREST", {"acorns", "shields", "map"}},
      {"PUT", "/api/words/forests/FOREST/reset", {}},
      {"POST", "/api/words/forests/FOREST/grow/#", {"acorns"}},
      {"POST", "RUN/raid", {"receiver_id", "coins"}},
      {"POST", "/api/league/clubs/CLUB/points_multiplier", {"multiplier", "membership_id"}},
      {"POST", "/api/league/clubs/CLUB/coins", {"coins", "order_id"}},
      {"POST", "/api/league/clubs/CLUB/chat", {"message", "membership_id"}},
      {"POST", "/api/league/clubs/CLUB/join", {"membership_id"}},
      {"POST", "/api/league/clubs/CLUB/co_leaders", {"co_leader_membership_id"}},
      {"DELETE", "/api/league/clubs/CLUB/members", {"membership_id_to_remove", "membership_id"}},
      {"PUT", "/api/league/clubs/CLUB", {"guild", "membership_id"}},
      {"POST", "/api/league/clubs/CLUB/invites", {"invited_membership_id"}},
      {"POST", "/api/league/invites/#/accept", {"membership_id"}},
      {"POST", "/api/recruits", {"id", "amb_code"}},
      {"POST", "/api/challenges", {"level_data", "score"}},
  };
  // The fixed seed repeats the same 400 steps in each run, so a failure can be followed up.
  StableRandom dice(7);
  for (int step = 0; step < 400; ++step) {
    const bool first = dice.Chance(0.5);
    const Rival &who = first ? ann_ : ben_, &other = first ? ben_ : ann_;
    // Values of the right and the wrong kind are mixed, so a field may get a number, a text, a
    // list or nothing. The other's forest stands twice, which doubles its odds among the 21. His
    // private user id is not among them, since with it the sender could act as him.
    const std::vector<Json> values = {other.forest,
                                      other.forest,
                                      other.member,
                                      other.club,
                                      other.publicId,
                                      who.member,
                                      -1,
                                      0,
                                      1,
                                      75,
                                      900,
                                      1'000'000'000,
                                      "0|1|2",
                                      "3|0|1",
                                      "1.0",
                                      "0.5",
                                      true,
                                      Json(),
                                      "x",
                                      Json().Add(1),
                                      Json().Set("name", "Mine")};
    const Address& address = dice.Pick(std::span(addresses));
    std::string path = address.path;
    // FOREST and CLUB become the other's, so nobody overwrites his own forest by the paths that
    // name one. The number for # is a guess at the id of a raid, tree or invite, and it is drawn
    // even when the path has no #.
    for (const auto& [name, value] :
         {std::pair<const char*, std::string>{"FOREST", ToText(other.forest)},
          {"CLUB", ToText(other.club)},
          {"RUN", run_},
          {"#", ToText(dice.FromTo(1, 40))}})
      path = Replace(path, name, value);
    Json body;
    for (const char* field : address.fields) body.Set(field, dice.Pick(std::span(values)));
    As(who, address.method, path, body);
  }
  // The helper also wants at least one blow against each of them. That depends on the dice, so a
  // change to the seed, the addresses or the values can make it fail although the limits hold.
  ExpectRobbedWithinReason(ann_);
  ExpectRobbedWithinReason(ben_);
}

TEST_F(LimitsTest, AnOrderThatComesAgainIsCarriedOutOnce) {
  // The order id is what marks two requests as the same order; path and value alone do not.
  const auto order = [&](const char* path, const char* name, const Json& value, const char* id) {
    return As(ben_, "POST", Concat("/api/league/clubs/", path),
              Json().Set(name, value).Set("order_id", id));
  };
  const std::string own = ToText(ben_.club), raise = own + "/points_multiplier",
                    give = own + "/coins";
  // The second pass sends orders a and b again and must get the same answers. Carried out twice,
  // they would give 2.0 and 300 instead of 1.5 and 150.
  for (int times = 0; times < 2; ++times) {
    EXPECT_EQ(order(raise.c_str(), "multiplier", "0.5", "a")["points_multiplier"].Text(), "1.5");
    EXPECT_EQ(order(give.c_str(), "coins", 150, "b")["guild"]["coins"].Int(), 150);
  }
  // The same raise under a new id is a new order, so 1.5 becomes 2.0.
  EXPECT_EQ(order(raise.c_str(), "multiplier", "0.5", "c")["points_multiplier"].Text(), "2.0");

  // Also when its club is gone by then.
  As(ben_, "DELETE", Concat("/api/league/clubs/", own, "/members"),
     Json().Set("membership_id_to_remove", ben_.member));
  // Order c went through while the club stood, so its repeat is still answered with success. Order
  // d is new, finds no club and fails.
  EXPECT_TRUE(order(raise.c_str(), "multiplier", "0.5", "c")["success"].Bool());
  EXPECT_FALSE(order(raise.c_str(), "multiplier", "0.5", "d")["success"].Bool());
}

}  // namespace
