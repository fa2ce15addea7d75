#pragma once
// Who has given up his game for another one, and which that is: he has signed in, and chose between
// two. What others do for that player from then on, or with him, is for the game in which he goes
// on. But somebody else may play on in the one that he left, such as a child: then it stays there.
//
// What was ordered there goes with the account: see server/subscriptions/Buyers.h.

#include "server/Route.h"

class Heirs {
 public:
  // For the game of `heir`, to which that account leads.
  static void GiveUp(ServerCall& call, const std::string& player, const std::string& heir,
                     const std::string& account);
  // The account leads to that game from now on, perhaps again.
  static void Follow(ServerCall& call, const std::string& account, const std::string& player);

  // The game for which that one was given up; itself, if somebody plays on there.
  static std::string Of(ServerCall& call, const std::string& player);
  // Nobody has been heard there since.
  static bool IsDeserted(ServerCall& call, const std::string& player);
  // The games that were given up for this one, with that account or any; and those of them in which
  // nobody plays on.
  static std::vector<std::string> GivenUpFor(ServerCall& call, const std::string& heir,
                                             const std::string& account = {});
  static std::vector<std::string> DesertedFor(ServerCall& call, const std::string& heir,
                                              const std::string& account = {});
};
