// The forest game's raid server: a player's own forest, the pools of rivals, raids and attacks.
#include "server/Tables.h"
#include "server/invites/Invites.h"
#include "server/people/People.h"
#include "server/raids/Forest.h"
#include "server/users/Users.h"

#include <algorithm>
#include <set>

namespace {

// Holds a raid between its two calls: kBeginRaid writes the chests in their shuffled order, and
// kEndRaid pays by that row, not by amounts that the game sends.
const Tables kForestRoutesTables(
    "forest raids", {"CREATE TABLE forest_raids (id INTEGER PRIMARY KEY AUTOINCREMENT, game TEXT,"
                     " raider INTEGER, victim INTEGER, prizes TEXT)"});

constexpr size_t kForestRoutesPoolSize = 10, kPicks = 3, kMostFriends = 200;
constexpr size_t kMostSeen = 50;  // real players among whom to look for rivals

// Runs `answer` for the caller's forest, if there is one; every reply tells how that stands.
template <class F>
Json AsOwner(ServerCall& call, const std::optional<Home>& home, F answer) {
  // The owner's visit is noted before `answer` runs, and "myself" is read after it, so the reply
  // shows what the answer has changed. A refusal goes out without it.
  if (!home) return call.Refuse(404);
  Forest mine(call, *home);
  mine.OwnerCame();
  Json reply = answer(mine);
  return reply["success"].Bool() ? reply.Set("myself", mine.Myself()) : reply;
}

template <class F>
Json AsOwnerOfPath(ServerCall& call, F answer) {
  return AsOwner(call, Homes::Own(call, call.names[0]), answer);
}

// ---- one's own forest ----

const Route kFirstForestContact("POST", "/api/words/forests", [](ServerCall& call) {
  // Asked before Settle, after which a known caller has a home in either case. Only a new forest
  // takes its map from this call; a later first contact leaves the stored one alone.
  const bool isNew = !Homes::OfCaller(call);
  return AsOwner(call, Homes::Settle(call, Forest::Newcomer()), [&](Forest& mine) {
    if (isNew) mine.Update(Json().Set("map", call.body["map"]), Json().Set("revision", 0));
    return Success();
  });
});

const Route kForestProfile("GET", "/api/words/forests/*", [](ServerCall& call) {
  return AsOwnerOfPath(call, [](Forest&) { return Success(); });
});

const Route kForestRoutesUpdate("PUT", "/api/words/forests/*", [](ServerCall& call) {
  return AsOwnerOfPath(call, [&](Forest& mine) {
    mine.Update(call.body, call.query);
    return Success();
  });
});

const Route kGrow("POST", "/api/words/forests/*/grow/*", [](ServerCall& call) {
  return AsOwnerOfPath(call, [&](Forest& mine) {
    // What is missing arrives as -1, so that Grow can tell it from tree 0 or a price of 0.
    return mine.Grow(Json(call.names[1]).Int(-1), call.body["acorns"].Int(-1)) ? Success()
                                                                               : call.Refuse();
  });
});

const Route kForestRoutesReset("PUT", "/api/words/forests/*/reset", [](ServerCall& call) {
  return AsOwnerOfPath(call, [](Forest& mine) {
    mine.Reset();
    return Success();
  });
});

const Route kEcon("GET", "/api/words/forests/econ", [](ServerCall& call) {
  const Json econ = call.Settings("raids")["forest_econ"];
  return Success().Set("econ", econ.IsObject() ? econ : Json::EmptyObject());
});

// ---- rivals ----

// Real players first, then seeded people; of each kind those nearest in level.
Json Pool(ServerCall& call, const Forest& mine, bool raid) {
  const int level = std::clamp(call.query["base_level"].Int(mine.level()), 1, Forest::kLastLevel);
  // Below 6 acorns a real victim's share in kBeginRaid would round down to 0, and so would all
  // four chests. With "acorns" at 90 a rival needs 30.
  const int worthARaid = std::max(call.query["acorns"].Int() / 3, 6);
  StableRandom dice = People::Dice(Concat(mine.id(), " ", call.now));
  Json pool = Json::EmptyArray();
  size_t seen = 0;
  for (std::vector<Home> homes : {Homes::All(call), Forest::Seeded(call)}) {
    // The sort is stable, so the shuffled order survives among equals. Levels count in bands of
    // three: for level 10, those from 8 to 12 are equally near, then come 5 to 7 and 13 to 15.
    dice.Shuffle(homes);
    std::ranges::stable_sort(homes, {}, [&](const Home& home) {
      return std::abs(home.record["level"].Int() - level) / 3;
    });
    for (const Home& home : homes) {
      // One's own forest is passed over before the count below, so it uses up none of kMostSeen.
      if (home.id == mine.id() || pool.size() >= kForestRoutesPoolSize) continue;
      // Bounds how many real forests are built for one request. The break leaves only the real
      // ones; the seeded people still get their turn to fill the pool.
      if (home.id >= Homes::kFirstId && ++seen > kMostSeen) break;
      const Forest other(call, home);
      const bool worthIt = raid ? other.acorns() >= worthARaid : other.Trees() > 0;
      if (other.seeded() ||
          (worthIt && other.IsOpenTo(mine.id(), raid ? "raid a forest" : "attack a forest")))
        pool.Add(other.Profile());
    }
  }
  return Success().Set("pool", pool);
}

const Route kRaidPool("GET", "/api/words/forests/raid/pool", [](ServerCall& call) {
  return AsOwner(call, Homes::OfCaller(call), [&](Forest& mine) { return Pool(call, mine, true); });
});

const Route kAttackPool("GET", "/api/words/forests/attack/pool", [](ServerCall& call) {
  return AsOwner(call, Homes::OfCaller(call),
                 [&](Forest& mine) { return Pool(call, mine, false); });
});

// Who has struck within a week and has not been attacked for it yet; the latest first.
const Route kRevenges("GET", "/api/words/forests/*/revenges", [](ServerCall& call) {
  return AsOwnerOfPath(call, [&](Forest& mine) {
    Json list = Json::EmptyArray();
    std::set<int> seen;
    for (auto blow = mine.blows().rbegin(); blow != mine.blows().rend(); ++blow) {
      // Blows are walked from the newest back, so the first that is too old ends the search.
      if (blow->at.AddDays(7) < call.now || list.size() >= kForestRoutesPoolSize) break;
      // The sender is marked at his latest blow, whatever comes of it, so his older ones are not
      // looked at again.
      if (!seen.insert(blow->sender).second) continue;
      const auto rival = Forest::Find(call, blow->sender);
      // A raid in return does not count, but an attack does even when a shield blocked it, as long
      // as it came no earlier than the blow.
      const auto avenges = [&](const Blow& back) {
        return back.sender == mine.id() && back.kind != Blow::kRaid && back.at >= blow->at;
      };
      if (rival && std::ranges::none_of(rival->blows(), avenges)) list.Add(rival->Profile());
    }
    return Success().Set("revenges", list);
  });
});

// Those of the social network, whose ids the game sends, and those who came by link or code.
const Route kForestRoutesFriends("GET", "/api/words/forests/attack/friends", [](ServerCall& call) {
  return AsOwner(call, Homes::OfCaller(call), [&](Forest& mine) {
    const Json asked = Json::Parse(call.query["fbids"].Text()).value_or(Json());
    std::set<std::string> ids;
    // The limit holds for the ids that the game sends; friends by invitation are added to the set
    // beyond it.
    for (const Json& id : asked)
      if (ids.size() < kMostFriends && !id.Text().empty()) ids.insert(id.Text());
    Json friends = Json::EmptyArray();
    // Starts with the caller's own number, so he is never his own friend. Someone found both by
    // invitation and by "fbid" is listed once.
    std::set<int> listed{mine.id()};
    const auto add = [&](const Home& home) {
      if (listed.insert(home.id).second) friends.Add(Forest(call, home).Profile());
    };
    // Must run before the search below, which also looks for the ids that this loop adds.
    for (const std::string& player : Invites::FriendsOf(call, call.player)) {
      if (const auto home = Homes::OfPlayer(call, player))
        add(*home);
      else
        ids.insert(player);  // a seeded person is known there by the same id
    }
    for (const std::vector<Home>& homes : {Homes::All(call), Forest::Seeded(call)})
      for (const Home& home : homes)
        if (ids.contains(home.record["fbid"].Text())) add(home);
    return Success().Set("friends", friends);
  });
});

// ---- raids and attacks ----

// A rival that the game made up is none of the server's, and from one who has lost enough there is
// nothing to take: the game's own prizes stand.
const Route kBeginRaid("POST", "/api/words/forests/raid", [](ServerCall& call) {
  return AsOwner(call, Homes::OfCaller(call), [&](Forest& mine) {
    const int id = call.body["receiver_forest_id"].Int();
    if (id < 0) return Success();
    const auto victim = id == mine.id() ? std::nullopt : Forest::Find(call, id);
    if (!victim) return call.Refuse();
    if (!victim->IsOpenTo(mine.id(), "raid a forest")) return Success();

    StableRandom dice = People::Dice(Concat(mine.id(), " raids ", id, " ", call.now));
    // Against a real player the lower of the two levels counts. A raider of level 10 can find 114
    // to 342 at a seeded forest, but 42 to 126 at a real one of level 4.
    const int most =
        Forest::MostLoot(victim->seeded() ? mine.level() : std::min(mine.level(), victim->level()));
    const int loot = dice.FromTo(most / 3, most);
    // The chests hold 0, 1, 1 and 4 shares, six in all, so they never promise more than the loot
    // or, with a real victim, than he has now. A loot of 200 gives 0, 33, 33 and 132; three picks
    // bring between 66 and 198.
    const int share = (victim->seeded() ? loot : std::min(loot, victim->acorns())) / 6;
    std::vector<std::string> prizes{"0", ToText(share), ToText(share), ToText(4 * share)};
    dice.Shuffle(prizes);
    const std::string options = Join(prizes, "|");
    // Clears out raids that this raider began and never ended. The distance of 100 is counted over
    // the raids of all games and raiders, as they share one run of numbers.
    call.database.Run(
        "DELETE FROM forest_raids WHERE game = ? AND raider = ? AND id <"
        " (SELECT max(id) FROM forest_raids) - 100",
        call.game, mine.id());
    call.database.Run("INSERT INTO forest_raids VALUES (NULL, ?, ?, ?, ?)", call.game, mine.id(),
                      id, options);
    // The number is that of the latest insert on the connection, so no other insert may come
    // between.
    return Success().Set("raid",
                         Json()
                             .Set("id", call.database.Run("SELECT last_insert_rowid()")[0][0])
                             .Set("receiver_forest", victim->Profile())
                             .Set("chest_options", options));
  });
});

const Route kEndRaid("PUT", "/api/words/forests/raid/*", [](ServerCall& call) {
  return AsOwner(call, Homes::OfCaller(call), [&](Forest& mine) {
    // Asking for the raider too keeps one player from ending another's raid.
    const auto raid = call.database.Run(
        "SELECT victim, prizes FROM forest_raids WHERE game = ? AND raider = ? AND id = ?",
        call.game, mine.id(), call.names[0]);
    if (raid.empty()) return call.Refuse();
    const std::vector<std::string> prizes = Split(raid[0][1], "|");
    std::set<size_t> picks;
    int found = 0;
    for (const std::string& piece : Split(call.body["selected_option_indexes"].Text(), "|")) {
      // A piece that is no number becomes -1, which as size_t is huge, so the one comparison with
      // the size catches it along with spots that are too high.
      const size_t spot = static_cast<size_t>(Json(piece).Int(-1));
      // "2|2" is refused for the repeated chest, and a fourth pick for being one too many. The row
      // is still there then, so the raid can be ended with a proper choice.
      if (spot >= prizes.size() || !picks.insert(spot).second || picks.size() > kPicks)
        return call.Refuse();
      found += Json(prizes[spot]).Int();
    }
    // Once the row is gone, the same raid sent again is refused above and takes nothing a second
    // time.
    call.database.Run("DELETE FROM forest_raids WHERE id = ?", call.names[0]);
    mine.CountOne("raids_sent");
    auto victim = Forest::Find(call, Json(raid[0][0]).Int());
    // Asked again because others may have struck the victim since the raid began. If he is closed
    // by now he loses nothing, yet the raider is still told the full find.
    if (victim && victim->IsOpenTo(mine.id(), "raid a forest"))
      victim->Raided(mine.id(), found, call.now);
    return Success().Set("acorns", found);
  });
});

const Route kAttack("POST", "/api/words/forests/attack/*", [](ServerCall& call) {
  return AsOwner(call, Homes::OfCaller(call), [&](Forest& mine) {
    const int id = Json(call.names[0]).Int();
    auto victim = id == mine.id() ? std::nullopt : Forest::Find(call, id);
    // An unknown number from 0 up, or one's own, is refused. A negative one goes on: it counts as
    // an attack sent and succeeds without "felled".
    if (!victim && id >= 0) return call.Refuse();
    mine.CountOne("attacks_sent");
    if (!victim || !victim->IsOpenTo(mine.id(), "attack a forest")) return Success();
    // Absent is not the same as false: without a word from the game Attacked gets an empty
    // optional and has to settle the outcome itself.
    const Json& told = call.body["auto_success"];
    const auto succeeds = told.IsNull() ? std::nullopt : std::optional(told.Bool());
    return Success().Set(
        "felled", victim->Attacked(mine.id(), call.body["tree_id"].Int(-1), succeeds, call.now));
  });
});

// ---- for scripts ----

const Route kForestRoutesAll("GET", "/local/forests", [](ServerCall& call) {
  Json forests = Json::EmptyArray();
  for (const Home& home : Homes::All(call))
    forests.Add(Forest(call, home).Myself().Set("player", home.player));
  return Success().Set("forests", forests);
});

const Route kStrike("POST", "/local/forests/*/*", [](ServerCall& call) {
  // The first user stands in as the caller, so that "me" finds a home.
  if (const auto players = Users::All(call); !players.empty()) call.player = players.front();
  const auto home =
      call.names[0] == "me" ? Homes::OfCaller(call) : Homes::Find(call, Json(call.names[0]).Int());
  if (!home || (call.names[1] != "raid" && call.names[1] != "attack")) return call.Refuse(404);
  Forest victim(call, *home);
  // The remainder is taken before the 1 is added, so the rival lies between 1 and kSeeded, and it
  // shifts with the number of blows on record. The first blow comes from 1.
  const int rival = 1 + static_cast<int>(victim.blows().size()) * 7 % People::kSeeded;
  // IsOpenTo is not asked here, so a script can strike at any time. Without "acorns" a raid takes
  // a fifth: 50 of 250.
  if (call.names[1] == "raid")
    victim.Raided(rival, call.body["acorns"].Int(victim.acorns() / 5), call.now);
  else
    victim.Attacked(rival, -1, {}, call.now);
  return Success().Set("forest", victim.Myself());
});

}  // namespace
