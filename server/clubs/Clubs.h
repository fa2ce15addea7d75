#pragma once
// The clubs of the calling game, for subjects that let them or their members compete: tournaments,
// clashes, the letter bank. Real players and seeded people sit in them side by side.

#include "server/people/People.h"

struct ClubSeat {
  int id = 0;     // of the membership, by which the game knows a member
  Person person;  // with the name and picture of the club profile
  DateTime joined;
};

struct ClubSummary {
  int id = 0;
  std::string name;
  int avatar = 0, tier = 0, maxMembers = 0;
  std::vector<ClubSeat> members;
};

class Clubs {
 public:
  static constexpr double kPointsPerLevel = 12;  // what seeded people earn, for Person::Score

  static std::optional<ClubSummary> Find(ServerCall& call, int id);
  static std::optional<ClubSummary> Of(ServerCall& call, const std::string& player);
  static std::vector<int> RivalsOf(ServerCall& call, int id);  // the others of its group, by id
  // The name, picture and level of a player's club profile, where he has chosen or reached them.
  static void JoinProfile(ServerCall& call, Person& player);

  // Adds to each club answer that carries "myself", such as "tournament_info". `call.player` is
  // set.
  struct OnAnswer {
    explicit OnAnswer(void (*join)(ServerCall& call, Json& answer));
  };
  // `call.player` has earned so many points, in a club or not. Each point is told once, before the
  // answer is made.
  struct OnPoints {
    explicit OnPoints(void (*earned)(ServerCall& call, int points));
  };
};
