/*
 * Goes to a scene through the fader if one is found, otherwise at once. The immediate way runs the
 * leave-taking hooks and starts the timer before it asks for the load. A reload strips the theme
 * from the active scene's name, has the themed name made anew and takes one of these two ways.
 */
#include "app/scenes/SceneChange.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/SceneFader.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"

static constexpr std::string_view invalidSceneIndeces[] = {"Bootstrap"};

void SceneChange::FadeAndLoadScene(std::string_view sceneName) {
  for (const std::string_view invalid : invalidSceneIndeces) {
    // A part of the name is enough: "Bootstrap_Neon" is refused too.
    if (!Contains(sceneName, invalid)) continue;
    return Log::Error("CUtils.FadeAndLoadScene(int) attempting to load invalid scene index ",
                      sceneName, ". Please use a valid scene index.");
  }
  SceneFader* const fader = Scenes::FindFirst<SceneFader>();
  if (!fader) {
    LoadSceneImmediate(sceneName);
  } else if (!fader->busy()) {
    fader->GotoScene(sceneName);
  }
}

std::shared_ptr<SceneLoad> SceneChange::LoadSceneImmediate(std::string_view sceneName) {
  BehaviorHooks::Get().sceneWillLoad.Run();
  App::StartSceneLoadingTimer();
  return Scenes::Load(sceneName);
}

// "Game_Neon" is the scene "Game" in the theme Neon. Names that the game gives may hold a "_" too.
static std::string WithoutTheme(const std::string& scene) {
  const MetaGameBehavior& game = MetaGame();
  const std::string own = game.GetSceneNameFromSceneType(game.GetSceneTypeFromSceneName(scene));
  // If own is "Game", "Game_Neon" gives "Game". If own does not fit, the first "_" ends the name:
  // "Map_Neon" gives "Map".
  return scene == own || scene.starts_with(own + "_") ? own : scene.substr(0, scene.find('_'));
}

void SceneChange::ReloadScene(bool useScreenFader) {
  const std::string active = Scenes::active() ? Scenes::active()->name() : "";
  const std::string scene = App::ThemedScene(WithoutTheme(active));
  if (useScreenFader)
    FadeAndLoadScene(scene);
  else
    LoadSceneImmediate(scene);
}

bool SceneChange::IsLoadingScene() {
  const SceneFader* const fader = Scenes::FindFirst<SceneFader>();
  // An overlay on its way does not count here, only a load that replaces.
  return Scenes::IsComing(LoadKind::kReplace) || (fader && fader->busy());
}
