#pragma once
// Under which names games order at a store, and whose that is now. A game orders under its player's
// id. Once no account leads to it any more, what was ordered there goes with the account that did
// so last, or into which a guest has signed in: it belongs to the game to which that leads now.
// Whoever plays on there may be somebody else, such as a child. So from then on that game orders
// under a new name, which goes with him.
//
// What a store reports on the device on which it was ordered is also for who still plays there.

#include "server/Route.h"

class Buyers {
 public:
  // Whose orders are for the caller. The first name is that of his new ones.
  static std::vector<std::string> Names(ServerCall& call);
  // The store has told of an order. Were this server set back to an earlier day, it could lack the
  // name.
  static void Know(ServerCall& call, const std::string& name);
  static std::string NewName(ServerCall& call, const std::string& player);
};
