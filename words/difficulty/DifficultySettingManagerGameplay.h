#pragma once
// Follows the level in play for the difficulty setting: explains the first challenging one, and
// pays its extra golden apples at the end. One stands in each game scene.

#include "app/KestrelSingleton.h"

#include <memory>

class GameLevel;
class WordRegion;

class DifficultySettingManagerGameplay : public KestrelSingleton<DifficultySettingManagerGameplay> {
 public:
  static bool IsPlayingDifficultLevel();
  static int ApplesFromDifficulty();  // of the level in play, so far

  void Follow(WordRegion& board);
  // The word streak has paid so many apples; a challenging level pays them again.
  void AwardExtraApples(int earnedAmount);

  // Of the level just completed.
  static int ApplesPaid();
  bool ShouldShowGoldenApplesBonus = false;
  int GoldenApplesAward = 0;

 private:
  void OnLevelLoaded(const std::shared_ptr<GameLevel>& level);
  void OnLevelComplete(const std::shared_ptr<GameLevel>& level);

  std::shared_ptr<GameLevel> currentPlayingLevel;
};
