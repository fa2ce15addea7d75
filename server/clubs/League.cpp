/*
 * Runs the clubs of one game: who sits where, what they earned and gave, their requests and their
 * walls. Records stay in memory between calls and are loaded again when the clock was set back.
 * Making a League first settles the seasons, lets the caller's club catch up and answers requests.
 * After that Join, Leave, Give and Earn change memberships, save the rows and keep rosters and
 * cached points in step. Points of seeded people are not stored but worked out from the time.
 */
#include "server/clubs/League.h"

#include "server/Tables.h"
#include "server/clubs/ClubTalk.h"
#include "server/clubs/Clubs.h"
#include "server/users/Users.h"

#include <algorithm>
#include <climits>
#include <utility>

namespace {

// Rows are read with SELECT * and written without column names, so the columns of clubs,
// club_members and club_requests must stand in the order of their record's Columns(), after the
// game.
const Tables kLeagueTables(
    "clubs",
    {"CREATE TABLE leagues (game TEXT PRIMARY KEY, since INTEGER, season INTEGER, last_id INTEGER);"
     "CREATE TABLE clubs (game TEXT, id INTEGER, name, motto, crest, closed, requirement, tier,"
     " tier_group, coins, multiplier, left_points, total_points, total_prizes, seasons,"
     " best_member, founded, lived_until, PRIMARY KEY (game, id));"
     "CREATE TABLE club_members (game TEXT, id INTEGER, player, name, avatar, club, role, joined,"
     " coins, gave_at, level, golden, social_id, social_picture, first_reward, first_joined,"
     " points, earned_at, past_points, last_points, best_points, last_rank, rewarded_day,"
     " name_changed, avatar_changed, wished, PRIMARY KEY (game, id));"
     "CREATE TABLE club_requests (game TEXT, id INTEGER, club INTEGER, member INTEGER, kind, at,"
     " PRIMARY KEY (game, id));"
     "CREATE TABLE club_lines (game TEXT, club INTEGER, wall INTEGER, at INTEGER, line TEXT);"
     "CREATE INDEX club_lines_in_order ON club_lines (game, club, wall, at);"
     // The result names the club, whose members have the rest of it in common.
     "CREATE TABLE club_prizes (game TEXT, player TEXT, season INTEGER, result TEXT,"
     " PRIMARY KEY (game, player, season));"
     "CREATE INDEX club_prizes_by_season ON club_prizes (game, season, result);"
     "CREATE TABLE club_results (game TEXT, season INTEGER, club INTEGER, result TEXT,"
     " PRIMARY KEY (game, season, club));"
     // Of seeded people.
     "CREATE TABLE club_gifts (game TEXT, club INTEGER, member INTEGER, coins INTEGER,"
     " at INTEGER)"},
    6);

constexpr int kFirstOwnId = 100'000;  // those below belong to the Crowd
constexpr int kWallLines = 50;

template <class Record>
std::vector<Record> ReadAll(ServerCall& call, std::string_view table) {
  std::vector<Record> records;
  for (const auto& row : call.database.Run(
           Concat("SELECT * FROM ", table, " WHERE game = ? ORDER BY id"), call.game)) {
    // Counting up before each read skips the first column, the game. The comma fold runs from left
    // to right, so values meet their columns in order.
    size_t column = 0;
    std::apply([&](auto&... values) { (FromText(row.at(++column), values), ...); },
               records.emplace_back().Columns());
  }
  return records;
}

template <class Record>
void WriteOne(ServerCall& call, std::string_view table, Record& record) {
  std::apply(
      [&](const auto&... values) {
        const std::vector<std::string_view> places(sizeof...(values) + 1, "?");
        call.database.Run(Concat("REPLACE INTO ", table, " VALUES (", Join(places, ","), ")"),
                          call.game, values...);
      },
      record.Columns());
}

// For clubs, memberships and requests; none comes twice, so a closed club stays closed.
int NewId(ServerCall& call) {
  // Counts up before reading: with last_id at 100000 from Seed, the first id is 100001.
  call.database.Run("UPDATE leagues SET last_id = last_id + 1 WHERE game = ?", call.game);
  return Json(call.database.Run("SELECT last_id FROM leagues WHERE game = ?", call.game)[0][0])
      .Int();
}

DateTime At(int64_t seconds) {
  return DateTime::FromUnixSeconds(seconds);
}

}  // namespace

