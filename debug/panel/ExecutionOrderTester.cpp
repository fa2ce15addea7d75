#include "debug/panel/ExecutionOrderTester.h"

#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/InView.h"

using This = ExecutionOrderTester;

static const auto described = Describe<This, Component>("ExecutionOrderTester")
                                  .Field("doLog", &This::doLog)
                                  .Field("logCreated", &This::logCreated)
                                  .Field("logEnabled", &This::logEnabled)
                                  .Field("logStart", &This::logStart)
                                  .Field("logFixedStep", &This::logFixedStep)
                                  .Field("logUpdate", &This::logUpdate)
                                  .Field("logLateUpdate", &This::logLateUpdate)
                                  .Field("logVisible", &This::logVisible)
                                  .Field("logInvisible", &This::logInvisible)
                                  .Field("logDisabled", &This::logDisabled)
                                  .Field("logDestroyed", &This::logDestroyed)
                                  .Field("useErrors", &This::useErrors);

void This::Log(std::string_view message) const {
  const std::string line = object() ? Concat(message, ": ", name()) : std::string(message);
  useErrors ? ::Log::Error(line) : ::Log::Warning(line);
}

void This::Phase(bool wanted, std::string_view name) const {
  if (doLog && wanted) Log(Concat("[ExecutionOrderTester] - ", name));
}

void This::OnCreated() {
  Phase(logCreated, "Created");
  InView* const view = GetOrAdd<InView>();
  view->seen.Add(this, [this] { Phase(logVisible, "Visible"); });
  view->unseen.Add(this, [this] { Phase(logInvisible, "Invisible"); });
}
