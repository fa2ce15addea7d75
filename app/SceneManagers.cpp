/*
 * Keeps a list of managers for each scene type, filled by static registrations and turned into
 * scene objects when a scene is built.
 */
#include "app/SceneManagers.h"

#include "app/scenes/WGManagerLoader.h"

#include <map>

static Plugs<SceneManagers::Manager>& OfScene(SceneType scene) {
  // Made on first use and never destroyed, so static registrations in other files can reach it
  // whatever their order.
  static auto& managers = *new std::map<SceneType, Plugs<SceneManagers::Manager>>;
  return managers.try_emplace(scene, "manager").first->second;
}

SceneManagers::Entry::Entry(Games games, std::string_view name,
                            std::initializer_list<SceneType> scenes, int order, Fill fill,
                            std::source_location from) {
  for (const SceneType scene : scenes)
    OfScene(scene).Add({games, order, std::string(name), from}, {std::string(name), fill});
}

void SceneManagers::AddTo(SceneType scene) {
  if (scene == SceneType::Lobby || scene == SceneType::Game)
    SceneObject::Make("Managers")->Add<WGManagerLoader>();
  for (const Manager& manager : OfScene(scene).All()) manager.add(*SceneObject::Make(manager.name));
}