// A now_ before readAt means that the clock was set back, and Load then takes away what lies
// ahead. now_ is set anew after the seasons are settled, so the rest works at the time of the
// call. A caller without a membership gets none here; OfPerson makes it when somebody asks for
// him.
League::League(ServerCall& call)
    : call(call),
      economy(call),
      language(call.body["language"].Text(call.query["language"].Text())),
      crowd(Crowd::Of(call)),
      clubs(call.Kept<LeagueRecords>().clubs),
      requests(call.Kept<LeagueRecords>().requests),
      records_(call.Kept<LeagueRecords>()),
      since_(records_.since),
      season_(records_.season),
      now_(call.now.unixSeconds()) {
  if (records_.clubs.empty() || now_ < records_.readAt) Load();
  records_.readAt = now_;
  SettleSeasons();
  now_ = call.now.unixSeconds();
  const auto caller = records_.players.find(call.player);
  if (caller != records_.players.end())
    if (Club* const club = FindClub(caller->second->club)) {
      Live(*club, now_);
      ReplaceAbsentLeader(*club);
      GiveWay(*club);
    }
  AnswerRequests();
}

// The order matters. since_ must be known before AddSeeded reads it. Saved members come before the
// crowd, so a seeded person who has changed keeps his row and the others are made anew. Rosters
// follow when all memberships are there. DropTorn goes before TakeBackTheFuture, which uses the
// member of a request without asking for null.
void League::Load() {
  records_ = LeagueRecords(call);
  const auto rows =
      call.database.Run("SELECT since, season FROM leagues WHERE game = ?", call.game);
  if (!rows.empty()) {
    FromText(rows[0][0], since_);
    FromText(rows[0][1], season_);
    const int64_t since = People::CountFrom(At(since_), At(now_)).unixSeconds();
    if (since != since_)
      call.database.Run("UPDATE leagues SET since = ? WHERE game = ?", since_ = since, call.game);
  }
  for (Club& club : ReadAll<Club>(call, "clubs")) clubs.emplace(club.id, std::move(club));
  // Asks for the row of the league, not for clubs, so clubs that have closed are not made again.
  if (rows.empty()) Seed();
  for (Member& member : ReadAll<Member>(call, "club_members")) {
    if (member.id < kFirstOwnId) member.seeded = &crowd.people.at(member.id - 1);
    Member& kept = records_.members.emplace(member.id, std::move(member)).first->second;
    if (!kept.seeded) records_.players[kept.player] = &kept;
  }
  for (int id = 1; id <= std::ssize(crowd.people); ++id)
    if (!records_.members.contains(id)) AddSeeded(id);
  for (auto& [id, member] : records_.members) {
    if (!clubs.contains(member.club)) member.club = Club::kNone;
    if (member.club != Club::kNone) records_.rosters[member.club].push_back(&member);
  }
  requests = ReadAll<ClubRequest>(call, "club_requests");
  DropTorn();
  TakeBackTheFuture();
}

// What has lost its other half when a damaged file was saved.
void League::DropTorn() {
  std::erase_if(clubs, [&](const auto& one) { return Roster(one.second).empty(); });
  for (const auto& [id, club] : clubs)
    if (!LeaderOf(club)) HeirOf(club)->role = Member::kLeader;
  std::erase_if(requests, [&](const ClubRequest& request) {
    return !FindMember(request.member) || !clubs.contains(request.club);
  });
}

