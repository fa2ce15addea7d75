// Addresses for people and tests that have this server before them, to look into it and to make it
// behave like a bad one. The game itself never asks for them.
#include "server/GameServer.h"

namespace {

// POST /local/next: what happens to the next request.
//   {"status": 500}                          fails
//   {"body": "{\"user\": "}                  answers with these bytes
//   {"wait": 5}                              answers only after so many seconds (1000: never)
//   {"merge": {"no_server_data": true}}      answers properly, with these members added or changed
// Each may also say which requests are meant, {"path": "/api/users"}, and how many, {"times": 3}.
const Route kNext("POST", "/local/next", [](ServerCall& call) {
  call.server.Play(call.body);
  return Json().Set("success", true);
});

// The requests that were answered, oldest first.
const Route kRequests("GET", "/local/requests",
                      [](ServerCall& call) { return call.server.recentRequests(); });

}  // namespace
