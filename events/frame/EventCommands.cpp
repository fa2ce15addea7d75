// The driver's commands `events` and `event`.

#include "engine/play/Driver.h"
#include "engine/play/WorldServer.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/WordGameEventsController.h"

#include <algorithm>

// The feed begins a moment after the game, which may begin anew meanwhile. None if it never does.
static GameEventsManager* StartedFeed(Driver& driver) {
  // A hundred tries with a wait of 0.1 after each: it gives up after some ten seconds, not
  // counting what Idle takes.
  for (int tenths = 0; tenths < 100; ++tenths) {
    const Ref<GameEventsManager> feed(GameEventsManager::Instance());
    if (feed && feed->isAvailable()) driver.Idle();
    // The feed is tested again because the one found before Idle may be gone after it; then the
    // search goes on for the next one.
    if (feed && feed->isAvailable()) return feed.get();
    driver.Wait(0.1);
  }
  return nullptr;
}

static DriverAnswer List(Driver& driver, const std::string&) {
  const GameEventsManager* const feed = StartedFeed(driver);
  if (!feed) return DriverAnswer::Error("the game has not started");
  DriverAnswer answer;
  for (const EventKind& kind : EventKinds::All()) {
    // A run that is only advertised, or has ended and waits to expire, does not count as running.
    const bool running = std::ranges::any_of(feed->eventList, [&](const EventRecord& record) {
      return record->type == kind.type && record->GetPhase() == GameEventV2::Phase::Running;
    });
    const bool joined = WordGameEventsController::HandlerOf(kind.type);
    answer.Add(Json().Set("type", kind.type).Set("running", running).Set("joined", joined));
  }
  return answer;
}

// The change goes to the server first and the list is fetched after it, so that the game's own
// records show the change when the command answers.
static DriverAnswer ChangeAndFetch(Driver& driver, std::string_view path, const Json& change) {
  GameEventsManager* const feed = StartedFeed(driver);
  if (!feed) return DriverAnswer::Error("the game has not started");
  if (const WorldServer::Reply reply = WorldServer::Ask("POST", path, change); !reply.ok())
    return DriverAnswer::Error(reply.trouble);
  // The callback shares the flag, so an answer that comes after this function has returned still
  // finds it alive. It begins as false: no answer counts as a bad one.
  const auto fetched = std::make_shared<bool>();
  // CheckAndRequestServerEvents would skip the request if the last one was less than 20 seconds
  // ago.
  feed->RequestAtOnce([fetched](bool good) { *fetched = good; });
  driver.Idle();
  return *fetched ? DriverAnswer::Ok()
                  : DriverAnswer::Error("the game got no good answer from its server");
}

static DriverAnswer Start(Driver& driver, const std::string& rest) {
  if (rest == "none" || rest == "calendar")
    return ChangeAndFetch(driver, "/local/calendar", Json().Set("running", rest == "calendar"));

  // Split at the first space: `quiz {"a":1}` gives the type `quiz` and the data `{"a":1}`. Without
  // a space the whole text is the type and the data is empty.
  const std::string type = rest.substr(0, rest.find(' ')), data = Trim(rest.substr(type.size()));
  if (!EventKinds::Find(type)) return DriverAnswer::Error("which type? `events` lists them");
  Json run = Json().Set("type", type);
  if (!data.empty()) {
    // Text that does not parse becomes null, so it fails the test for an object just as a list or
    // a number does.
    run.Set("data", Json::Parse(data).value_or(Json()));
    if (!run["data"].IsObject()) return DriverAnswer::Error("its data must be a JSON object");
  }
  DriverAnswer answer = ChangeAndFetch(driver, "/local/events", run);
  // Handlers exist only for events the player can join, so a run without one is still a success,
  // told with a remark.
  if (answer.ok && !WordGameEventsController::HandlerOf(type))
    answer.text = "it runs, but not for this player";
  return answer;
}

static const DriverCommand commands[] = {
    {"events", "", "each type of event in this game: is it running, and has the player joined it",
     List},
    {"event", "TYPE [JSON]|none|calendar",
     "starts one now, with its sample data or these; ends all and stops the calendar; restarts it",
     Start},
};