// Where the clock was set back, seeded people have not done yet what lies ahead. What players did
// stays, and was now; but a gift holds up no other.
void League::TakeBackTheFuture() {
  const int64_t latest = now_ + 60;  // some words are written a little early
  const auto isAhead = [&](int64_t time) { return time > latest; };
  const auto wasNow = [&](auto&... times) { ((times = std::min(times, now_)), ...); };

  for (const ClubRequest& request : std::vector(requests))
    if (request.kind == ClubRequest::kAsked && isAhead(request.at) &&
        FindMember(request.member)->seeded)
      DropRequests(request.member, request.club);
  for (ClubRequest& request : requests) wasNow(request.at);

  for (auto& [id, member] : records_.members) {
    // Leave changes rosters and may close a club, but takes nobody out of members, so this loop
    // can go on.
    if (member.seeded && isAhead(member.joined)) Leave(member);
    if (!isAhead(std::max({member.joined, member.gaveAt, member.earnedAt}))) continue;
    if (isAhead(member.gaveAt)) member.gaveAt = 0;
    wasNow(member.joined, member.firstJoined, member.earnedAt);
    if (member.rewardedDay > now_ / kDay) member.rewardedDay = 0;  // games know which they have had
    Save(member);
  }
  for (const auto& row :
       call.database.Run("SELECT club, member, sum(coins) FROM club_gifts WHERE game = ? AND at > ?"
                         " GROUP BY club, member",
                         call.game, latest)) {
    const int64_t coins = Json(row[2]).Long();
    Member& giver = *FindMember(Json(row[1]).Int());
    Club* const club = FindClub(Json(row[0]).Int());
    if (club && giver.club == club->id) giver.coins = std::max<int64_t>(giver.coins - coins, 0);
    Save(giver);
    if (!club) continue;
    // The club falls back no further than its members need: with 12 seated it keeps at least
    // CoinsFor(12), so nobody loses his seat.
    club->coins = std::max(club->coins - coins, economy.CoinsFor(Roster(*club).size()));
    Save(*club);
  }
  call.database.Run("DELETE FROM club_gifts WHERE game = ? AND at > ?", call.game, latest);
  for (auto& [id, club] : clubs) {
    if (!isAhead(std::max(club.founded, club.livedUntil))) continue;
    // With livedUntil still ahead, Join would not call Live until the clock had caught up.
    wasNow(club.founded, club.livedUntil);
    Save(club);
  }
  // Only players' lines have no mark.
  call.database.Run(
      "DELETE FROM club_lines WHERE game = ? AND at > ? AND (wall = ? OR instr(line, ?) > 0)",
      call.game, latest, int{kLog}, ClubTalk::kMark);
  // Players' lines are moved to now_, as Read leaves out lines that are ahead.
  call.database.Run("UPDATE club_lines SET at = ? WHERE game = ? AND at > ?", now_, call.game,
                    latest);
}

void League::Seed() {
  since_ = now_;
  season_ = static_cast<int>((now_ - StartOf(0)) / kWeek);
  call.database.Run("INSERT INTO leagues VALUES (?, ?, ?, ?)", call.game, now_, season_,
                    kFirstOwnId);
  for (Club club : crowd.clubs) {
    club.seasons = 1 + 2 * (Club::kBottomTier - club.tier) + club.id % 3;
    club.founded = StartOf(season_ - club.seasons);
    club.coins = economy.CoinsFor(crowd.rosters[club.id - 1].size() + 2) + club.id % 7 * 100;
    club.totalPrizes = club.seasons * economy.SeasonPrize(club.tier, 8);
    Save(clubs[club.id] = club);
  }
}

// ---- looking up ----

Club* League::FindClub(int id) {
  // Null for a club that has closed. Leave closes a club with its last member, so look it up again
  // afterwards rather than keep the pointer.
  const auto found = clubs.find(id);
  return found == clubs.end() ? nullptr : &found->second;
}

Member* League::FindMember(int id) {
  const auto found = records_.members.find(id);
  return found == records_.members.end() ? nullptr : &found->second;
}

