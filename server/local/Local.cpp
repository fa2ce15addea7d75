// Addresses for people and tests that have this server before them, to look into it and to make it
// behave like a bad one. The game itself never asks for them.
#include "server/GameServer.h"
#include "server/Route.h"

namespace {

// POST /local/next: what happens to the next request.
//   {"status": 500}                          fails
//   {"body": "{\"user\": "}                  answers with these bytes
//   {"lost": true}                           does what was asked, but the answer gets lost
//   {"wait": 5}                              answers only after so many seconds (1000: never),
//                                            or at POST /local/go
//   {"merge": {"no_server_data": true}}      answers properly, with these members added or changed
// Each may also say which requests are meant, {"path": "/api/users"}, and how many, {"times": 3}.
const Route kNext("POST", "/local/next", [](ServerCall& call) {
  call.server.Play(call.body);
  return Success();
});

// How many answers wait because of it.
const Route kWaiting("GET", "/local/next", [](ServerCall& call) {
  return Success().Set("waiting", call.server.waiting());
});

const Route kGo("POST", "/local/go", [](ServerCall& call) {
  call.server.LetGo();
  return Success();
});

// The requests that were answered, oldest first.
const Route kRequests("GET", "/local/requests",
                      [](ServerCall& call) { return call.server.recentRequests(); });

Json TimeOf(const ServerClock& clock) {
  const DateTime now = clock.setting().now();
  return Success().Set("now", ToText(now)).Set("seconds", now.unixSeconds());
}

const Route kTime("GET", "/local/clock",
                  [](ServerCall& call) { return TimeOf(call.server.clock()); });

// {"pass": 3600} lets so many seconds pass, {"now": "2027-03-01T09:00:00Z"} names a time. Games
// follow with their next request.
const Route kMove("POST", "/local/clock", [](ServerCall& call) {
  ServerClock& clock = call.server.clock();
  const double seconds = call.body["pass"].Double(-1);
  if (DateTime time; FromText(call.body["now"].Text(), time))
    clock.Move(call.database, clock.setting().SetTo(time));
  else if (seconds >= 0)
    clock.Move(call.database, clock.setting().PassedTo(call.now + TimeSpan::FromSeconds(seconds)));
  else
    return call.Refuse(400);
  return TimeOf(clock);
});

}  // namespace
