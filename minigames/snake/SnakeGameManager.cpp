#include "minigames/snake/SnakeGameManager.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"

namespace KVQ::Minigames::Snake {

using This = SnakeGameManager;
static const auto described =
    Describe<This, Component>("SnakeGameManager").Required("uiController", &This::uiController);

// It has no art or sounds of its own.
static const Minigame snake(900, {.id = std::string(This::MINIGAME_NAME),
                                  .name = "Snake",
                                  .scene = "minigame_snake",
                                  .dlcPack = "minigames_framework",
                                  .deeplinkIndex = 20,
                                  .enabled = false});

void This::OnStart() {
  MinigameManager* const session = MinigameManager::Instance();
  if (!session) {
    Log::Error("Snake: No Minigame Manager");
  } else if (session->CurrentMinigameId() != MINIGAME_NAME) {
    Log::Error("Snake: Minigame Mismatch");
  } else {
    inMinigameFramework = true;
    _snakePlayerLevel = session->currentPlayerLevel;
    session->OnContinueMinigame.Add(this, &This::OnRestartFromCheckpoint);
    session->OnRestartMinigame.Add(this, &This::OnRestartFromCheckpoint);
  }
  SetupCurrentLevel(_snakePlayerLevel);
  UpdateUI();
}

void This::SetupCurrentLevel(int level) {
  _snakePlayerLevel = level;
  isPaused = true;
  _snakeObjectivesCount = 0;
  _snakeObjectivesReq = std::min(20, level + 3);
}

void This::HandleCollectedObjective() {
  if (++_snakeObjectivesCount >= _snakeObjectivesReq) {
    if (inMinigameFramework) MinigameManager::Instance()->HandleLevelComplete();
    SetupCurrentLevel(inMinigameFramework ? MinigameManager::Instance()->currentPlayerLevel
                                          : _snakePlayerLevel + 1);
  }
  UpdateUI();
}

void This::HandleFailed() {
  isPaused = true;
  if (inMinigameFramework)
    MinigameManager::Instance()->HandleLevelFailed();
  else
    SetupCurrentLevel(_snakePlayerLevel - 1);
  UpdateUI();
}

void This::OnPauseInput() {
  isPaused = !isPaused;
  UpdateUI();
}

void This::OnRestartFromCheckpoint() {
  SetupCurrentLevel(MinigameManager::Instance()->currentPlayerLevel);
  UpdateUI();
}

void This::HACK_InstantWin() {
  _snakeObjectivesCount = _snakeObjectivesReq;
  HandleCollectedObjective();
}

void This::UpdateUI() const {
  uiController->UpdateUI(isPaused, _snakePlayerLevel, _snakeObjectivesCount, _snakeObjectivesReq);
}

// ---- its screen ----

using Screen = SnakeUIController;
static const auto describedScreen = Describe<Screen, Component>("SnakeUIController")
                                        .Required("pauseText", &Screen::pauseText)
                                        .Required("levelText", &Screen::levelText)
                                        .Required("objText", &Screen::objText)
                                        .Required("failButton", &Screen::failButton)
                                        .Required("winButton", &Screen::winButton)
                                        .Required("objButton", &Screen::objButton)
                                        .Required("pauseButton", &Screen::pauseButton);

void Screen::OnStart() {
  failButton->clicked.Add(this, &Screen::OnClick_Fail);
  winButton->clicked.Add(this, &Screen::OnClick_Win);
  objButton->clicked.Add(this, &Screen::OnClick_Obj);
  pauseButton->clicked.Add(this, &Screen::OnClick_Pause);
}

void Screen::UpdateUI(bool paused, int currLevel, int currObjs, int reqObjs) const {
  pauseText->SetText(paused ? "PAUSED" : "");
  levelText->SetText(Format("Lvl {0}", currLevel));
  objText->SetText(Format("{0}/{1}", currObjs, reqObjs));
}

void Screen::OnClick_Fail() {
  This::Instance()->HandleFailed();
}

void Screen::OnClick_Win() {
  This::Instance()->HACK_InstantWin();
}

void Screen::OnClick_Obj() {
  This::Instance()->HandleCollectedObjective();
}

void Screen::OnClick_Pause() {
  This::Instance()->OnPauseInput();
}

}  // namespace KVQ::Minigames::Snake
