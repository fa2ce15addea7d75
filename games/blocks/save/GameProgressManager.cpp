/*
 * Keeps a running level under the settings key of its mode and settles the accounts when a game
 * ends. Saving writes the level as text; loading parses it and tests whether it may still go on.
 * OnGameOver leads the rest: the end of a Zen game clears its progress, a Challenge loss is
 * counted and saved, and a Challenge win is tracked, moves the player on and is then cleared.
 */
#include "games/blocks/save/GameProgressManager.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/GameInPlay.h"
#include "economy/ads/AdsUIController.h"
#include "engine/data/Log.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/levels/LevelManager.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/blocks/tutorials/TKQFtuxData.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"

namespace Tessarock {

DESCRIBE(GameProgressManager, Component) {}

void GameProgressManager::InitKestrelSingleton() {
  if (GamePlay* const game = GamePlay::Instance())
    game->OnGameOver.Add(this, &GameProgressManager::OnGameOver);
}

// ---- the saved game ----

std::string_view GameProgressManager::GetPrefKeyForMode(GameMode mode) {
  if (mode == GameMode::Zen) return PREFKEY_SAVEDGAMELEVEL_ZEN;
  return mode == GameMode::Challenge ? PREFKEY_SAVEDGAMELEVEL_CHALLENGE : "";
}

static GameInPlay Kept(GameMode mode) {
  return GameInPlay(GameProgressManager::GetPrefKeyForMode(mode));
}

bool GameProgressManager::HasSavedGame(GameMode mode) {
  return Kept(mode).Waits();
}

std::shared_ptr<Level> GameProgressManager::LoadSavedGame(GameMode mode) {
  return Kept(mode).Resume([mode](const Json& stored) {
    const std::shared_ptr<Level> level = Level::Parse(stored.Write());
    // A Challenge game goes on only at the level the player has reached: with the player at 13, a
    // stored level 12 gives nullptr. Zen needs only the right mode.
    const bool goesOn = level && level->gameMode == mode &&
                        (mode == GameMode::Zen || level->levelId == MetaGame().PlayerLevel());
    return goesOn ? level : nullptr;
  });
}

void GameProgressManager::SaveGame() {
  // Without a running game the stored level stays as it is, and only the player's state is
  // written.
  if (const GamePlay* const game = GamePlay::Instance(); game && game->IsRunning()) {
    const GameMode mode = game->CurrentGameMode();
    // Zen ends a moment after its last move; killed in between, it must not come back either.
    if (mode == GameMode::Zen && BlockShapeSpawner::Instance()->IsStuck())
      Kept(mode).End();
    else
      Kept(mode).Keep(game->currentLevel->ToString());
  }
  App::Player()->SaveState();
}

// The counts of used power-ups are reset whichever mode is given, so whatever reads them for the
// finished level must run first.
void GameProgressManager::ClearProgress(GameMode mode) {
  SlabwisePlayer& player = *SlabwisePlayer::Instance();
  player.levelPowerupUsed.clear();
  player.levelPowerupFreeUsed = 0;
  Kept(mode).End();
  player.SaveState();
}

// ---- the end of a game ----

void GameProgressManager::OnGameOver(bool success) {
  const GameMode mode = GamePlay::Instance()->CurrentGameMode();
  if (mode == GameMode::Zen) ClearProgress(mode);
  if (mode != GameMode::Challenge) return;

  int& fails = SlabwisePlayer::Instance()->consecutiveGameFails;
  // Two losses and then a win take the count through 1, 2 and 0. A loss stops after the save,
  // without clearing the level's counts.
  fails = success ? 0 : fails + 1;
  if (!success) return SaveGame();
  TrackLevelComplete(mode);  // while the level's counts are still there
  AdvanceLevelLogic();
  ClearProgress(mode);
}

void GameProgressManager::TrackLevelComplete(GameMode mode) {
  SlabwisePlayer& player = *SlabwisePlayer::Instance();
  const int level = GamePlay::Instance()->currentLevel->levelId;
  App::Tracker()->track(
      "Level Complete",
      Json()
          .Set("Current Lvl", Concat(LevelManager::GetChapterIdFromPlayerLevel(level), "-", level))
          .Set("Free Powerup Used", player.levelPowerupFreeUsed > 0 ? "True" : "False")
          .Set("Mode", SlabwiseGameEcon::Instance()->IsEasyMode() ? "Easy" : "Default")
          .Set("Powerup Trash Used", player.GetPowerupAmountUsedThisLevel(PowerUpType::Trash))
          .Set("Powerup Bomb Used", player.GetPowerupAmountUsedThisLevel(PowerUpType::Bomb))
          .Set("Powerup Rainbow Used", player.GetPowerupAmountUsedThisLevel(PowerUpType::Fill))
          .Set("Rotations Used", player.currentRotationsUsed[mode])
          .Set("Rotation Prompt", player.rotationPrompted[mode]));
}

void GameProgressManager::AdvanceLevelLogic() {
  if (SlabwisePlayer::Instance()->IsFTUXGameLevels()) return TKQFtuxData::AdvanceFtuxLevel();
  const int level = MetaGame().PlayerLevel() + 1;
  MetaGame().SetPlayerLevel(level);
  // The levels up to 9 are each reported, then every tenth: 9, 10 and 20 send an event, 11 to 19
  // don't.
  if (level < 10 || level % 10 == 0)
    App::Tracker()->track(Concat(Events::LEVEL_REACHED, "_", level));
}

void GameProgressManager::OnLevelClearClosed() {
  try {
    // An exception from the ad is logged and goes no further, so the next scene loads all the
    // same.
    AdsUIController::ShowBetweenLevels();
  } catch (const std::exception& error) {
    Log::Error("Unable to show Interstitial: ", error.what());
  }
  MetaGame().LoadScene(SceneType::Game, true);
}

}  // namespace Tessarock
