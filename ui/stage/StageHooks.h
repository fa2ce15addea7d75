#pragma once
// What the things on lobby and level ask of tutorials and features above them.

#include "app/Steps.h"

class PanelryGenericCoinsGainedAnim;

struct StageHooks {
  static inline Lasting<StageHooks> Get;

  Question<bool> firstTutorial{"StageHooks.firstTutorial"};  // is showing or due

  // Post ToggleEnabledByPlayerLevel::ON_REFRESH_NOTIFICATION when it leaves the board.
  enum class DailyTutorial { Off, Active, OnTheBoard };
  Question<DailyTutorial> dailyTutorial{"StageHooks.dailyTutorial"};

  // Flies coins to the level's counter; none outside a level, and in games without one.
  Question<PanelryGenericCoinsGainedAnim*> levelCoins{"StageHooks.levelCoins"};
};
