/*
 * Keeps the forests that players grow and strike, and settles what befell one while its owner was
 * away. Finding a forest builds it from its home and its stored blows, takes back blows from a
 * future the clock has left, and for a real player plays out the visits now due, so a mere lookup
 * can write to the database. A raid or attack changes the record first, then goes through Suffer
 * and Write. Games hold a copy of their own: Update merges it with blows they have not heard of,
 * and Myself tells them the tally.
 */
#include "server/raids/Forest.h"

#include "server/Tables.h"
#include "server/limits/Limits.h"
#include "server/people/People.h"

#include <algorithm>

namespace {

// Blows are numbered per victim, and the primary key refuses a number used twice. "at" is in Unix
// milliseconds.
const Tables kForestTables("forest blows",
                           {"CREATE TABLE forest_blows (game TEXT, victim INTEGER, number INTEGER,"
                            " sender INTEGER, kind INTEGER, acorns INTEGER, at INTEGER,"
                            " PRIMARY KEY (game, victim, number))"});

// These numbers are stored in the maps. MapOf relies on kGrown being 1, and CleanMap on kUnplanted
// being the lowest and kCutDown the highest.
enum ForestStatus { kUnplanted, kGrown, kCutDown };
constexpr size_t kNewsKept = 20, kMostSpots = 100;

// The spots lie one array deeper than "area" suggests: its first element is the list of them. With
// 10 spots and 3 grown, ids 0 to 2 get status 1 and the others 0.
Json MapOf(int spots, int grown) {
  Json area = Json::EmptyArray();
  for (int id = 0; id < spots; ++id)
    area.Add(Json().Set("type", "tree").Set("id", id).Set("status", int{id < grown}));
  return Json().Set("area", Json().Add(area));
}

const Json& Spots(const Json& map) {
  return map["area"][size_t{0}];
}

// Only what a map is made of is kept, and shown to others.
Json CleanMap(const Json& map) {
  Json area = Json::EmptyArray();
  // Spots beyond the hundredth are dropped without an error, and a status out of range moves to
  // the nearest valid one: 7 becomes kCutDown.
  for (const Json& spot : Spots(map))
    if (area.size() < kMostSpots)
      area.Add(Json()
                   .Set("type", "tree")
                   .Set("id", spot["id"].Int())
                   .Set("status", std::clamp<int>(spot["status"].Int(), kUnplanted, kCutDown)));
  return Json().Set("area", Json().Add(area));
}

// Once is asked by type alone, so the list gets a type that builds itself from the call.
struct SeededPeople : std::vector<Person> {
  explicit SeededPeople(ServerCall& call) : vector(People::Seeded(call)) {}
};

// The id must be 1 to People::kSeeded, as it picks the person at id - 1; that holds because
// People::Seeded keeps its order. A person at level 95 has a forest of level 3 + 95 / 40 = 5 with
// 8 + 15 * 13 / 40 = 12 of 20 trees. The trees start at 8 again with each forest level and reach
// 20 just before the next.
Home SeededHome(ServerCall& call, int id) {
  constexpr int kLevelsAForest = 40, kTrees = 20;
  const Person& person = call.Once<SeededPeople>()[id - 1];
  const int level = std::min(3 + person.level / kLevelsAForest, Forest::kLastLevel);
  // With the date in the occasion, acorns and shields stay the same all day and change with the
  // next.
  StableRandom dice = People::Dice(Concat(person.id, " forest ", call.now.date()));
  return {id, person.id,
          Json()
              .Set("level", level)
              .Set("map", MapOf(kTrees, 8 + person.level % kLevelsAForest * 13 / kLevelsAForest))
              .Set("acorns", dice.FromTo(2, 6) * Forest::MostLoot(level))
              .Set("shields", dice.Below(2))
              .Set("fbid", person.id)};
}

std::optional<Person> OwnerOf(ServerCall& call, int id) {
  if (id >= 1 && id <= People::kSeeded) return call.Once<SeededPeople>()[id - 1];
  const auto home = Homes::Find(call, id);
  return home ? People::Find(call, home->player) : std::nullopt;
}

// Games tell a piece of news by its words, so a name must not bring any of them.
std::string Sentence(const Blow& blow, std::string name) {
  if (Contains(name, "attack") || Contains(name, "tried") || Contains(name, "stole"))
    name = "A rival";
  if (blow.kind == Blow::kFelled) return name + " attacked your forest and cut down a tree!";
  if (blow.kind == Blow::kBlocked) return name + " tried to attack you, but your shield held!";
  // What is left is a raid, since News skips kTakenBack before it asks for a sentence.
  return Concat(name, " stole ", blow.acorns, blow.acorns == 1 ? " acorn" : " acorns",
                " from you!");
}

}  // namespace

