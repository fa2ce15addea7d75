#pragma once
// Games to which no account leads any more: each was given up for another one, and what was bought
// there is his who plays that. If an account leads there again, the game goes on. What is bought
// from then on is its own; what came before is, too, if it is the account that had taken it away.

#include "server/Route.h"

class GivenUpGames {
 public:
  // For the game of `heir`, to which that account leads.
  static void Add(ServerCall& call, const std::string& player, const std::string& heir,
                  std::string_view account);
  // That account leads there, perhaps as before.
  static void GoesOn(ServerCall& call, const std::string& player, std::string_view account);
  // Tickets that were ordered there, and paid after the caller had them given up for his.
  static void TakeLateTickets(ServerCall& call);
};
