// The other games of the family, for a game to recommend.
#include "server/Route.h"

static const Route kGames("GET", "/api/network_games", [](ServerCall& call) {
  const Json family = call.Settings("network_games");
  Json others = Json::EmptyArray();
  for (const Json& game : family["games"])
    if (game["name"].Text() != call.game) others.Add(game);
  return Success().Set("network_games", others);
});