Forest::Forest(ServerCall& call, Home home) : call_(&call), home_(std::move(home)) {
  // Ordered by number, so that the last element is the latest blow; Suffer and TakeBackTheFuture
  // look at that one alone.
  for (const auto& row : call.database.Run("SELECT number, sender, kind, acorns, at FROM"
                                           " forest_blows WHERE game = ? AND victim = ? ORDER BY 1",
                                           call.game, id()))
    blows_.push_back({Json(row[0]).Int(), Json(row[1]).Int(),
                      static_cast<Blow::Kind>(Json(row[2]).Int()), Json(row[3]).Int(),
                      DateTime::FromUnixMilliseconds(Json(row[4]).Long())});
  // This must come before the visits, which count the blows since the owner left and would count
  // those of the future too.
  TakeBackTheFuture();
  if (!seeded()) ReceiveVisits();
  // Seeded people mend their trees within a day.
  for (const Blow& blow : blows_)
    if (seeded() && blow.kind == Blow::kFelled && blow.at.AddDays(1) > call.now && Trees() > 3)
      Fell(-1);
}

std::optional<Forest> Forest::Find(ServerCall& call, int id) {
  if (id >= 1 && id <= People::kSeeded) return Forest(call, SeededHome(call, id));
  const auto home = Homes::Find(call, id);
  return home ? std::optional(Forest(call, *home)) : std::nullopt;
}

// These are the homes as computed, without the trees that stored blows have felled; Find applies
// those.
std::vector<Home> Forest::Seeded(ServerCall& call) {
  std::vector<Home> homes;
  for (int id = 1; id <= People::kSeeded; ++id) homes.push_back(SeededHome(call, id));
  return homes;
}

Json Forest::Newcomer() {
  return Json().Set("level", 1).Set("map", MapOf(10, 0)).Set("acorns", 10).Set("shields", 0);
}

// A missing or unreadable time counts as now, so a home without "seen" has no absence: no visitor
// comes and it is not shown as offline.
DateTime Forest::Time(std::string_view name) const {
  DateTime time;
  return FromText(home_.record[name].Text(), time) ? time : call_->now;
}

int Forest::Trees() const {
  const Json& spots = Spots(home_.record["map"]);
  return static_cast<int>(std::count_if(
      spots.begin(), spots.end(), [](const Json& spot) { return spot["status"].Int() == kGrown; }));
}

// Below this level a real player's forest is neither open to others nor visited by seeded people.
// Without the setting it begins at level 4.
bool Forest::InTheFray() const {
  struct FirstLevel {
    explicit FirstLevel(const ServerCall& call)
        : value(call.Settings("raids")["forest_econ"]["mystery_chest_forest_level_unlock"].Int(4)) {
    }
    int value;
  };
  return level() >= call_->Once<FirstLevel>().value;
}

// A seeded home is computed anew each time, so there is no record to keep; blows on it still reach
// the table through Write.
void Forest::Save() {
  if (!seeded()) Homes::Save(*call_, home_);
}

// Stops at zero: taking 5 from 3 leaves 0. A negative amount gives back, as TakeBackTheFuture
// does. Saving is left to the caller.
void Forest::Take(std::string_view name, int amount) {
  home_.record.Set(name, std::max(Count(name) - amount, 0));
}

// With -1 the first tree that is in that state.
bool Forest::SetTree(int tree, int from, int to) {
  Json spots = Spots(home_.record["map"]);
  for (size_t i = 0; i < spots.size(); ++i) {
    // Both the state and the id must match, unless the id is negative. The first match alone is
    // changed, and without one the record stays as it was.
    if (spots[i]["status"].Int() != from || (tree >= 0 && spots[i]["id"].Int() != tree)) continue;
    spots.Set(i, Json(spots[i]).Set("status", to));
    home_.record.Set("map", Json().Set("area", Json().Add(spots)));
    return true;
  }
  return false;
}

// If the chosen tree does not stand, another one falls in its place, so this fails only when no
// tree is grown.
bool Forest::Fell(int tree) {
  return SetTree(tree, kGrown, kCutDown) || SetTree(-1, kGrown, kCutDown);
}

