// The address that tells a game whether it is connected at all.
#include "server/GameServer.h"

namespace {

const Route kPing("GET", "/ping", [](ServerCall&) { return Json().Set("success", true); });

}  // namespace
