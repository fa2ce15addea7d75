/*
 * Turns the engine's scene events into scene types for everyone else. On a load the active scene
 * and lastOverlayedScene are set before SceneBegins and then OnSceneLoaded run, so listeners find
 * both up to date.
 */
#include "app/scenes/SceneDictator.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/World.h"

#include <algorithm>

DESCRIBE(SceneDictator, Component) {}

SceneType& SceneDictator::lastOverlayedScene = PerWorld(SceneType::Bootstrap);

static SceneType TypeOf(const Scene* scene) {
  if (!scene) return SceneType::Bootstrap;
  return MetaGame().GetSceneTypeFromSceneName(scene->name());
}

void SceneDictator::OnCreated() {
  object()->Survive();
  Scenes::loaded.Add(this, &SceneDictator::Loaded);
  Scenes::unloaded.Add(this, &SceneDictator::Unloaded);
}

void SceneDictator::Loaded(Scene* scene, LoadKind) {
  const SceneType type = TypeOf(scene);
  const auto& leading = acceptableActiveSceneTypes;
  if (std::find(leading.begin(), leading.end(), type) != leading.end()) Scenes::SetActive(scene);
  lastOverlayedScene = type;
  SceneBegins().Run(type);
  OnSceneLoaded(type);
}

void SceneDictator::Unloaded(Scene* scene) {
  // Listeners are told before lastOverlayedScene changes, so during this call they still read the
  // old value.
  OnSceneUnloaded(TypeOf(scene));
  // One overlay may have stood on another, which is in sight again.
  const Scene* top = nullptr;
  for (const Scene* one : Scenes::all())
    if (one != object()->scene()) top = one;  // ours is that of the survivors
  // With no other scene left, top is null and the type becomes Bootstrap.
  lastOverlayedScene = TypeOf(top);
}

SceneType SceneDictator::GetActiveSceneType() {
  return MetaGame().getActiveSceneType();
}
