/*
 * Holds what the singleton templates share whatever their type: when one may be made, when a
 * failed search is worth repeating, and what happens to surplus instances.
 */
#include "app/KestrelSingleton.h"

#include "app/ThisRun.h"
#include "app/support/D.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"

// Tests start afresh in the same process, and scene loads are then counted from zero again.
static uint64_t freshStarts = 1;
static const ResetWith resetKestrelSingleton([] { ++freshStarts; });

bool AnySingleton::MayMake() {
  return !World::quitting() && !ThisRun::quitting;
}

uint64_t AnySingleton::SearchPeriod() {
  // Fresh starts fill the upper half and scene loads the lower: start 1 with 3 loads gives
  // 4294967299. Counting starts from 1 keeps this from being 0, the initial missedIn_, which would
  // suppress the very first search.
  return freshStarts << 32 | Scenes::loads();
}

SceneObject* AnySingleton::MakeHome(const std::string& name) {
  return SceneObject::Make(name);
}

void AnySingleton::GiveWayTo(const Component& existing) {
  Log::Warning(name(), " - Another instance of this KestrelSingleton already exists (",
               existing.name(), ")");
  object()->Destroy();
}

void AnySingleton::ReportSeveral(std::string_view type, const std::vector<Component*>& found) {
  std::string report = Concat(type, " found: ", found.size(), " (more details below)");
  for (size_t i = 0; i < found.size(); ++i)
    report += Concat("\n instances[", i, "] = ", found[i]->name());
  D::LogClientError("NA", "default", report);
}
