#pragma once
// Tells everyone which kind of scene was loaded or unloaded, and keeps the right one active when
// several stand above one another. Made at boot, there for the whole run.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "app/Steps.h"

class SceneDictator : public KestrelSingletonSelfGenerating<SceneDictator> {
 public:
  // All is built and nothing has started yet: first for who is only registered, then for the rest.
  static inline Lasting<Steps<SceneType>> SceneBegins;
  Event<SceneType> OnSceneLoaded;
  Event<SceneType> OnSceneUnloaded;
  // Scenes of other kinds never become the active one.
  std::vector<SceneType> acceptableActiveSceneTypes = {SceneType::Lobby, SceneType::Game,
                                                       SceneType::Leagues, SceneType::Minigame,
                                                       SceneType::Special};

  static bool IsInGameScene() { return GetActiveSceneType() == SceneType::Game; }
  static SceneType GetActiveSceneType();
  static SceneType GetOverlayedSceneType() { return lastOverlayedScene; }
  static SceneType& lastOverlayedScene;  // loaded last, active or not

  void OnCreated() override;

 private:
  void Loaded(Scene* scene, LoadKind kind);
  void Unloaded(Scene* scene);
};
