#pragma once
// Watches what the player enters in a level and has the level scored at its end. Its counts are
// stored after each entry, one set for the usual levels and one for category packs, so a level that
// is left goes on where it was. Daily challenges do not count.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "features/wordiq/IQGains.h"

#include <memory>
#include <optional>

class GameLevel;

class WordIQManagerGameplay : public KestrelSingleton<WordIQManagerGameplay> {
 public:
  using Level = const std::shared_ptr<GameLevel>&;

  // ---- told by the board ----
  void HandleNewLevel(Level level);
  void AddValidInput(const std::string& validWord, bool isExtra);
  void AddInvalidInput();
  void HandleLevelComplete(Level level);

  void ResetLevelProgress();
  void AppendLevelCompleteData(Json& curData) const;
  std::string DebugGameplayLogic() const;

 private:
  void InitKestrelSingleton() override;
  using Words = std::vector<std::string>;

  void OnSceneLoaded(SceneType sceneType);
  void LoadGameState(const Words& allLevelWords);
  void SaveGameState() const;
  void WriteDataToPrefs() const;
  static std::string GetPrefPrefix();
  static void DebugLog(std::string_view logString);

  int _TotalInput = 0;
  int _CurrentStreak = 0;
  int _HighestConsecutiveValidInput = 0;  // of the runs that a wrong word has ended
  Words _ValidWordsInput;
  int _LevelFirstSawNew = -1;  // only carried along
  std::optional<IQGains> lastLevelGains;
};
