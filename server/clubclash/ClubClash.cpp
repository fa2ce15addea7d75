// The club clash. A club gets its opponent when the first of its members asks: the club of its
// group that is likely to come closest to it. The result is fixed at the first call after the end,
// whoever comes or goes later, unless a clock that was ahead had ended it.

#include "server/Tables.h"
#include "server/contests/ClubShares.h"

#include <algorithm>
#include <cmath>

namespace {

// `fielded`: how many of the opponent's members count. `result`: the match, once it is over.
// `seats`: of the club when they met. Prizes go by them, and none shrinks as the club grows.
const Tables kClubClashTables("clubclash",
                              {"CREATE TABLE club_clashes (game TEXT, run INTEGER, club INTEGER,"
                               " opponent INTEGER, fielded INTEGER, result TEXT, seats INTEGER,"
                               " PRIMARY KEY (game, run, club))"},
                              2);

constexpr int kSecondsToCount = 60;  // after the end, during which the status is "rewarding"

// Levels a day; a real player is taken for a steady one.
double Pace(const ClubSummary& club, size_t fielded) {
  constexpr double kOfRealPlayer = 7;
  double pace = 0;
  for (size_t seat = 0; seat < std::min(fielded, club.members.size()); ++seat)
    pace += club.members[seat].person.seeded() ? club.members[seat].person.pace : kOfRealPlayer;
  return pace;
}

// A larger opponent fields only as many as the club has, so that a young club can win too.
void Pair(ServerCall& call, const EventRun& run, const ClubSummary& club) {
  constexpr size_t kCandidates = 8;
  const size_t fielded = club.members.size();
  std::vector<int> candidates = Clubs::RivalsOf(call, club.id);
  People::Dice(Concat("clash ", run.id, " ", club.id)).Shuffle(candidates);
  candidates.resize(std::min(candidates.size(), kCandidates));
  std::optional<std::pair<double, int>> closest;
  for (const int id : candidates) {
    const std::optional<ClubSummary> other = Clubs::Find(call, id);
    if (!other || other->members.empty()) continue;
    const std::pair gap(std::abs(Pace(*other, fielded) - Pace(club, fielded)), id);
    closest = std::min(closest.value_or(gap), gap);
  }
  if (closest)
    call.database.Run("INSERT INTO club_clashes VALUES (?, ?, ?, ?, ?, '', ?)", call.game, run.id,
                      club.id, closest->second, fielded, club.maxMembers);
}

int64_t Crowns(ServerCall& call, const EventRun& run, const ClubSummary& club) {
  return ClubShares::Sum(ClubShares::Of(call, run, club, "crowns", Clubs::kPointsPerLevel));
}

// Null while the club has no opponent.
Json Match(ServerCall& call, const EventRun& run, const ClubSummary& club) {
  const auto kept = [&] {
    return call.database.Run(
        "SELECT opponent, fielded, result, seats FROM club_clashes WHERE game = ? AND run = ?"
        " AND club = ?",
        call.game, run.id, club.id);
  };
  if (kept().empty() && call.now < run.end) Pair(call, run, club);
  const Database::Rows rows = kept();
  if (rows.empty()) return {};
  const bool isOver = call.now >= run.end;
  const std::optional<Json> result = Json::Parse(rows[0][2]);
  if (result && isOver) return *result;

  // One that has broken up has no crowns.
  ClubSummary opponent = Clubs::Find(call, Json(rows[0][0]).Int()).value_or(ClubSummary());
  opponent.members.resize(std::min<size_t>(opponent.members.size(), Json(rows[0][1]).Int()));
  const int seats = Json(rows[0][3]).Int();
  const Json match = Json()
                         .Set("capacity", seats)
                         .Set("crowns", Crowns(call, run, club))
                         .Set("opponent", Json()
                                              .Set("name", opponent.name)
                                              .Set("crowns", Crowns(call, run, opponent))
                                              .Set("avatar", opponent.avatar)
                                              .Set("capacity", seats));
  if (result || isOver)
    call.database.Run("UPDATE club_clashes SET result = ? WHERE game = ? AND run = ? AND club = ?",
                      isOver ? match.Write() : "", call.game, run.id, club.id);
  return match;
}

int Prize(const Json& currency, const Json& match) {
  const Json& opponent = match["opponent"];
  if (match["crowns"].Long() < opponent["crowns"].Long()) return 0;
  const int64_t pool = match["crowns"].Long() + opponent["crowns"].Long();
  const int64_t seats = match["capacity"].Long() + opponent["capacity"].Long();
  int prize = currency["base_reward"].Int();
  for (const auto& [threshold, amount] : currency["crown_threshold_rewards"].Members())
    if (pool >= seats * Json(threshold).Int()) prize = amount.Int();
  return prize;
}

void UploadClash(ServerCall& call, const EventRun& run, const Json& sent, Json& progress) {
  ClubShares::Enlist(call, progress);
  Standings::TakePoints(call, run, sent, "crowns", progress);
}

void DescribeClash(ServerCall& call, const EventRun& run, Json& data) {
  const int crowns = data["progress"]["crowns"].Int();
  data.Set("membership_crowns", crowns);
  const std::optional<ClubSummary> club = ClubShares::CallersClub(call, run);
  Json match = club ? Match(call, run, *club) : Json();
  if (match.IsNull()) return;
  const bool counted = call.now >= run.end + TimeSpan::FromSeconds(kSecondsToCount);
  match.Set("status", counted ? "rewarded" : call.now >= run.end ? "rewarding" : "created");
  data.Set("match", match);
  if (!counted) return;
  const Json& economy = run.data["economy"];
  data.Set("reward", Json()
                         .Set("id", run.id)
                         .Set("reward", Json()
                                            .Set("coins", Prize(economy["coins"], match))
                                            .Set("golden", Prize(economy["golden"], match))));
}

const LiveEvents::Rules kClashRules("CrownClashCvC", {.upload = UploadClash,
                                                      .describe = DescribeClash,
                                                      .hasResult = true});

}  // namespace
