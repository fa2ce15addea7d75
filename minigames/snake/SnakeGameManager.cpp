/*
 * Counts collected objectives against a level's target and reports the win or loss to the shared
 * round logic. Clicks on the screen's buttons go to the manager's singleton, which changes its
 * counters or pause flag and pushes the full state back through UpdateUI. The screen keeps no
 * state of its own, so whatever changes a displayed value must also call UpdateUI.
 */
#include "minigames/snake/SnakeGameManager.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/Minigame.h"

namespace KVQ::Minigames::Snake {

DESCRIBE(SnakeGameManager, Component) {
  REQUIRED(uiController);
}

// It has no art or sounds of its own.
static const Minigame snake(900, {.id = std::string(SnakeGameManager::MINIGAME_NAME),
                                  .name = "Snake",
                                  .scene = "minigame_snake",
                                  .dlcPack = "minigames_framework",
                                  .deeplinkIndex = 20,
                                  .enabled = false});

void SnakeGameManager::OnStart() {
  Play(MINIGAME_NAME);
}

void SnakeGameManager::Begin(int level) {
  SetupCurrentLevel(level);
  UpdateUI();
}

// Acts on the checkpoint window alone; the others leave the round as it is.
void SnakeGameManager::GiveWay(Window window) {
  if (window == Window::kCheckpoint) BeginNext();
}

// A level starts paused with nothing collected. The target grows by one per level up to a cap:
// level 0 needs 3, level 5 needs 8, and from level 17 on it stays at 20.
void SnakeGameManager::SetupCurrentLevel(int level) {
  _snakePlayerLevel = level;
  isPaused = true;
  _snakeObjectivesCount = 0;
  _snakeObjectivesReq = std::min(20, level + 3);
}

// Counts first and compares afterwards, so with a target of 3 the third call wins. That call
// returns before the refresh.
void SnakeGameManager::HandleCollectedObjective() {
  if (++_snakeObjectivesCount >= _snakeObjectivesReq) return Won();
  UpdateUI();
}

// The paused state is shown before Lost takes over the round.
void SnakeGameManager::HandleFailed() {
  isPaused = true;
  UpdateUI();
  Lost();
}

void SnakeGameManager::OnPauseInput() {
  isPaused = !isPaused;
  UpdateUI();
}

// Fills the counter and then goes through the normal path, so the win is reported in one place:
// with a target of 3, the count goes to 4 and passes the test.
void SnakeGameManager::HACK_InstantWin() {
  _snakeObjectivesCount = _snakeObjectivesReq;
  HandleCollectedObjective();
}

void SnakeGameManager::UpdateUI() const {
  uiController->UpdateUI(isPaused, _snakePlayerLevel, _snakeObjectivesCount, _snakeObjectivesReq);
}

// ---- its screen ----

DESCRIBE(SnakeUIController, Component) {
  REQUIRED(pauseText, levelText, objText, failButton, winButton, objButton, pauseButton);
}

void SnakeUIController::OnStart() {
  failButton->clicked.Add(this, &SnakeUIController::OnClick_Fail);
  winButton->clicked.Add(this, &SnakeUIController::OnClick_Win);
  objButton->clicked.Add(this, &SnakeUIController::OnClick_Obj);
  pauseButton->clicked.Add(this, &SnakeUIController::OnClick_Pause);
}

void SnakeUIController::UpdateUI(bool paused, int currLevel, int currObjs, int reqObjs) const {
  pauseText->SetText(paused ? "PAUSED" : "");
  levelText->SetText(Format("Lvl {0}", currLevel));
  objText->SetText(Format("{0}/{1}", currObjs, reqObjs));
}

void SnakeUIController::OnClick_Fail() {
  SnakeGameManager::Instance()->HandleFailed();
}

void SnakeUIController::OnClick_Win() {
  SnakeGameManager::Instance()->HACK_InstantWin();
}

void SnakeUIController::OnClick_Obj() {
  SnakeGameManager::Instance()->HandleCollectedObjective();
}

void SnakeUIController::OnClick_Pause() {
  SnakeGameManager::Instance()->OnPauseInput();
}

}  // namespace KVQ::Minigames::Snake
