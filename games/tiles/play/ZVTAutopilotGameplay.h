#pragma once
// How the test bot plays the letter-tile game: an answer at each step, while nothing covers the
// grid.

#include "app/SceneType.h"
#include "engine/scene/Component.h"

namespace KVQ::Tilewhirl {

class ZVTUIGrid;

class ZVTAutopilotGameplay {
 public:
  int LevelsToTest = 0;  // above this level it leaves some turns to the bot's own wandering
  Action ClearIgnore;    // the bot's: forgets which buttons it was to leave alone

  bool IsExecutable() const;
  bool IsGridEnabled() const;
  void RunAction();
  void OnSceneLoaded(SceneType sceneType);
  void OnSceneUnloaded(SceneType);
  void HandleLevelComplete() { ClearIgnore(); }

 private:
  Ref<ZVTUIGrid> grid;
  bool onGameScene = false;
};

}  // namespace KVQ::Tilewhirl