// Makes the person as he was at the start and saves nothing; his row is written when something
// about him changes. Person::club is a place from 0, the club's id is one more.
void League::AddSeeded(int id) {
  const Person& person = crowd.people[id - 1];
  Member& member = records_.members[id];
  member.id = id;
  member.seeded = &person;
  member.name = person.name;
  member.avatar = person.avatar;
  if (person.club == Person::kNoClub) return;

  const std::vector<int>& roster = crowd.rosters[person.club];
  member.club = person.club + 1;
  member.role = id == roster[0]   ? Member::kLeader
                : id == roster[1] ? Member::kCoLeader
                                  : Member::kPlain;
  // Two weeks back lies before the season that since_ falls in, so PointsOf counts his first
  // season from its beginning.
  member.joined = since_ - 2 * kWeek;
  // Dividing by 100 before multiplying by 50 leaves multiples of 50. If 4000 coins are shared by
  // 10, a share is 400, and an id ending in 3 gets 400 * 3 / 100 * 50 = 600.
  member.coins = economy.CoinsFor(roster.size() + 2) / roster.size() * (id % 5) / 100 * 50;
}

// Makes and saves a membership for a player who has none yet, so even a lookup can write. Null for
// an id that neither the crowd, the memberships nor Users know.
Member* League::OfPerson(const std::string& id) {
  if (const int seeded = crowd.MembershipOf(id)) return FindMember(seeded);
  if (const auto known = records_.players.find(id); known != records_.players.end())
    return known->second;

  const Json record = Users::Find(call, id);
  if (record.IsNull()) return nullptr;
  DropForgotten();
  const int membership = NewId(call);
  Member& member = records_.members[membership];
  member.id = membership;
  member.player = id;
  records_.players[id] = &member;
  member.level = std::max(Users::LevelOf(record), 1);
  Save(member);
  return &member;
}

// Newcomers who did nothing are forgotten, and so are their memberships, and the clubs that they
// leave to their seeded guests. A few at a time: somebody waits.
void League::DropForgotten() {
  for (const auto& row :
       call.database.Run("SELECT id FROM club_members WHERE game = ? AND id >= ?"
                         " AND player NOT IN (SELECT id FROM users WHERE game = ?) LIMIT 50",
                         call.game, kFirstOwnId, call.game)) {
    const int id = Json(row[0]).Int();
    Member& member = records_.members.at(id);
    // Noted before Leave clears it. The club is looked up again afterwards, since it closes if he
    // was the last.
    const int left = member.club;
    Leave(member);
    if (const Club* const club = FindClub(left);
        club && club->id >= kFirstOwnId && !HasRealMembers(*club))
      for (Member* const guest : std::vector(Roster(*club))) Leave(*guest);
    DropRequests(id);
    // Must follow Leave, which saves the row: deleted earlier, it would come back. The member
    // leaves memory last, as his name is still needed to take him out of players.
    call.database.Run("DELETE FROM club_members WHERE game = ? AND id = ?", call.game, id);
    records_.players.erase(member.player);
    records_.members.erase(id);
  }
}

// This is the list itself. Join and Leave change it, so whoever calls them in a loop over it must
// take a copy first.
const std::vector<Member*>& League::Roster(const Club& club) {
  return records_.rosters[club.id];
}

// Best first; of two that are equal, the older.
template <class T, class Score>
static void SortBy(std::vector<T*>& items, Score score) {
  std::vector<std::pair<decltype(score(*items[0])), T*>> scored;
  for (T* item : items) scored.emplace_back(score(*item), item);
  std::ranges::sort(scored, [](const auto& a, const auto& b) {
    return a.first != b.first ? a.first > b.first : a.second->id < b.second->id;
  });
  for (size_t i = 0; i < items.size(); ++i) items[i] = scored[i].second;
}

std::vector<Member*> League::Ranked(const Club& club) {
  std::vector<Member*> ranked = Roster(club);
  SortBy(ranked, [&](const Member& member) { return std::pair(PointsOf(member), member.coins); });
  return ranked;
}

