// In these tests no frame ends while a request is under way. Each answer then meets the same frame
// on any machine, and no countdown or patience of the game runs out because the server is slow.

#include "app/App.h"
#include "engine/net/Http.h"
#include "engine/scene/World.h"

#include <chrono>
#include <thread>

static const Step patient(kAllGames, App::Modules(), 1000, [](App&) {
  World::flush.Add([] {
    while (Http::underWay()) std::this_thread::sleep_for(std::chrono::microseconds(200));
  });
});
