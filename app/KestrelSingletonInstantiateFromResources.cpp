/*
 * Makes a singleton's object by copying a template found through its type name, and times the work
 * with LoadTimer.
 */
#include "app/KestrelSingletonInstantiateFromResources.h"

#include "app/ZareRir.h"
#include "common/resources/WGResources.h"
#include "engine/data/Log.h"
#include "engine/scene/Resources.h"
#include "net/reports/LoadTimer.h"

SceneObject* FromTemplate::MakeFromResources(const std::string& type) {
  const std::string timer = "CreateSingleton<" + type + ">", shared = "Moldkits/" + type;
  LoadTimer::Instance()->StartTimer(timer, true);
  // The first hit wins. For a type "Foo" the names tried are "Foo", then "Foo_" with the game's
  // path name, and last the shared "Moldkits/Foo".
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