std::vector<Club*> League::Standings(int tier, int group) {
  std::vector<Club*> standings;
  for (auto& [id, club] : clubs)
    if (club.tier == tier && club.group == group) standings.push_back(&club);
  // The product is cut to a whole number, so a fraction decides nothing: 1.1 * 105 counts as 115,
  // level with a club at 115.
  SortBy(standings, [&](const Club& club) { return (club.multiplier * PointsOf(club)).Floor(); });
  return standings;
}

// OpenTo, Grow and ReplaceAbsentLeader use the result without asking for null. That holds because
// the first to join leads, Leave names an heir, and DropTorn mends what was loaded.
Member* League::LeaderOf(const Club& club) {
  for (Member* member : Roster(club))
    if (member->role == Member::kLeader) return member;
  return nullptr;
}

int League::FreeSeats(const Club& club) {
  return economy.SeatsAt(club.coins) - static_cast<int>(Roster(club).size());
}

// A guest must leave the players' seats free: if two were kept, he would need three free, a player
// one. So GiveWay does not send away a guest who was just let in.
bool League::HasSeatFor(const Member& member, const Club& club) {
  return FreeSeats(club) > (member.seeded ? kSeatsForPlayers : 0);
}

bool League::HasRealMembers(const Club& club) {
  return std::ranges::any_of(Roster(club), [](const Member* member) { return !member->seeded; });
}

// Lists the clubs that so much golden can enter, and may change clubs to do so. It wants five with
// a seeded leader and a free seat: if three are there, it makes room in two full ones, the poorest
// first, trying one way on all of them before the next.
std::vector<Club*> League::OpenTo(int64_t golden) {
  constexpr int kEnough = 5;
  std::vector<Club*> open, full;
  int hosts = 0;
  for (auto& [id, club] : clubs) {
    if (club.closed || club.requirement > golden) continue;
    const bool hasRoom = FreeSeats(club) > 0, isHost = LeaderOf(club)->seeded;
    if (hasRoom) open.push_back(&club);
    if (isHost) hasRoom ? void(++hosts) : full.push_back(&club);
  }
  std::ranges::stable_sort(full, {}, &Club::coins);
  // Nobody sees clubs at level 1, so who sits in one is no player and goes first.
  enum Way { kDropStranger, kGrow, kDropIdle };
  for (const Way way : {kDropStranger, kGrow, kDropIdle})
    for (Club*& club : full) {
      if (!club || hosts >= kEnough) continue;
      if (way == kGrow ? !Grow(*club) : !DropIdle(*club, way == kDropStranger ? 1 : INT_MAX))
        continue;
      ++hosts;
      // Null marks a club as done, so a later way passes it by and does not list it twice.
      open.push_back(std::exchange(club, nullptr));
    }
  return open;
}

bool League::IsActive(const Member& member) const {
  return member.seeded || std::max(member.joined, member.earnedAt) >= now_ - kWeek;
}

// A player's points are counted up by Earn. Those of seeded people follow from the time since the
// season began or since they joined, whichever is later, so they carry none from one club to the
// next.
int64_t League::PointsOf(const Member& member) const {
  if (!member.seeded) return member.points;
  return member.seeded->Score(At(std::max(StartOf(season_), member.joined)), At(now_),
                              Clubs::kPointsPerLevel);
}

// Added up once and then kept in points_, starting from what former members left behind. Whoever
// changes a roster or a member's points must drop the entry, as Join, Leave and Earn do.
int64_t League::PointsOf(const Club& club) {
  const auto [found, isNew] = points_.try_emplace(club.id, club.leftPoints);
  if (isNew)
    for (const Member* member : Roster(club)) found->second += PointsOf(*member);
  return found->second;
}

int64_t League::GoldenOf(const Member& member) const {
  if (!member.seeded) return member.golden;
  return member.seeded->Score(At(since_ - 8 * kWeek), At(now_), Clubs::kPointsPerLevel);
}

