#include "minigames/whack/WhackGameManager.h"

#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/whack/WhackItem.h"
#include "minigames/whack/WhackUIController.h"

namespace KVQ::Minigames::Whack {

DESCRIBE(WhackGameManager, Component) {}

static const Minigame whack(30, {.id = "Whack",
                                 .name = "Whack",
                                 .scene = "minigame_whack",
                                 .sprite = "Icon_Whack",
                                 .unlockLevel = 20,
                                 .dlcPack = "whack",
                                 .deeplinkIndex = 1});

int WhackGameManager::PlayerLife() {
  return std::clamp(Prefs::GetInt(PLAYERLIFEKEY, PLAYERLIFE_TOTALNUM), 0, PLAYERLIFE_TOTALNUM);
}

void WhackGameManager::SetPlayerLife(int lives) {
  Prefs::SetInt(PLAYERLIFEKEY, lives);
}

int WhackGameManager::GetCurrentLevelIndex() {
  return MinigameManager::Instance()->currentPlayerLevel;
}

void WhackGameManager::InitKestrelSingleton() {
  WhackDataParser::Initialize();
  MinigameManager& session = *MinigameManager::Instance();
  session.OnRestartMinigame.Set(this, &WhackGameManager::RestartGame);
  session.OnContinueMinigame.Set(this, &WhackGameManager::ContinueGame);
  session.OnCheckpointRankUpContinue.Set(this, &WhackGameManager::ContinueGame);
  session.TogglePopupWindow.Add(this, &WhackGameManager::TogglePopupWindow);
  session.OnInjectTracking.Add(this, &WhackGameManager::Instance_OnInjectTracking);
}

void WhackGameManager::OnStart() {
  ResetLevel(true);
  MinigameAudioController::Instance()->StartMusic(0);
}

void WhackGameManager::ResetLevel(bool firstLevel) {
  StopAllRoutines();
  if (firstLevel) _livesUsed = 0;
  currentLevel = WhackDataParser::GetWhackLevel();
  Random().Shuffle(currentLevel.whackWords);
  WhackUIController::Instance()->Initialize(currentLevel);
}

void WhackGameManager::ItemClicked(WhackItem* item) {
  WhackUIController& screen = *WhackUIController::Instance();
  if (!item->wordDefinition || !screen.takesHits()) return;
  item->wordDefinition->incorrect ? screen.DisplayResult(item, true) : LevelFailed(item);
}

void WhackGameManager::LevelFailed(WhackItem* itemClicked) {
  ++_livesUsed;
  SetPlayerLife(PlayerLife() - 1);
  if (itemClicked) WhackUIController::Instance()->DisplayResult(itemClicked, false);
  StartRoutine(AfterTheOutcome(false));
}

void WhackGameManager::CheckCheckpoint() {
  StartRoutine(AfterTheOutcome(true));
}

Routine WhackGameManager::AfterTheOutcome(bool won) {
  co_await RealSeconds(1.5);
  co_await Until([] { return !IsHeld(); });
  MinigameManager& session = *MinigameManager::Instance();
  if (won && session.HandleLevelComplete())
    OnCheckPointReached();
  else if (PlayerLife() == 0)
    session.HandleLevelFailed();
  else
    After(0, "next", {this, &WhackGameManager::ContinueGame});
}

void WhackGameManager::OnCheckPointReached() {
  MinigamesCheckpointSlider::Instance()->UpdateUI();
}

void WhackGameManager::TogglePopupWindow(bool showing) {
  WhackUIController::Instance()->HideUIForPopup(showing);
}

void WhackGameManager::Instance_OnInjectTracking(Json& dictionary) {
  dictionary.Set("Total Lives Used", _livesUsed);
}

}  // namespace KVQ::Minigames::Whack
