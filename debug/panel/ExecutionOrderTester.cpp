/*
 * Turns the engine's life-cycle callbacks into log lines: each goes through Phase, which checks
 * both that phase's own flag and the common doLog, and Log then adds the object's name. Coming
 * into and out of sight has no callback here, so OnCreated subscribes to an InView on the same
 * object.
 */
#include "debug/panel/ExecutionOrderTester.h"

#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/InView.h"

DESCRIBE(ExecutionOrderTester, Component) {
  FIELDS(doLog, logCreated, logEnabled, logStart, logFixedStep, logUpdate, logLateUpdate,
         logVisible, logInvisible, logDisabled, logDestroyed, useErrors);
}

void ExecutionOrderTester::Log(std::string_view message) const {
  const std::string line = object() ? Concat(message, ": ", name()) : std::string(message);
  useErrors ? ::Log::Error(line) : ::Log::Warning(line);
}

void ExecutionOrderTester::Phase(bool wanted, std::string_view name) const {
  if (doLog && wanted) Log(Concat("[ExecutionOrderTester] - ", name));
}

void ExecutionOrderTester::OnCreated() {
  Phase(logCreated, "Created");
  InView* const view = GetOrAdd<InView>();
  view->seen.Add(this, [this] { Phase(logVisible, "Visible"); });
  view->unseen.Add(this, [this] { Phase(logInvisible, "Invisible"); });
}
