#pragma once
// Nothing uses this yet. Switches objects off while a scene of one kind stands above theirs, and
// then back to what they were.

#include "app/SceneType.h"
#include "engine/scene/Component.h"

#include <vector>

class ToggleOnAsyncSceneLoad : public Component {
 public:
  std::vector<Ref<SceneObject>> GoToToggle;
  SceneType sceneToWatch = SceneType::Leagues;

  void OnStart() override;

 private:
  void Loaded(SceneType scene);
  void Unloaded(SceneType scene);

  std::vector<bool> curState;  // of each object, before it was switched off
};
