#pragma once
// The one way from scene to scene: whatever stands takes its leave (BehaviorHooks::sceneWillLoad)
// and gives way to the new scene alone. Most go through MetaGameBehavior::LoadScene, which knows how
// the running game calls its scenes.

#include <memory>
#include <string_view>

class SceneLoad;

class SceneChange {
 public:
  static void FadeAndLoadScene(std::string_view sceneName);  // dropped while another is under way
  static std::shared_ptr<SceneLoad> LoadSceneImmediate(std::string_view sceneName);
  static void ReloadScene(bool useScreenFader);  // in the present theme
  static bool IsLoadingScene();                  // until the new one is in full sight
};