// The crowd does not keep level and lastSeen up, so for its own people both are worked out on a
// copy. A player whom People does not find is made up from his membership.
Person League::PersonOf(const Member& member) {
  if (member.seeded && member.id > People::kSeeded) {
    Person person = *member.seeded;
    person.level += person.LevelsPlayed(At(since_), At(now_));
    person.lastSeen = person.LastSittingBefore(At(now_));
    return person;
  }
  Person person = People::Find(call, member.seeded ? member.seeded->id : member.player)
                      .value_or(Person{.id = member.player, .name = member.name, .lastSeen = {}});
  if (!member.seeded) person.level = std::max(person.level, member.level);
  return person;
}

int League::PlayersAsking(const Member& member) const {
  if (member.seeded || member.role == Member::kPlain) return 0;
  return static_cast<int>(std::ranges::count_if(requests, [&](const ClubRequest& request) {
    return request.club == member.club && request.kind == ClubRequest::kAsked &&
           !records_.members.at(request.member).seeded;
  }));
}

// kNone stands for any club. The pointer leads into the list of requests, so do not use it after
// AddRequest or DropRequests has changed that list.
const ClubRequest* League::FindRequest(int member, int kind, int club) const {
  for (const ClubRequest& request : requests)
    if (request.member == member && request.kind == kind &&
        (club == Club::kNone || request.club == club))
      return &request;
  return nullptr;
}

// ---- changing ----

void League::Save(Club& club) {
  WriteOne(call, "clubs", club);
}

void League::Save(Member& member) {
  WriteOne(call, "club_members", member);
}

// Takes the first group from draft.group on that is not full. The club must be in `clubs` before
// Join, which finds its roster empty and so makes the founder its leader.
Club& League::Found(Club draft, Member& leader) {
  draft.id = NewId(call);
  draft.founded = draft.livedUntil = now_;
  while (Standings(draft.tier, draft.group).size() >= kGroupSize) ++draft.group;
  Club& club = clubs[draft.id] = draft;
  Save(club);
  Note(club, leader.name + " founded the club");
  Join(leader, club);
  return club;
}

// `club` must not be the one he sits in, as Leave would close it under its last member. Leaving
// comes before `joined` is set, because a seeded person's points for the old club are counted from
// it.
void League::Join(Member& member, Club& club) {
  Leave(member);
  DropRequests(member.id);
  const bool first = Roster(club).empty();
  // Nobody was there to see what they said and did: it is written down now.
  if (!member.seeded && club.livedUntil < now_) Live(club, now_);
  member.club = club.id;
  member.role = first ? Member::kLeader : Member::kPlain;
  member.joined = now_;
  if (member.firstJoined == 0) member.firstJoined = now_;
  // Leave has done this for one who comes from a club. Here it sets aside what he earned without
  // one, so he starts at 0 in the new club.
  member.pastPoints += std::exchange(member.points, 0);
  Save(member);
  std::vector<Member*>& roster = records_.rosters[club.id];
  roster.insert(std::ranges::upper_bound(roster, member.id, {}, &Member::id), &member);
  points_.clear();
  Announce(club, member.name + " joined the club");
  if (!member.seeded) GiveWay(club);
  Greet(member);  // by one who stays
}

// The club keeps what he earned and gave: 300 points move from him to leftPoints, and its total
// stays the same. They must be read before his own are cleared. If he was the last, the club goes
// with its rows, and pointers to it are void.
void League::Leave(Member& member, const Member* removedBy) {
  Club* const club = FindClub(member.club);
  if (!club) return;
  const bool led = member.role == Member::kLeader;
  club->leftPoints += PointsOf(member);
  member.pastPoints += std::exchange(member.points, 0);
  member.club = Club::kNone;
  member.role = Member::kPlain;
  member.coins = 0;
  Save(member);
  std::erase(records_.rosters[club->id], &member);
  points_.clear();

  if (Roster(*club).empty()) {
    for (const char* rows :
         {"clubs WHERE game = ? AND id = ?", "club_lines WHERE game = ? AND club = ?",
          "club_requests WHERE game = ? AND club = ?"})
      call.database.Run(Concat("DELETE FROM ", rows), call.game, club->id);
    std::erase_if(requests, [&](const ClubRequest& request) { return request.club == club->id; });
    records_.rosters.erase(club->id);
    clubs.erase(int{club->id});
    return;
  }
  Save(*club);
  // One whose joining lies ahead, sent away by TakeBackTheFuture, has not been there yet, so there
  // is no news of him.
  if (member.joined <= now_)
    Announce(*club,
             member.name + (removedBy ? " was removed by " + removedBy->name : " left the club"));
  if (led) SetRole(*HeirOf(*club), Member::kLeader);
}

