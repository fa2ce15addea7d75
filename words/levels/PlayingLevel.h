#pragma once
// The level in play, one for each gameplay mode and for each category pack, kept from one run to
// the next with its progress. The level flow asks here for the level to play; the board writes its
// progress into the same record and calls Save.

#include "words/levels/GameplayMode.h"

#include <memory>

class GameLevel;

class PlayingLevel {
 public:
  static constexpr int kNoPack = -1;

  static GameplayMode CurrentGameplayMode();
  static bool IsRegular();  // neither a daily one nor of a category pack

  // For the player's current level: the one begun, or else a new one. `checkLevelSkip`: fast
  // players may be led past easy levels. Never none.
  static std::shared_ptr<GameLevel> GetLevelForPlayerLevel(bool checkLevelSkip);
  // The next one of the pack; without an id, of the pack being played. None when it has no more.
  static std::shared_ptr<GameLevel> GetCategoryLevel(int pack = kNoPack);

  // The record kept for a mode, or none. Category packs need the id of the pack.
  static std::shared_ptr<GameLevel> GetLevel(GameplayMode mode, int pack = kNoPack);
  static void SetLevel(GameplayMode mode, std::shared_ptr<GameLevel> level, int pack = kNoPack,
                       bool skipSaving = false);
  static void CompleteLevel(GameplayMode mode, int pack = kNoPack);
  static std::shared_ptr<GameLevel> GetCurrentDailyChallengeLevel();
  static std::shared_ptr<GameLevel> GetMissedDailyChallengeLevel();  // Nothing calls this yet.
  static void Save();

  // The number a player reads: the level, or the progress within the pack.
  static int GetCurrentPlayerLevelNumber();
  static int GetCurrentPlayerLevelNumber(GameplayMode mode);
};
