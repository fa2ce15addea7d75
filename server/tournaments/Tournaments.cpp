// Tournaments: one after another, each for 48 hours. A player enters the running one with the first
// call to the clubs, in a heat of 50 of one tier, where seeded people take the seats that no real
// player has. The last one that the player entered is settled at the first call after its end; it
// moves the best ten up and the worst twenty down.

#include "server/Tables.h"
#include "server/clubs/Clubs.h"
#include "server/contests/Standings.h"
#include "server/users/Users.h"

#include <algorithm>
#include <cmath>

namespace {

// `rank` is 0 until the entry is settled.
const Tables kTournamentsTables(
    "tournaments",
    {"CREATE TABLE tournament_entries (game TEXT, player TEXT, round INTEGER, tier INTEGER,"
     " heat INTEGER, score INTEGER, rank INTEGER, PRIMARY KEY (game, player, round));"
     "CREATE INDEX tournament_heats ON tournament_entries (game, round, tier, heat)"},
    2);

constexpr int64_t kSeconds = 48 * 60 * 60;
constexpr int kSeats = 50, kRealSeats = 10, kPromoted = 10, kDemoted = 20;
constexpr int kTopTier = 1, kBottomTier = 20;
constexpr int kUnlockLevel = 50;

struct Entry {
  int round = 0, tier = kBottomTier, heat = 0, score = 0, rank = 0;

