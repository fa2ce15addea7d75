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

using This = WhackGameManager;
static const auto described = Describe<This, Component>("WhackGameManager");

static const Minigame whack(30, {.id = "Whack",
                                 .name = "Whack",
                                 .scene = "minigame_whack",
                                 .sprite = "Icon_Whack",
                                 .unlockLevel = 20,
                                 .dlcPack = "whack",
                                 .deeplinkIndex = 1});

int This::PlayerLife() {
  return std::clamp(Prefs::GetInt(PLAYERLIFEKEY, PLAYERLIFE_TOTALNUM), 0, PLAYERLIFE_TOTALNUM);
}

void This::SetPlayerLife(int lives) {
  Prefs::SetInt(PLAYERLIFEKEY, lives);
}

int This::GetCurrentLevelIndex() {
  return MinigameManager::Instance()->currentPlayerLevel;
}

void This::InitKestrelSingleton() {
  WhackDataParser::Initialize();
  MinigameManager& session = *MinigameManager::Instance();
  session.OnRestartMinigame.Set(this, &This::RestartGame);
  session.OnContinueMinigame.Set(this, &This::ContinueGame);
  session.OnCheckpointRankUpContinue.Set(this, &This::ContinueGame);
  session.TogglePopupWindow.Add(this, &This::TogglePopupWindow);
  session.OnInjectTracking.Add(this, &This::Instance_OnInjectTracking);
}

void This::OnStart() {
  ResetLevel(true);
  MinigameAudioController::Instance()->StartMusic(0);
}

void This::ResetLevel(bool firstLevel) {
  StopAllRoutines();
  if (firstLevel) _livesUsed = 0;
  currentLevel = WhackDataParser::GetWhackLevel();
  Random().Shuffle(currentLevel.whackWords);
  WhackUIController::Instance()->Initialize(currentLevel);
}

void This::ItemClicked(WhackItem* item) {
  WhackUIController& screen = *WhackUIController::Instance();
  if (!item->wordDefinition || !screen.takesHits()) return;
  item->wordDefinition->incorrect ? screen.DisplayResult(item, true) : LevelFailed(item);
}

void This::LevelFailed(WhackItem* itemClicked) {
  ++_livesUsed;
  SetPlayerLife(PlayerLife() - 1);
  if (itemClicked) WhackUIController::Instance()->DisplayResult(itemClicked, false);
  StartRoutine(AfterTheOutcome(false));
}

void This::CheckCheckpoint() {
  StartRoutine(AfterTheOutcome(true));
}

Routine This::AfterTheOutcome(bool won) {
  co_await RealSeconds(1.5);
  co_await Until([] { return !IsHeld(); });
  MinigameManager& session = *MinigameManager::Instance();
  if (won && session.HandleLevelComplete())
    OnCheckPointReached();
  else if (PlayerLife() == 0)
    session.HandleLevelFailed();
  else
    After(0, "next", {this, &This::ContinueGame});
}

void This::OnCheckPointReached() {
  MinigamesCheckpointSlider::Instance()->UpdateUI();
}

void This::TogglePopupWindow(bool showing) {
  WhackUIController::Instance()->HideUIForPopup(showing);
}

void This::Instance_OnInjectTracking(Json& dictionary) {
  dictionary.Set("Total Lives Used", _livesUsed);
}

}  // namespace KVQ::Minigames::Whack
