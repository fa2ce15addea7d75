// The economy of the mini-games, from the "minigames" settings: an entry for each pack.

#include "server/Route.h"

static const Route kKnobs("GET", "/api/mini/knobs", [](ServerCall& call) {
  return Success().Set("data", Json().Set("knobs", call.Settings("minigames")));
});
