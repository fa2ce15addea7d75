// The end of a season: the first two of each group go up a tier, the twelfth and worse go down, and
// every active member gets a prize by the club's tier and rank.

#include "server/Tables.h"
#include "server/clubs/League.h"
#include "server/users/Users.h"

#include <algorithm>
#include <set>

namespace {

constexpr int kLastPromoted = 2, kFirstDemoted = 12;
constexpr int kMostSettled = 60;  // after a longer pause, the seasons beyond these never were
constexpr int kBestShown = 3;

void KeepResult(ServerCall& call, const Member& member, int season, const Json& result) {
  call.database.Run("REPLACE INTO club_prizes VALUES (?, ?, ?, ?)", call.game, member.player,
                    season, result);
}

// The last season that the game has paid, as told in the record that holds the coins. So when the
// record of another device takes its place, the prize is offered again.
int LastPaid(ServerCall& call, const std::string& player) {
  return Users::Find(call, player)["leagues_paid_season"].Int();
}

const Users::OnSync kPaid("clubs", [](ServerCall& call, Json&) {
  constexpr int kSeasonsKept = 4;  // as long as a device may stay away
  call.database.Run(
      "DELETE FROM club_prizes WHERE game = ? AND player = ? AND season <= ? AND season > 0",
      call.game, call.player, LastPaid(call, call.player) - kSeasonsKept);
});

}  // namespace

// ---- a clock that was ahead ----

// How all stood when a season began to be settled. Where the clock is set back, none of what came
// of it ever was.
static const Tables kStandingsTables(
    "club_standings", {"CREATE TABLE club_standings (game TEXT, season INTEGER, standings TEXT,"
                       " PRIMARY KEY (game, season))"});

static constexpr int kSeasonsKept = 8;

static auto StandingOf(Club& club) {
  return std::tie(club.tier, club.group, club.multiplier, club.leftPoints, club.totalPoints,
                  club.totalPrizes, club.seasons, club.bestMember);
}
static auto StandingOf(Member& member) {
  return std::tie(member.points, member.pastPoints, member.lastPoints, member.bestPoints,
                  member.lastRank);
}

template <class T>
static void WriteStanding(T& one, Json& standings) {
  std::apply(
      [&](const auto&... values) {
        standings.Set(ToText(one.id), JsonList(std::vector<std::string>{ToText(values)...}));
      },
      StandingOf(one));
}

template <class T>
static void ReadStanding(const Json& standing, T& one) {
  size_t place = 0;
  std::apply([&](auto&... values) { (FromText(standing[place++].Text(), values), ...); },
             StandingOf(one));
}

void League::KeepStandings() {
  Json ofClubs = Json::EmptyObject(), ofPlayers = Json::EmptyObject(),
       leaders = Json::EmptyObject();
  for (auto& [id, club] : clubs) {
    WriteStanding(club, ofClubs);
    if (const Member* const leader = LeaderOf(club); !leader->seeded)
      leaders.Set(ToText(id), leader->id);
  }
  for (const auto& [id, player] : records_.players) WriteStanding(*player, ofPlayers);
  call.database.Run("REPLACE INTO club_standings VALUES (?, ?, ?)", call.game, season_,
                    Json().Set("clubs", ofClubs).Set("members", ofPlayers).Set("leaders", leaders));
  call.database.Run("DELETE FROM club_standings WHERE game = ? AND season <= ?", call.game,
                    season_ - kSeasonsKept);
  call.database.Run("DELETE FROM club_gifts WHERE game = ? AND at < ?", call.game,
                    StartOf(season_ - kSeasonsKept));
}

// Points that were earned meanwhile count for the season that really runs. Where none was settled,
// the clock is behind, and the season waits for it; unless that would take too long.
void League::GoBackTo(int season) {
  const auto rows = call.database.Run(
      "SELECT season, standings FROM club_standings WHERE game = ? AND season <= ?"
      " ORDER BY season DESC LIMIT 1",
      call.game, season);
  if (rows.empty() && season_ - season <= kSeasonsKept) return;
  season_ = season;
  if (!rows.empty()) {
    FromText(rows[0][0], season_);
    const Json standings = Json::Parse(rows[0][1]).value_or(Json());
    for (auto& [id, club] : clubs) ReadStanding(standings["clubs"][ToText(id)], club);
    for (const auto& [id, player] : records_.players) {
      const std::string number = ToText(player->id);
      if (!standings["members"].Has(number)) continue;
      const int64_t since = player->points;
      ReadStanding(standings["members"][number], *player);
      player->points += since;
      Save(*player);
    }
    // Who never was away that long leads his club again.
    for (const auto& [club, id] : standings["leaders"].Members()) {
      Member* const leader = FindMember(id.Int());
      if (!leader || ToText(leader->club) != club || leader->role == Member::kLeader) continue;
      SetRole(*LeaderOf(clubs.at(leader->club)), Member::kCoLeader);
      SetRole(*leader, Member::kLeader);
    }
  }
  call.database.Run("DELETE FROM club_standings WHERE game = ? AND season >= ?", call.game,
                    season_);
  call.database.Run("DELETE FROM club_prizes WHERE game = ? AND season >= ?", call.game, season_);
}

// ---- the end of a season ----

void League::SettleSeasons() {
  const int current = static_cast<int>((now_ - StartOf(0)) / kWeek);
  if (current == season_) return;
  if (current < season_) GoBackTo(current);
  if (current < season_) return;
  if (current > season_) KeepStandings();
  for (int settled = 0; season_ < current && settled < kMostSettled; ++settled) {
    LiveUntil(StartOf(season_ + 1));
    EndSeason();
    if (season_ % 4 == 0) FoundSeededClub();
  }
  season_ = current;
  points_.clear();
  for (auto& [id, club] : clubs) Save(club);
  call.database.Run("UPDATE leagues SET season = ? WHERE game = ?", season_, call.game);
}

