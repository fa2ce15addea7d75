#include "net/NetworkThreadingHandler.h"

#include "engine/data/Clock.h"
#include "engine/play/Driver.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"

#include <future>

bool& NetworkThreadingHandler::HackThrottle = PerWorld(false);

static const DriverAwaits requests([] {
  return Scenes::FindFirst<NetworkThreadingHandler>() != nullptr;
});

static constexpr auto kWorking = std::future_status::timeout;

static std::string ActiveScene() {
  return Scenes::active() ? Scenes::active()->name() : "";
}

void NetworkThreadingHandler::Launch(std::shared_ptr<NetworkRequest> request) {
  SceneObject* object = SceneObject::Make(request->http.url);
  object->Survive();
  auto* handler = object->Add<NetworkThreadingHandler>();
  handler->StartRoutine(handler->ExecuteRequest(std::move(request)));
}

Routine NetworkThreadingHandler::ExecuteRequest(std::shared_ptr<NetworkRequest> request) {
  const std::string scene = ActiveScene();
  const double delay = HackThrottle ? 3 : 0;
  if (delay > 0) co_await RealSeconds(delay);

  const std::shared_ptr<HttpCall> call = Http::Send(request->http);
  co_await Until([&] { return call->done(); });
  // For a short answer a thread would cost more than reading it. This is the last of the variables:
  // should the routine be ended early, it waits for the thread before the others go.
  const bool takesLong = call->answer().body.size() > 20'000 && !Clock::stopped();
  std::future<void> reading = std::async(takesLong ? std::launch::async : std::launch::deferred,
                                         [&] { request->finalize(call->answer()); });
  co_await Until([&] { return reading.wait_for(std::chrono::seconds(0)) != kWorking; });
  if (delay > 0) co_await RealSeconds(delay);

  const bool dropped = request->destroy && ActiveScene() != scene;
  Guard::Run(this, [&] {
    reading.get();  // a short one is read here
    if (!dropped) request->fireCallback();
  });
  object()->Destroy();
}