// Every spot is grown and the next level is still to come. Such a forest can be raided but not
// attacked. On the last level a full forest stays open to attack.
bool Forest::IsFinished() const {
  return !seeded() && level() < kLastLevel && Trees() == std::ssize(Spots(home_.record["map"]));
}

// ---- its owner ----

void Forest::OwnerCame() {
  // The two belong together: "visits" counts the chances already used up in the absence that began
  // at "seen". Left standing, it would make the next absence skip its first chances.
  home_.record.Set("seen", ToText(call_->now)).Set("visits", 0);
  Save();
}

// Merges an upload into the record. Each value remembers the revision that last set it, so a late
// upload cannot undo a newer one: with acorns at revision 7 and shields at 5, an upload of
// revision 6 sets the shields and leaves the acorns.
void Forest::Update(const Json& values, const Json& query) {
  const int revision = query["revision"].Int(Count("revision") + 1);
  const auto takes = [&](std::string_view name) {
    if (!values.Has(name) || revision < home_.record["revisions"][name].Int()) return false;
    home_.record.Edit("revisions").Set(name, revision);
    return true;
  };
  Json& record = home_.record;
  // The test for spots comes first because takes also notes the revision; a map without spots must
  // not claim one.
  const bool map = !Spots(values["map"]).empty() && takes("map");
  const bool acorns = takes("acorns"), shields = takes("shields");
  if (takes("level")) record.Set("level", std::clamp(values["level"].Int(level()), 1, kLastLevel));
  if (takes("fbid")) record.Set("fbid", values["fbid"].Text().substr(0, 64));
  if (map) record.Set("map", CleanMap(values["map"]));
  if (acorns) record.Set("acorns", std::clamp(values["acorns"].Int(), 0, kMostAcorns));
  if (shields) record.Set("shields", std::clamp(values["shields"].Int(), 0, kMostShields));

  // The game names the last blow it has already reckoned with, and later ones are applied to what
  // it sent. If it knows blow 4 and sends 50 acorns, and blow 5 stole 12, then 38 are kept. Values
  // it did not send have suffered their blows already and are left alone.
  const int known = query["blows"].Int(LastBlow());
  for (const Blow& blow : blows_) {
    if (blow.number <= known) continue;
    if (acorns) Take("acorns", blow.acorns);
    if (shields && blow.kind == Blow::kBlocked) Take("shields", 1);
    if (map && blow.kind == Blow::kFelled) Fell(-1);
  }
  if (map) record.Set("blows_on_map", known);
  record.Set("revision", std::max(revision, Count("revision")));
  Save();
}

// A negative tree is refused because SetTree would take it for any tree. A tree that already
// stands costs nothing and gives false.
bool Forest::Grow(int tree, int price) {
  if (tree < 0 || price < 0 || price > acorns()) return false;
  if (!SetTree(tree, kUnplanted, kGrown) && !SetTree(tree, kCutDown, kGrown)) return false;
  Take("acorns", price);
  Save();
  return true;
}

// The tally of blows stays, because games count on from it.
void Forest::Reset() {
  const Json fresh = Newcomer();
  for (const auto& [name, value] : fresh.Members()) home_.record.Set(name, value);
  // Old blows vanish from the news and from the trees still to be told. "felled_at" holds 100
  // times the level plus trees, so a mark of 607 from level 6 would otherwise keep tree fellers
  // away until the new forest got that far.
  home_.record.Set("news_after", LastBlow()).Set("blows_on_map", LastBlow()).Set("felled_at", 0);
  Save();
}

void Forest::CountOne(std::string_view counter) {
  home_.record.Set(counter, Count(counter) + 1);
  Save();
}

// ---- others ----

void Forest::Suffer(Blow blow) {
  // Games know new news by its time, so no two have the same.
  int64_t at = blow.at.unixMilliseconds();
  // This also keeps blows_ in order of time, without which TakeBackTheFuture could not judge by
  // the last blow.
  if (!blows_.empty()) at = std::max(at, blows_.back().at.unixMilliseconds() + 1);
  blow.at = DateTime::FromUnixMilliseconds(at);
  blow.number = LastBlow() + 1;
  const std::string from = ToText(blow.sender), to = ToText(id());
  const bool raid = blow.kind == Blow::kRaid;
  // A blocked attack counts against the limit on attacks but not against the one on felled trees.
  Limits::Note(*call_, raid ? "raid a forest" : "attack a forest", from, to, 1, blow.at);
  if (blow.kind == Blow::kFelled) Limits::Note(*call_, "fell a tree", from, to, 1, blow.at);
  Write(blow);
}