// Players come before seeded guests, unless they are away.
Member* League::HeirOf(const Club& club) {
  // Compared from left to right: anybody before the present leader, active before idle, players
  // before guests, then the higher role and more points. An active guest therefore comes before an
  // idle player. The roster must not be empty.
  std::vector<Member*> heirs = Roster(club);
  SortBy(heirs, [&](const Member& heir) {
    return std::tuple(heir.role != Member::kLeader, IsActive(heir), !heir.seeded, heir.role,
                      PointsOf(heir));
  });
  return heirs[0];
}

// Nobody else could let friends in, or name who may.
void League::ReplaceAbsentLeader(const Club& club) {
  Member* const leader = LeaderOf(club);
  if (leader->seeded) return;
  if (IsActive(*leader) || Users::LastHeard(call, leader->player).unixSeconds() > now_ - 3 * kWeek)
    return;
  Member* const heir = HeirOf(club);
  if (heir == leader || heir->seeded || !IsActive(*heir)) return;
  // The old leader steps down first, so the club at no moment has two.
  SetRole(*leader, Member::kCoLeader);
  SetRole(*heir, Member::kLeader);
}

// Some seats stay free for players as long as a seeded guest sits in another. Who has done least
// for the club goes first, and none of them asks for the last seats.
void League::GiveWay(Club& club) {
  // With exactly the kept seats free, the requests of guests are still withdrawn but nobody is
  // sent away; that begins with one free seat less.
  if (FreeSeats(club) > kSeatsForPlayers || !HasRealMembers(club)) return;
  for (const ClubRequest& request : std::vector(requests))
    if (request.club == club.id && request.kind == ClubRequest::kAsked &&
        FindMember(request.member)->seeded)
      DropRequests(request.member, club.id);
  std::vector<Member*> guests = Roster(club);
  std::erase_if(guests,
                [](const Member* one) { return !one->seeded || one->role != Member::kPlain; });
  // Best first, so the guest who gave the fewest coins, and of equal ones has the fewest points,
  // stands at the back, where the loop takes from.
  SortBy(guests, [&](const Member& guest) { return std::pair(guest.coins, PointsOf(guest)); });
  for (; !guests.empty() && FreeSeats(club) < kSeatsForPlayers; guests.pop_back())
    Leave(*guests.back());
}

void League::SetRole(Member& member, int role) {
  if (member.role == role) return;
  member.role = role;
  Save(member);
  // Looked up by the role's value, so the texts must stand in the order of the roles.
  constexpr const char* kNews[] = {" is no longer a co-leader", " is now a co-leader",
                                   " is now the leader"};
  Announce(clubs.at(member.club), member.name + kNews[role]);
}

bool League::DropIdle(Club& club, int highestLevel) {
  Member* idlest = nullptr;
  for (Member* const member : Roster(club))
    if (!member->seeded && !member->HasEarned() && member->level <= highestLevel &&
        (!idlest ||
         std::pair(member->level, member->joined) < std::pair(idlest->level, idlest->joined)))
      idlest = member;
  if (idlest) Leave(*idlest);
  // Leave keeps the membership in memory, so the pointer still tells whether somebody went.
  return idlest;
}

