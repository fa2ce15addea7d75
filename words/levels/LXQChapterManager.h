#pragma once
// Chooses the level that a player level plays: a predefined one at first, later ones made on the
// spot, or what a harder setting or a live event wants instead. The current-level store asks it for
// each new level; the level flow tells it when levels start and end.

#include "app/KestrelSingleton.h"
#include "words/levels/curve/LevelSkip.h"

#include <memory>
#include <string_view>

class GameLevel;

class LXQChapterManager : public KestrelSingletonSelfGenerating<LXQChapterManager> {
 public:
  using NewLevel = std::shared_ptr<GameLevel>;

  // The level to play next, in a record of its own; never none. For the player's level unless
  // another is given. Choosing leaves traces (words played, levels skipped): to look at a level use
  // GetGameLevel.
  NewLevel GetGameLevelForPlayerLevelFromChapter(int playerLevel, bool checkLevelSkip);
  // The predefined level as it stands; none past the last one.
  static std::shared_ptr<const GameLevel> GetGameLevel(int playerLevel);
  static std::shared_ptr<const GameLevel> GetGameLevel(int playerLevel, std::string_view language,
                                                       std::string_view bucket);
  static int MaxPredefinedLevels();
  static bool FinishedContent(int level);

  // ---- told by the level flow ----
  void TrackLevelSkipLevelStart() { levelSkip.LevelStarts(); }
  void TrackLevelSkipLevelComplete(float averageSeconds) {
    levelSkip.LevelCompleted(averageSeconds);
  }
  void LevelWasCompleted();  // the player's level is already the next one
  Event<> OnLevelCompleted;
  void SaveData();

  // ---- where the player stands ----
  static bool ChapterComplete();   // on the first level of a chapter
  static int GetCurrentChapter();  // from the start of the game
  static int GetNumLevelsInCurrentChapter();
  static int GetCurrentLevelWithinChapter();  // from 1
  static int GetCurrentChapterFirstLevel();
  static int GetCurrentChapterLastLevel();

  LevelSkip levelSkip;

  void OnCreated() override;

 private:
  NewLevel Predefined(int playerLevel, bool checkLevelSkip);
};
