#include "app/FixedIntervalUpdater.h"

#include "engine/scene/Type.h"

static const auto described = Describe<FixedIntervalUpdater, Component>("FixedIntervalUpdater")
                                  .Field("updateInterval", &FixedIntervalUpdater::updateInterval);

void FixedIntervalUpdater::OnStart() {
  started_ = true;
  StartRoutine(Run());
}

// Deactivation has ended the routine; a countdown must not stand still when its window comes back.
void FixedIntervalUpdater::OnEnabled() {
  if (started_) StartRoutine(Run());
}

Routine FixedIntervalUpdater::Run() {
  while (true) {
    updateLogic();
    UpdateLogic();
    co_await Seconds(updateInterval);
  }
}