// Saves the record too, so callers change acorns, shields and trees before they come here.
void Forest::Write(const Blow& blow) {
  call_->database.Run("INSERT INTO forest_blows VALUES (?, ?, ?, ?, ?, ?, ?)", call_->game, id(),
                      blow.number, blow.sender, static_cast<int>(blow.kind), blow.acorns,
                      blow.at.unixMilliseconds());
  blows_.push_back(blow);
  Save();
}

// Where the clock was set back, seeded people have not struck yet. The tally then says less than
// before, under a number of its own, and the game gives back what it had taken.
void Forest::TakeBackTheFuture() {
  const DateTime latest = call_->now + TimeSpan::FromMinutes(1);
  if (blows_.empty() || blows_.back().at <= latest) return;
  // Taken before the blows are erased, so the new entry does not reuse the number of one that a
  // game may already know.
  const int next = LastBlow() + 1;
  const auto neverWas = [&](const Blow& blow) {
    return blow.at > latest && blow.sender < Homes::kFirstId;
  };
  for (const Blow& blow : blows_) {
    if (!neverWas(blow)) continue;
    Take("acorns", -blow.acorns);
    if (blow.kind == Blow::kBlocked) Take("shields", -1);
    if (blow.kind == Blow::kFelled) SetTree(-1, kCutDown, kGrown);
  }
  std::erase_if(blows_, neverWas);
  // Blows by real players did happen, so they stay and are moved to the present.
  for (Blow& blow : blows_) blow.at = std::min(blow.at, call_->now);
  // The deletion must come before the update, which would move these rows to now and hide them
  // from it.
  call_->database.Run(
      "DELETE FROM forest_blows WHERE game = ? AND victim = ? AND at > ? AND sender < ?",
      call_->game, id(), latest.unixMilliseconds(), Homes::kFirstId);
  call_->database.Run("UPDATE forest_blows SET at = ? WHERE game = ? AND victim = ? AND at > ?",
                      call_->now.unixMilliseconds(), call_->game, id(), latest.unixMilliseconds());
  Write({.number = next, .kind = Blow::kTakenBack, .at = call_->now});
}

// An attack must also be within the limit on felled trees, since it may fell one; a raid need not
// be, and may strike a finished forest.
bool Forest::IsOpenTo(int sender, std::string_view deed) const {
  const std::string from = ToText(sender), to = ToText(id());
  return (seeded() || InTheFray()) && Limits::Allows(*call_, deed, from, to) &&
         (deed == "raid a forest" ||
          (!IsFinished() && Limits::Allows(*call_, "fell a tree", from, to)));
}

void Forest::Raided(int sender, int amount, DateTime at) {
  amount = std::min(amount, acorns());
  if (amount < 1) return;
  Take("acorns", amount);
  Suffer({.sender = sender, .kind = Blow::kRaid, .acorns = amount, .at = at});
}

// True only if a tree fell. False means either a blocked attack, which is recorded, or one that
// found nothing to fell, which is not.
bool Forest::Attacked(int sender, int tree, std::optional<bool> succeeds, DateTime at) {
  if (IsFinished()) return false;
  // The caller's word on the outcome counts for seeded forests alone; a real player's shields
  // decide for themselves.
  const bool blocked = seeded() && succeeds ? !*succeeds : Count("shields") > 0;
  if (blocked)
    Take("shields", 1);
  else if (!Fell(tree))
    return false;
  Suffer({.sender = sender, .kind = blocked ? Blow::kBlocked : Blow::kFelled, .at = at});
  return !blocked;
}

