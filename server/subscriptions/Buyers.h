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

  // For the game of `heir`, to which that account leads.
  static void GiveUp(ServerCall& call, const std::string& player, const std::string& heir,
                     const std::string& account);
  // With that account, or with any.
  static std::vector<std::string> GamesGivenUpFor(ServerCall& call, const std::string& heir,
                                                  const std::string& account = {});
  // Nobody has been heard there since.
  static bool IsDeserted(ServerCall& call, const std::string& player);
  // Those in which nobody plays on: what others do there with him is for `heir`.
  static std::vector<std::string> DesertedGamesOf(ServerCall& call, const std::string& heir,
                                                  const std::string& account = {});
  // To whom something goes that comes late for that player: the game for which his was given up,
  // unless somebody plays on there.
  static std::string HeirOf(ServerCall& call, const std::string& player);
  // It leads to that game from now on, perhaps again.
  static void Follow(ServerCall& call, const std::string& account, const std::string& player);
};
