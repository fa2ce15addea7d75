#pragma once
// What support gives a player. It lies in his record: in `awards` until the save that counts has
// its id, and then in `awards_had`. For when his game is given up for another one, it goes there,
// too: whoever has had it knows its id.

#include "server/Route.h"

struct Awards {
  static constexpr std::string_view kHad = "awards_had";  // of no use to a game

  // To the player with that record, or to whom it goes by now.
  static void Give(ServerCall& call, Json& record, const Json& awards);
  static void Received(Json& record, const Json& ids);
  static void Follow(const Json& givenUp, Json& record);
};