bool League::Grow(Club& club) {
  if (economy.LevelAt(club.coins) == economy.TopLevel()) return false;
  // Gives just what is lacking for one more seat: with 5000 coins, and 5600 needed, that is 600.
  // Through Give it is entered among the gifts of a seeded leader and can be taken back.
  Give(*LeaderOf(club), economy.CoinsFor(economy.SeatsAt(club.coins) + 1) - club.coins);
  return true;
}

void League::Give(Member& member, int64_t coins) {
  Club& club = clubs.at(member.club);
  const int before = economy.LevelAt(club.coins);
  club.coins += coins;
  member.coins += coins;
  member.gaveAt = now_;
  Save(club);
  Save(member);
  // TakeBackTheFuture undoes gifts by these rows. What players give stays, so it is not entered.
  if (member.seeded)
    call.database.Run("INSERT INTO club_gifts VALUES (?, ?, ?, ?, ?)", call.game, club.id,
                      member.id, coins, now_);
  Note(club, Concat(member.name, " contributed ", coins));
  if (const int level = economy.LevelAt(club.coins); level > before)
    Announce(club, Concat("The club reached level ", level, "!"));
}

void League::Earn(Member& member, int64_t points) {
  member.points += points;
  member.earnedAt = now_;
  Save(member);
  // The sums of other clubs stay valid. For one without a club there is nothing to drop.
  points_.erase(member.club);
}

// An earlier request between the two, of whichever kind, gives way, so one is left for each member
// and club.
void League::AddRequest(int club, int member, int kind) {
  DropRequests(member, club);
  WriteOne(call, "club_requests",
           requests.emplace_back(ClubRequest{NewId(call), club, member, kind, now_}));
}

void League::DropRequests(int member, int club) {
  std::erase_if(requests, [&](const ClubRequest& request) {
    if (request.member != member || (club != Club::kNone && request.club != club)) return false;
    call.database.Run("DELETE FROM club_requests WHERE game = ? AND id = ?", call.game, request.id);
    return true;
  });
}

// ---- the wall ----

void League::Write(const Club& club, Wall wall, int64_t at, std::string_view line) {
  // Once the new line is in, its kind is cut to the latest 50: marked lines, or those without the
  // mark. In a chat with 50 lines of players, the 51st marked line costs the oldest marked one.
  // LIMIT -1 means no limit, as SQLite takes an OFFSET only with a LIMIT.
  call.database.Run("INSERT INTO club_lines VALUES (?, ?, ?, ?, ?)", call.game, club.id, int{wall},
                    at, line);
  // The talk of seeded people pushes out no player's line, also when the clock runs ahead.
  call.database.Run(
      "DELETE FROM club_lines WHERE rowid IN (SELECT rowid FROM club_lines WHERE game = ?"
      " AND club = ? AND wall = ? AND (instr(line, ?) > 0) = ?"
      " ORDER BY at DESC, rowid DESC LIMIT -1 OFFSET ?)",
      call.game, club.id, int{wall}, ClubTalk::kMark, int{Contains(line, ClubTalk::kMark)},
      kWallLines);
}

void League::Announce(const Club& club, std::string_view text) {
  Write(club, kChat, now_, Concat("|", text));
  Note(club, text);
}

void League::Note(const Club& club, std::string_view text) {
  Write(club, kLog, now_, Concat(At(now_).Format("MMM d"), "|", text));
}

// Lines may be written ahead of their time and show up when it has come. Those of the same second
// are put in order by rowid.
Json League::Read(const Club& club, Wall wall) {
  return JsonList(call.database.Column(
      "SELECT line FROM club_lines WHERE game = ? AND club = ? AND wall = ? AND at <= ?"
      " ORDER BY at, rowid",
      call.game, club.id, int{wall}, now_));
}

// 0 for an empty chat, where MAX gives null. Unlike Read, it also counts lines whose time has not
// come.
int64_t League::ChatSerial(const Club& club) {
  const auto last = call.database.Run(
      "SELECT IFNULL(MAX(rowid), 0) FROM club_lines WHERE game = ? AND club = ? AND wall = ?",
      call.game, club.id, int{kChat});
  return Json(last[0][0]).Long();
}
