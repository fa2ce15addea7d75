#pragma once
// Games to which no account leads any more. What was bought there, or is still ordered, goes with
// the account that led there last, or into which a guest has signed in: it belongs to the game to
// which that leads now. If an account leads to the old game again, that goes on, and what is bought
// there from then on is its own.

#include "server/Route.h"

class GivenUpGames {
 public:
  // For the game of `heir`, to which that account leads.
  static void Add(ServerCall& call, const std::string& player, const std::string& heir,
                  const std::string& account);
  // One in which nobody has been heard since.
  static bool IsDeserted(ServerCall& call, const std::string& player);
  static std::vector<std::string> For(ServerCall& call, const std::string& heir);
  // It leads to that game from now on, perhaps again.
  static void Follow(ServerCall& call, const std::string& account, const std::string& player);
  // Tickets that were ordered there, and paid after those games were given up for the caller's.
  static void TakeLateTickets(ServerCall& call);
};
