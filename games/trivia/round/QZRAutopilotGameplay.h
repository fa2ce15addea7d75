#pragma once
// How a machine plays the trivia game: it names the button to tap next, and leaves the tapping to
// the test bot or to the driver's `solve`.

#include "app/SceneType.h"
#include "engine/scene/Callback.h"

#include <string>
#include <vector>

namespace quorvale::Autopilot {

class QZRAutopilotGameplay {
 public:
  int LevelsToTest = 0;  // above this level it leaves some turns to the bot's own wandering
  // The bot's: names of objects, and whether they replace what it was told before.
  Callback<void(const std::vector<std::string>&, bool)> AddInstruction;

  bool IsExecutable();  // never; deciding is all that it does
  void RunAction() {}
  void OnSceneLoaded(SceneType loaded) { sceneType = loaded; }
  void OnSceneUnloaded(SceneType) {}

  static std::string NextTapInQuiz();  // empty when there is none

 private:
  SceneType sceneType = SceneType::Lobby;
};

}  // namespace quorvale::Autopilot
