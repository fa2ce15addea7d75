#pragma once
// The seeded side of the leagues, as it is before anybody has changed anything. The people of
// People.h sit in the clubs of the bottom tier, where a newcomer meets them. The tiers above take
// some thousands more, who are made here in the same way and are found nowhere but in clubs.

#include "server/clubs/ClubRecords.h"

class Crowd {
 public:
  static constexpr int kCrests = 24;

  static const Crowd& Of(ServerCall& call) { return call.Kept<Crowd>(); }
  explicit Crowd(ServerCall& call);

  std::vector<Club> clubs;  // ids from 1, without coins and times
  // A membership's id is its place here, from 1. Levels and `lastSeen` are not kept up.
  std::vector<Person> people;
  std::vector<std::vector<int>> rosters;  // by the club's place; the leader first
  std::vector<int> unattached;

  static Club Draft(int number);  // name, motto and crest; different for each number
  int MembershipOf(const std::string& person) const;  // 0 for none of them

 private:
  void AddPerson(int club, double keenness);
};
