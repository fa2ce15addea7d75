#include "app/KestrelSingleton.h"

#include "app/ZareRir.h"
#include "app/support/D.h"
#include "common/resources/WGResources.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "net/reports/LoadTimer.h"

// Tests start afresh in the same process, and scene loads are then counted from zero again.
static uint64_t freshStarts = 1;
static const ResetWith resetKestrelSingleton([] { ++freshStarts; });

bool AnySingleton::MayMake() {
  return !World::quitting() && !App::IsQuitting();
}

uint64_t AnySingleton::SearchPeriod() {
  return freshStarts << 32 | Scenes::loads();
}

SceneObject* AnySingleton::MakeHome(const std::string& name) {
  return SceneObject::Make(name);
}

SceneObject* AnySingleton::MakeFromResources(const std::string& type) {
  const std::string timer = "CreateSingleton<" + type + ">", shared = "Moldkits/" + type;
  LoadTimer::Instance()->StartTimer(timer, true);
  const SceneObject* original = WGResources::Find<SceneObject>(type);
  if (!original) original = WGResources::Find<SceneObject>(type + "_" + ZareRir::GamePathName());
  if (!original && Resources::HasTemplate(shared)) original = Resources::Template(shared);
  if (!original) {
    Log::Error("Could not find ", shared, " in resources.");
    return nullptr;
  }
  SceneObject* const made = SceneObject::Copy(original);
  made->SetName(type + " Singleton (self-instantiated)");
  LoadTimer::Instance()->StopTimer(timer);
  return made;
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
