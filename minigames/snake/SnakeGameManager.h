#pragma once
// The bookkeeping of a classic snake game, without its field: buttons stand in for what would
// happen there. It is in no player's list.

#include "minigames/frame/Round.h"

namespace KVQ::Minigames::Snake {

class SnakeUIController : public Component {
 public:
  Ref<Label> pauseText, levelText, objText;
  Ref<Button> failButton, winButton, objButton, pauseButton;

  void UpdateUI(bool paused, int currLevel, int currObjs, int reqObjs) const;

  void OnStart() override;

 private:
  void OnClick_Fail();
  void OnClick_Win();
  void OnClick_Obj();
  void OnClick_Pause();
};

class SnakeGameManager : public MinigameRules<SnakeGameManager> {
 public:
  static constexpr std::string_view MINIGAME_NAME = "Snake";

  Ref<SnakeUIController> uiController;

  bool IsPaused() const { return isPaused; }
  void SetupCurrentLevel(int level);
  void HandleCollectedObjective();
  void HandleFailed();
  void OnPauseInput();
  void HACK_InstantWin();

  void OnStart() override;

 private:
  void Begin(int level) override;
  void GiveWay(Window window) override;
  void GoOnAlone(bool won) override { Begin(_snakePlayerLevel + (won ? 1 : -1)); }
  void UpdateUI() const;

  int _snakePlayerLevel = 0, _snakeObjectivesCount = 0, _snakeObjectivesReq = 0;
  bool isPaused = true;
};

}  // namespace KVQ::Minigames::Snake