// Every four hours of an absence somebody may come by. In the first forests that is rare, and one
// raid must do, or the losses would eat up what a short visit earns. In the later ones a tree takes
// days, so nobody fells another until two more stand than before: he gets on, however little he
// plays.
void Forest::ReceiveVisits() {
  constexpr int kChances = 12, kTreesInPeace = 2;
  // Levels up to 5 allow one raid an absence, 6 to 8 two, and 9 upwards three. The same number
  // over 6 is the chance that a visitor comes: 1/6, 1/3 or 1/2.
  const int mostRaids = std::clamp(level() / 3, 1, 3);
  const DateTime left = Time("seen");
  const auto suffered = [&](Blow::Kind kind) {
    return std::ranges::count_if(blows_,
                                 [&](const Blow& b) { return b.kind == kind && b.at > left; });
  };
  for (int chance = Count("visits"); chance < kChances; ++chance) {
    // The dice depend on forest, absence and chance alone, so a visit comes out the same whenever
    // it is worked out.
    StableRandom dice = People::Dice(Concat(id(), " ", left, " ", chance));
    // The first visit falls 180 to 379 minutes after leaving, the second 420 to 619. The spans
    // never overlap, so once one lies ahead, all later ones do too.
    const DateTime at = left + TimeSpan::FromMinutes(180 + 240 * chance + dice.Below(200));
    if (at > call_->now) return;
    // Counted and saved before anything else is decided, so that a chance without a visitor is not
    // tried again at the next call.
    CountOne("visits");
    if (!InTheFray() || !dice.Chance(mostRaids / 6.0)) continue;
    const int visitor = dice.FromTo(1, People::kSeeded);
    if (dice.Chance(0.5)) {
      // Trees are counted before the blow. At level 5 with 7 trees the mark is 507; one falls, and
      // the next may fall once 9 stand or the level has risen. An attack that a shield blocks sets
      // no mark.
      const int grown = 100 * level() + Trees();
      if (suffered(Blow::kFelled) > 0 || grown < Count("felled_at") + kTreesInPeace) continue;
      if (!Attacked(visitor, -1, {}, at)) continue;
      home_.record.Set("felled_at", grown);
      Save();
    } else if (suffered(Blow::kRaid) < mostRaids) {
      Raided(visitor, std::min(acorns() / dice.FromTo(5, 12), MostLoot(level())), at);
    }
  }
}

// ---- as games get it ----

Json Forest::Profile() const {
  const Person owner = OwnerOf(*call_, id()).value_or(Person{});
  const auto count = [this](Blow::Kind kind) {
    return std::ranges::count(blows_, kind, &Blow::kind);
  };
  return Json()
      .Set("id", id())
      .Set("avatar", owner.avatar)
      .Set("name", owner.name.empty() ? "Player" : owner.name)
      .Set("level", level())
      .Set("acorns", acorns())
      .Set("shields", Count("shields"))
      .Set("raids_sent_count", Count("raids_sent"))
      .Set("raids_received_count", count(Blow::kRaid))
      .Set("attacks_sent_count", Count("attacks_sent"))
      .Set("attacks_received_count", count(Blow::kFelled) + count(Blow::kBlocked))
      .Set("map", home_.record["map"])
      .Set("offline", seeded() || call_->now - Time("seen") > TimeSpan::FromMinutes(5))
      .Set("auto_created", seeded());
}

Json Forest::News() const {
  Json news = Json::EmptyArray();
  for (auto blow = blows_.rbegin(); blow != blows_.rend() && news.size() < kNewsKept; ++blow) {
    // Numbers fall on the way back, so everything further on is older than the last reset as well.
    if (blow->number <= Count("news_after")) break;
    if (blow->kind == Blow::kTakenBack) continue;
    const Person from = OwnerOf(*call_, blow->sender).value_or(Person{});
    // No player learns another's device: games only ask whether it is a dummy's.
    const Json sender = Json()
                            .Set("n", from.name)
                            .Set("a", from.avatar)
                            .Set("device_id", from.seeded() ? "dummy" : "player")
                            .Set("forest_id", blow->sender);
    news.Add(Json()
                 .Set("sndr", sender)
                 .Set("msg", Sentence(*blow, from.name))
                 .Set("time", ToText(blow->at)));
  }
  return news;
}

// The losses are totals over all stored blows, not just the new ones. With felled trees at blows 3
// and 5 and a map that knows up to 4, "trees" is 2 and "attacks_to_apply" is 1.
Json Forest::Myself() const {
  int acorns = 0, shields = 0, trees = 0, treesUntold = 0;
  for (const Blow& blow : blows_) {
    acorns += blow.acorns;
    shields += blow.kind == Blow::kBlocked;
    trees += blow.kind == Blow::kFelled;
    treesUntold += blow.kind == Blow::kFelled && blow.number > Count("blows_on_map");
  }
  Json losses;
  losses.Set("blows", LastBlow()).Set("acorns", acorns);
  losses.Set("shields", shields).Set("trees", trees);
  return Profile()
      .Set("fbid", home_.record["fbid"].Text())
      .Set("news", News())
      .Set("attacks_to_apply", treesUntold)
      .Set("losses", losses)
      .Set("revision", Count("revision"));
}
