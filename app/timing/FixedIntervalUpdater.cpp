#include "app/timing/FixedIntervalUpdater.h"

#include "engine/scene/Type.h"

DESCRIBE(FixedIntervalUpdater, Component) {
  FIELDS(updateInterval);
}

void FixedIntervalUpdater::OnStart() {
  started_ = true;
  OnEnabled();
}

// Deactivation has ended the routine; a countdown must not stand still when its window comes back.
// Where only the component was switched off, the routine has gone on.
void FixedIntervalUpdater::OnEnabled() {
  if (started_ && !running_.running()) running_ = StartRoutine(Run());
}

Routine FixedIntervalUpdater::Run() {
  while (true) {
    updateLogic();
    UpdateLogic();
    co_await Seconds(updateInterval);
  }
}
