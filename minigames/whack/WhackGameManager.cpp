/*
 * Judges each hit in the word game and keeps the player's lives in the preferences. ResetLevel
 * draws a level, shuffles it and hands it to the screen. Hits come back from the melons through
 * ItemClicked, and a run-out clock comes from the screen as LevelFailed with null. The outcome is
 * reported to the round logic before the screen is asked to show it.
 */
#include "minigames/whack/WhackGameManager.h"

#include "app/player/Prefs.h"
#include "engine/data/Random.h"
#include "engine/play/Driver.h"
#include "minigames/frame/Hands.h"
#include "minigames/frame/Minigame.h"
#include "minigames/frame/MinigameManager.h"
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

// A win passes 0.5 + 1.5 = 2 seconds to Won, a loss 1.5 to Lost.
static constexpr float kOutcomeSeconds = 1.5f;

// The range is enforced on reading, since SetPlayerLife stores what it is given: a stored -1 reads
// as 0 and a 7 as 3.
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
}

void WhackGameManager::OnStart() {
  Play();
}

void WhackGameManager::ResetLevel(bool firstLevel) {
  if (firstLevel) _livesUsed = 0;
  currentLevel = WhackDataParser::GetWhackLevel();
  // The parser puts the odd word first, so without the shuffle it would always be in the first
  // filled hole.
  Random().Shuffle(currentLevel.whackWords);
  WhackUIController::Instance()->Initialize(currentLevel);
}

void WhackGameManager::ItemClicked(WhackItem* item) {
  // An empty hole has no definition, and a hit outside play does not count.
  if (!item->wordDefinition || !TakesMoves()) return;
  if (!item->wordDefinition->incorrect) return LevelFailed(item);
  Won(WhackUIController::kHammerSeconds + kOutcomeSeconds);
  WhackUIController::Instance()->DisplayResult(item, true);
}

void WhackGameManager::LevelFailed(WhackItem* itemClicked) {
  Lost(kOutcomeSeconds);
  if (itemClicked) WhackUIController::Instance()->DisplayResult(itemClicked, false);
}

bool WhackGameManager::TakeLife() {
  ++_livesUsed;
  SetPlayerLife(PlayerLife() - 1);
  // Reads the life back through the clamp: going from 1 to 0 gives false, and so does a value
  // below 0.
  return PlayerLife() > 0;
}

void WhackGameManager::Instance_OnInjectTracking(Json& dictionary) {
  dictionary.Set("Total Lives Used", _livesUsed);
}

DriverAnswer WhackGameManager::Solve(Hands& hands, int) {
  for (const WhackItem* const melon : WhackUIController::Instance()->whackItems) {
    // Finds the odd melon by its flag, as the shuffle leaves its place unknown.
    if (!melon->wordDefinition || !melon->wordDefinition->incorrect) continue;
    hands.Touch({melon->object()->worldPosition()});
    break;
  }
  return DriverAnswer::Ok();
}

}  // namespace KVQ::Minigames::Whack
