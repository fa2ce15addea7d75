#pragma once
// How the test bot plays the games with a wheel: the board grants a word at each step while nothing
// covers the wheel, and the end of a level queues the presses that lead to the next one.

#include "debug/bot/AutopilotGameplay.h"

class Pan;

namespace quorvale::Autopilot {

class LXQAutopilotGameplay : public AutopilotGameplay {
 public:
  bool IsExecutable() override;
  void RunAction() override;
  void OnSceneLoaded(SceneType sceneType) override;
  void OnSceneUnloaded(SceneType sceneType) override;

  bool IsPanEnabled() const;
  void HandleLevelComplete();

  void OnStart() override;

 private:
  Ref<Pan> pan;
  bool onGameScene = false;
};

class PKQAutopilotGameplay : public LXQAutopilotGameplay {};

}  // namespace quorvale::Autopilot