void League::EndSeason() {
  std::set<std::pair<int, int>> groups;
  for (const auto& [id, club] : clubs) groups.emplace(club.tier, club.group);

  std::map<int, int> nextTiers;
  for (const auto& [tier, group] : groups) {
    const std::vector<Club*> standings = Standings(tier, group);
    const auto watched = [&](const Club* club) { return HasRealMembers(*club); };
    const Json told = std::ranges::any_of(standings, watched) ? ForGame(standings) : Json();
    for (int rank = 1; Club * club : standings) {
      const int step = rank <= kLastPromoted ? -1 : rank >= kFirstDemoted ? 1 : 0;
      nextTiers[club->id] = std::clamp(tier + step, Club::kTopTier, Club::kBottomTier);
      if (watched(club)) RewardMembers(*club, rank, nextTiers[club->id], told);
      club->totalPoints += PointsOf(*club);
      club->totalPrizes += economy.SeasonPrize(tier, rank++);
    }
  }

  for (const auto& [id, player] : records_.players) {
    Member& member = *player;
    if (member.points + member.lastPoints == 0) continue;
    // Under the season 0 waits the hint that a club would have brought a prize.
    if (member.club == Club::kNone && member.points > 0)
      KeepResult(call, member, 0, Json().Set("season_rewards", Json().Set("reward", -1)));
    member.bestPoints = std::max(member.bestPoints, member.points);
    member.pastPoints += member.points;
    member.lastPoints = std::exchange(member.points, 0);
    Save(member);
  }

  call.database.Run(
      "DELETE FROM club_results WHERE game = ? AND NOT EXISTS (SELECT 1 FROM club_prizes p"
      " WHERE p.game = club_results.game AND p.season = club_results.season"
      " AND p.result = CAST(club AS TEXT))",
      call.game);
  ++season_;
  for (auto& [id, club] : clubs) {
    club.tier = nextTiers[id];
    club.leftPoints = 0;
    ++club.seasons;
    // The higher they play, the more the seeded ones spend on it.
    const int tenths = StableRandom(season_ * 1000 + id).Below(Club::kBottomTier - club.tier + 1);
    club.multiplier = Decimal("0.1") * (10 + (HasRealMembers(club) ? 0 : tenths));
  }
  Regroup();
  points_.clear();
}

void League::RewardMembers(Club& club, int rank, int nextTier, const Json& standings) {
  const std::vector<Member*> ranked = Ranked(club);
  club.bestMember = ranked[0]->id;
  if (std::ranges::none_of(ranked,
                           [&](const Member* one) { return !one->seeded && IsActive(*one); }))
    return;

  Json result;
  result.Edit("season_rewards")
      .Set("season", season_)
      .Set("reward", economy.SeasonPrize(club.tier, rank))
      .Set("promoted", nextTier < club.tier)
      .Set("demoted", nextTier > club.tier)
      .Set("last_rank", rank)
      .Set("last_tier", club.tier)
      .Set("last_points_multiplier", club.multiplier);
  result.Set("season_ranks", standings);
  for (int place = 0; place < std::min<int>(kBestShown, ranked.size()); ++place)
    result.Edit("mvp_ranks").Add(ForGame(*ranked[place]));

  const char* const move = nextTier < club.tier   ? " and moved up!"
                           : nextTier > club.tier ? " and moved down"
                                                  : "";
  Announce(club, Concat("The club finished the season in place ", rank, move));
  call.database.Run("REPLACE INTO club_results VALUES (?, ?, ?, ?)", call.game, season_, club.id,
                    result);
  const bool ledBySeeded = LeaderOf(club)->seeded;
  for (int place = 1; Member * member : ranked) {
    if (!member->seeded) {
      member->lastRank = place;
      Save(*member);
      // A prize of nothing would never be reported as paid, and hold up the next.
      if (IsActive(*member) && result["season_rewards"]["reward"].Long() > 0)
        KeepResult(call, *member, season_, club.id);
      if (ledBySeeded && place <= kBestShown && member->points > 0)
        SetRole(*member, Member::kCoLeader);
    }
    ++place;
  }
}

// Even groups. Those of the bottom tier keep a place free for a new club.
void League::Regroup() {
  std::map<int, std::vector<Club*>> tiers;
  for (auto& [id, club] : clubs) tiers[club.tier].push_back(&club);
  for (auto& [tier, all] : tiers) {
    StableRandom(season_).Shuffle(all);
    const size_t most = kGroupSize - (tier == Club::kBottomTier);
    const size_t groups = (all.size() + most - 1) / most;
    for (size_t i = 0; i < all.size(); ++i) all[i]->group = static_cast<int>(i % groups);
  }
}

Json League::TakeSeasonResult(const Member& member) {
  const auto rows = call.database.Run(
      "SELECT season, result FROM club_prizes WHERE game = ? AND player = ?"
      " AND (season > ? OR season = 0) ORDER BY season = 0, season LIMIT 1",
      call.game, member.player, LastPaid(call, member.player));
  if (rows.empty()) return {};
  if (rows[0][0] == "0") {
    call.database.Run("DELETE FROM club_prizes WHERE game = ? AND player = ? AND season = 0",
                      call.game, member.player);
    if (member.club != Club::kNone) return {};
  }
  const Json result = Json::Parse(rows[0][1]).value_or(Json());
  if (result.IsObject()) return result;
  const auto ofClub = call.database.Run(
      "SELECT result FROM club_results WHERE game = ? AND season = ? AND club = ?", call.game,
      rows[0][0], result.Int());
  return ofClub.empty() ? Json() : Json::Parse(ofClub[0][0]).value_or(Json());
}
