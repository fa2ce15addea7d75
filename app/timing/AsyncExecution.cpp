#include "app/timing/AsyncExecution.h"

DESCRIBE(AsyncExecution, Component) {}

void AsyncExecution::OnCreated() {
  object()->Survive();
}

void AsyncExecution::Async(Action callback, float seconds) {
  After(seconds, {}, std::move(callback));
}

void AsyncExecution::StopAllExecution() {
  if (AsyncExecution* service = Instance()) service->HaltActions();
}

void AsyncExecution::HaltActions() {
  CancelTimers();
  StopAllRoutines();
}
