#pragma once
// Who came to a game by whose link or code, for subjects that ask for a player's friends.

#include "server/Route.h"

#include <string>
#include <vector>

class Invites {
 public:
  // Whom the player has invited, real ones and seeded people, and who has invited him.
  static std::vector<std::string> FriendsOf(ServerCall& call, const std::string& player);
};
