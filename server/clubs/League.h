#pragma once
// All clubs and memberships of the calling game, as they stand in one call. Opening it brings it up
// to now: seasons that are over are settled, and the seeded people in the caller's club have done
// what they do. It knows how things are changed; who may change them is up to the routes.
//
// Of seeded people only what differs from the Crowd is written down, and their points follow from
// the time. What was read stays in memory for the next call, so no call goes through all players.

#include "server/clubs/ClubEconomy.h"
#include "server/clubs/Crowd.h"

#include <map>

// What it knows between two calls.
struct LeagueRecords {
  explicit LeagueRecords(ServerCall&) {}

  int64_t since = 0, readAt = 0;
  int season = 0;
  std::map<int, Club> clubs;
  std::map<int, Member> members;  // the seeded ones, too
  std::map<std::string, Member*> players;
  std::map<int, std::vector<Member*>> rosters;  // by club, the lowest id first
  std::vector<ClubRequest> requests;            // oldest first
};

class League {
 public:
  static constexpr int64_t kDay = 24 * 60 * 60, kWeek = 7 * kDay;
  static constexpr size_t kGroupSize = 15;
  static constexpr int kSeatsForPlayers = 2;  // which seeded guests leave free

  static League& Of(ServerCall& call) { return call.Once<League>(); }
  explicit League(ServerCall& call);

  ServerCall& call;
  const ClubEconomy economy;
  const std::string language;  // the caller's
  const Crowd& crowd;
  std::map<int, Club>& clubs;
  std::vector<ClubRequest>& requests;  // oldest first

  // The call's time; an earlier one while the past is being settled.
  int64_t now() const { return now_; }
  int season() const { return season_; }  // weeks since 1970, from Monday to Monday, UTC
  static int64_t StartOf(int season) { return season * kWeek + 4 * kDay; }

  // ---- looking up; none for an unknown id ----
  Club* FindClub(int id);
  Member* FindMember(int id);
  Member* OfPerson(const std::string& id);  // a real player gets a membership by this
  const std::vector<Member*>& Roster(const Club& club);
  std::vector<Member*> Ranked(const Club& club);
  std::vector<Club*> Standings(int tier, int group);  // best first
  Member* LeaderOf(const Club& club);
  int FreeSeats(const Club& club);
  bool HasSeatFor(const Member& member, const Club& club);  // the last ones are for players
  bool HasRealMembers(const Club& club);
  // Those that let anybody with so much golden currency in. Some with a seeded leader are always
  // among them: when all are full, strangers make room, clubs grow, and at last whoever has never
  // earned a point goes.
  std::vector<Club*> OpenTo(int64_t golden);
  bool IsActive(const Member& member) const;  // has joined or earned within a week
  int64_t PointsOf(const Member& member) const;
  int64_t PointsOf(const Club& club);  // without the multiplier
  int64_t GoldenOf(const Member& member) const;
  Person PersonOf(const Member& member);
  int PlayersAsking(const Member& member) const;  // whom he may let in
  const ClubRequest* FindRequest(int member, int kind, int club = Club::kNone) const;

  // ---- changing; these save what they change ----
  void Save(Club& club);
  void Save(Member& member);
  Club& Found(Club draft, Member& leader);
  void Join(Member& member, Club& club);  // leaves the former one
  // A leader is succeeded, and the last one out closes the club.
  void Leave(Member& member, const Member* removedBy = nullptr);
  void SetRole(Member& member, int role);
  void Give(Member& member, int64_t coins);
  void Earn(Member& member, int64_t points);
  void AddRequest(int club, int member, int kind);
  void DropRequests(int member, int club = Club::kNone);

  // ---- the wall: the last fifty lines of each kind; one with a later time shows from then on ----
  enum Wall { kChat, kLog };
  void Write(const Club& club, Wall wall, int64_t at, std::string_view line);
  void Announce(const Club& club, std::string_view text);  // in chat and log
  void Note(const Club& club, std::string_view text);      // in the log
  Json Read(const Club& club, Wall wall);
  int64_t ChatSerial(const Club& club);  // grows with each message

  // ---- as the game reads them (LeagueForGame.cpp) ----
  Json ForGame(const Club& club);
  Json ForGame(const Member& member);
  Json ForGame(const std::vector<Club*>& list);
  Json MembersForGame(const Club& club);
  Json RequestsForGame(const Club& club);

  // ---- seasons (LeagueSeasons.cpp) ----
  Json TakeSeasonResult(const Member& member);  // the oldest that the game has not paid; or null

  // ---- the seeded people (LeagueLife.cpp) ----
  void Greet(const Member& newcomer);
  void ReplyTo(const Member& sender, std::string_view message);
  void InviteNewcomer(const Member& member);  // once a season

 private:
  void Load();
  void Seed();
  void DropTorn();
  void TakeBackTheFuture();
  void AddSeeded(int id);
  void DropForgotten();
  Member* HeirOf(const Club& club);
  void ReplaceAbsentLeader(const Club& club);
  void GiveWay(Club& club);
  // Whether a seat has become free.
  bool DropIdle(Club& club, int highestLevel);
  bool Grow(Club& club);

  void SettleSeasons();
  void KeepStandings();
  void GoBackTo(int season);
  void EndSeason();
  void RewardMembers(Club& club, int rank, int nextTier, const Json& standings);
  void Regroup();

  void LiveUntil(int64_t time);
  void Live(Club& club, int64_t until);
  void SitDown(Member& member, Club& club);
  Member* Knock(Club& club);  // who has joined, if anybody
  void AnswerRequests();
  void FoundSeededClub();
  Member* AnyUnattached(StableRandom& dice, int64_t leastGolden);

  LeagueRecords& records_;
  int64_t& since_;
  int& season_;
  int64_t now_;
  std::map<int, int64_t> points_;  // by club, as they are now
};
