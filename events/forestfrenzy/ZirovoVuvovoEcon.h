#pragma once
// What Forest Frenzy counts with. The data of a run changes reward and pace, until the game ends.

#include "engine/data/Decimal.h"
#include "features/forestmap/ForestMaps.h"

#include <array>

// The forest game grows its own.
inline constexpr Games kFrenzyGames = kWordGames.Except(GameId::Groveline);

class ZirovoVuvovoEcon {
 public:
  static constexpr int UnlockLevel = 25;
  // Shovels, by the number of trees that stand.
  static constexpr std::array CostPerGrowthStage{14, 18, 22, 26, 30, 34, 38, 41, 45, 49,
                                                 53, 57, 61, 65, 69, 73, 77, 80, 84, 88};
  static int& LevelsToPlay;  // in this run of the game, before the forest opens by itself
  static int& LevelsToPlayCooldownSeconds;  // between two such visits
  static Decimal& ForestCompleteReward;     // coins

  static const std::vector<ForestMap::GVQForestData>& Forests();
  static ForestMap::GVQForestData GetForestEconData(int forestId);
  static ForestMap::Map CreateMap(int forestLevel, int growthLevel, float growthPercent);
  static ForestMap::Map CreateStartingMap() { return CreateMap(1, 0, 0); }
};
