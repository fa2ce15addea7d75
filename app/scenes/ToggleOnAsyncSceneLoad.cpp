/*
 * Notes which objects are active when a scene of the watched kind loads, switches them off, and
 * restores the noted states when such a scene unloads.
 */
#include "app/scenes/ToggleOnAsyncSceneLoad.h"

#include "app/scenes/SceneDictator.h"

DESCRIBE(ToggleOnAsyncSceneLoad, Component) {
  FIELDS(GoToToggle, sceneToWatch);
}

void ToggleOnAsyncSceneLoad::OnStart() {
  if (GoToToggle.empty()) return;
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &ToggleOnAsyncSceneLoad::Loaded);
  SceneDictator::Instance()->OnSceneUnloaded.Add(this, &ToggleOnAsyncSceneLoad::Unloaded);
}

void ToggleOnAsyncSceneLoad::Loaded(SceneType scene) {
  if (scene != sceneToWatch) return;
  curState.clear();
  for (const auto& object : GoToToggle) {
    // An empty reference gets an entry too, so that both lists keep the same indices.
    curState.push_back(object && object->active());
    if (object) object->SetActive(false);
  }
}

void ToggleOnAsyncSceneLoad::Unloaded(SceneType scene) {
  if (scene != sceneToWatch) return;
  for (size_t i = 0; i < curState.size(); ++i)
    if (GoToToggle[i]) GoToToggle[i]->SetActive(curState[i]);
}