  DateTime start() const { return DateTime::FromUnixSeconds(round * kSeconds); }
  DateTime end() const { return DateTime::FromUnixSeconds((round + 1) * kSeconds); }
};

int Number(const std::string& text) {
  return Json(text).Int();
}

// The caller's newest one up to that round.
std::optional<Entry> EntryUpTo(ServerCall& call, int round) {
  for (const auto& row : call.database.Run(
           "SELECT round, tier, heat, score, rank FROM tournament_entries"
           " WHERE game = ? AND player = ? AND round <= ? ORDER BY round DESC LIMIT 1",
           call.game, call.player, round))
    return Entry{Number(row[0]), Number(row[1]), Number(row[2]), Number(row[3]), Number(row[4])};
  return {};
}

std::vector<Standing> TournamentRanking(ServerCall& call, const Entry& entry) {
  std::vector<Standing> ranking;
  for (const auto& row :
       call.database.Run("SELECT player, score FROM tournament_entries"
                         " WHERE game = ? AND round = ? AND tier = ? AND heat = ?",
                         call.game, entry.round, entry.tier, entry.heat))
    if (const std::optional<Person> player = Standings::RealPlayer(call, row[0]))
      ranking.push_back({*player, Number(row[1])});

  // Two levels a day lead out of the lowest tier, a few to where places pay, and about twenty to
  // the highest.
  const double height = double(kBottomTier - entry.tier) / (kBottomTier - 1);
  const double keenness = std::lerp(0.22, 2.0, height * height);
  const std::string heat = Concat("tournament ", entry.round, " ", entry.tier, " ", entry.heat);
  // Three play to win, in some heats harder than in others: so many levels a day.
  double toWin = std::lerp(4.0, 18.0, People::Dice(heat).FloatBelowOne());
  int place = 0;
  for (const Person& rival :
       People::Rivals(call, kSeats - static_cast<int>(ranking.size()), heat)) {
    const double own = place++ < 3 ? std::max(keenness, toWin / rival.pace) : keenness;
    ranking.push_back({rival, rival.Score(entry.start(), std::min(call.now, entry.end()),
                                          own * Standings::kApplesPerLevel)});
    toWin *= 0.75;
  }
  Standings::Sort(ranking);
  return ranking;
}

// The tier that it leads to.
int Settle(ServerCall& call, const Entry& last) {
  const int rank = Standings::RankOf(TournamentRanking(call, last), call.player);
  call.database.Run(
      "UPDATE tournament_entries SET rank = ? WHERE game = ? AND player = ? AND round = ?", rank,
      call.game, call.player, last.round);
  return std::clamp(last.tier - (rank <= kPromoted) + (rank > kSeats - kDemoted), kTopTier,
                    kBottomTier);
}

// What he earned by a clock that was ahead. It counts for the tournament in which he plays next,
// and where he enters later follows from that one.
int TakeFromLater(ServerCall& call, int round) {
  const auto later = [&](std::string_view what) {
    return call.database.Run(
        Concat(what, " FROM tournament_entries WHERE game = ? AND player = ? AND round > ?"),
        call.game, call.player, round);
  };
  const int score = Number(later("SELECT SUM(score)")[0][0]);
  later("DELETE");
  return score;
}

// The caller's entry in the running tournament; none below the level for it.
std::optional<Entry> EnterTournament(ServerCall& call) {
  const int round = static_cast<int>(call.now.unixSeconds() / kSeconds);
  const std::optional<Entry> last = EntryUpTo(call, round);
  if (last && last->round == round) return last;
  Person player{.id = call.player, .level = Users::LevelOf(Users::Find(call, call.player))};
  Clubs::JoinProfile(call, player);
  if (!last && player.level < kUnlockLevel) return {};

  Entry entry{.round = round, .tier = last ? Settle(call, *last) : kBottomTier};
  // The last heat is filled before another begins.
  for (const auto& row : call.database.Run(
           "SELECT heat, COUNT(*) FROM tournament_entries WHERE game = ? AND round = ? AND tier = ?"
           " GROUP BY heat ORDER BY heat DESC LIMIT 1",
           call.game, round, entry.tier))
    entry.heat = Number(row[0]) + (Number(row[1]) >= kRealSeats);
  call.database.Run("INSERT INTO tournament_entries VALUES (?, ?, ?, ?, ?, 0, 0)", call.game,
                    call.player, round, entry.tier, entry.heat);
  return entry;
}

const Clubs::OnPoints kTournamentPoints([](ServerCall& call, int points) {
  if (const std::optional<Entry> entry = EnterTournament(call))
    call.database.Run(
        "UPDATE tournament_entries SET score = MIN(score + ?, 999999999)"
        " WHERE game = ? AND player = ? AND round = ?",
        points + TakeFromLater(call, entry->round), call.game, call.player, entry->round);
});

// Who has not played in the lowest tier was part of nothing, and has nothing to hear.
bool IsNews(const Entry& last) {
  return last.rank > 0 && (last.score > 0 || last.tier < kBottomTier);
}

// The last result is named all through the next tournament; its end tells it from others.
const Clubs::OnAnswer kInfo([](ServerCall& call, Json& answer) {
  const std::optional<Entry> entry = EnterTournament(call);
  Json info = Json().Set("enabled", entry.has_value());
  if (entry) {
    Json rankings = Json::EmptyArray();
    for (const Standing& standing : TournamentRanking(call, *entry))
      rankings.Add(Standings::Entry(call, standing, "score"));
    info.Set("tier_priority", entry->tier)
        .Set("ends_at", ToText(entry->end()))
        .Set("rankings", rankings);
    if (const std::optional<Entry> last = EntryUpTo(call, entry->round - 1); last && IsNews(*last))
      info.Set("last_tier_priority", last->tier)
          .Set("last_rank", last->rank)
          .Set("last_score", last->score)
          .Set("last_ends_at", ToText(last->end()));
  }
  answer.Set("tournament_info", info);
});

// For scripts: {"tier": 6, "score": 500} for the running tournament of whoever was heard last, or
// of "user_id".
const Route kSetTournament("POST", "/local/tournament", [](ServerCall& call) {
  const std::vector<std::string> players = Users::All(call);
  if (call.player.empty() && !players.empty()) call.player = players.front();
  const std::optional<Entry> entry = EnterTournament(call);
  if (!entry) return call.Refuse(404);
  TakeFromLater(call, entry->round);
  call.database.Run(
      "UPDATE tournament_entries SET tier = ?, score = ? WHERE game = ? AND player = ? AND round = "
      "?",
      std::clamp(call.body["tier"].Int(entry->tier), kTopTier, kBottomTier),
      std::max(call.body["score"].Int(entry->score), 0), call.game, call.player, entry->round);
  return Success();
});

}  // namespace
