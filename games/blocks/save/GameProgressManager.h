#pragma once
// Keeps one game in progress for each mode, and does the books when a game ends. It has no state
// but the settings, so anybody may call it anywhere; the one component in each game scene hears of
// the game's end and of the app's pause.

#include "app/KestrelSingleton.h"
#include "games/blocks/levelfile/Level.h"

namespace Tessarock {

class GameProgressManager : public KestrelSingleton<GameProgressManager> {
 public:
  static constexpr std::string_view PREFKEY_SAVEDGAMELEVEL_ZEN = "tkq_savedlevel_zen";
  static constexpr std::string_view PREFKEY_SAVEDGAMELEVEL_CHALLENGE = "tkq_savedlevel";

  static std::string_view GetPrefKeyForMode(GameMode mode);  // empty for None
  static bool HasSavedGame(GameMode mode);
  static std::shared_ptr<Level> LoadSavedGame(GameMode mode);  // or none
  static void SaveGame();                                      // and the player
  static void ClearProgress(GameMode mode);

  static void TrackLevelComplete(GameMode mode);
  static void AdvanceLevelLogic();
  // On to the next level, past an interstitial if one is due.
  static void OnLevelClearClosed();
  static void OnChapterClearClosed() { OnLevelClearClosed(); }

  void OnGameOver(bool success);
  void OnPause(bool paused) override {
    if (paused) SaveGame();
  }

 protected:
  void InitKestrelSingleton() override;
};

}  // namespace Tessarock
