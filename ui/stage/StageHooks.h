#pragma once
// What the things on lobby and level ask of tutorials and features above them.

#include "app/Steps.h"

#include <optional>

class PanelryGenericCoinsGainedAnim;

struct StageHooks {
  static StageHooks& Get();

  Question<bool> firstTutorial{"StageHooks.firstTutorial"};  // is showing or due

  // Post ToggleEnabledByPlayerLevel::ON_REFRESH_NOTIFICATION when it leaves the board.
  enum class DailyTutorial { Off, Active, OnTheBoard };
  Question<DailyTutorial> dailyTutorial{"StageHooks.dailyTutorial"};

  // From then on the goals have the place of the button that explains the game.
  Question<std::optional<int>> goalsUnlockLevel{"StageHooks.goalsUnlockLevel"};
  // None while the game, the language or the server has no collection of letters.
  Question<std::optional<int>> alphabetUnlockLevel{"StageHooks.alphabetUnlockLevel"};

  // Flies coins to the level's counter; none outside a level, and in games without one.
  Question<PanelryGenericCoinsGainedAnim*> levelCoins{"StageHooks.levelCoins"};

  // Whether the feature's manager is there; the level then tells new players when it unlocks.
  Question<bool> hasDailyBonus{"StageHooks.hasDailyBonus"};
  Question<bool> hasLeagues{"StageHooks.hasLeagues"};
};
