#include "app/SceneManagers.h"

#include "app/scenes/WGManagerLoader.h"

#include <algorithm>
#include <map>

static void Insert(std::vector<SceneManagers::Manager>& managers,
                   const SceneManagers::Manager& manager) {
  using Manager = SceneManagers::Manager;
  managers.insert(std::ranges::upper_bound(managers, manager.order, {}, &Manager::order), manager);
}

static std::map<SceneType, std::vector<SceneManagers::Manager>>& OfScenes() {
  static auto& managers = *new std::map<SceneType, std::vector<SceneManagers::Manager>>;
  return managers;
}

static std::vector<SceneManagers::Manager>& OfGame() {
  static auto& managers = *new std::vector<SceneManagers::Manager>;
  return managers;
}

void SceneManagers::Register(SceneType scene, const Manager& manager) {
  Insert(OfScenes()[scene], manager);
}

void SceneManagers::RegisterForGame(const Manager& manager) {
  Insert(OfGame(), manager);
}

const std::vector<SceneManagers::Manager>& SceneManagers::ForGame() {
  return OfGame();
}

void SceneManagers::AddTo(SceneType scene) {
  if (scene == SceneType::Lobby || scene == SceneType::Game)
    SceneObject::Make("Managers")->Add<WGManagerLoader>();
  for (const Manager& manager : OfScenes()[scene]) manager.add(*SceneObject::Make(manager.name));
}
