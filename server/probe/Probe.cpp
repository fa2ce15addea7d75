// The address that tells a game whether it is connected at all.
#include "server/Route.h"

static const Route kPing("GET", "/ping", [](ServerRequest&) { return Success(); });
