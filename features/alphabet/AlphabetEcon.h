#pragma once
// What the letter collection costs and pays, and how often a level has a tile for it.

#include "app/econ/FeatureEcon.h"
#include "engine/data/Decimal.h"

struct AlphabetEcon : FeatureEcon<AlphabetEcon> {
  Decimal ab_completeCollectionReward = 1000;
  int ab_minLevelsPerTile = 3;
  int ab_maxLevelsPerTile = 6;
  int ab_postLevelTileFreq_Modulo = 4;  // every so many videos after a level pay with a tile
  int ab_unlockLevel = 100;             // -1: never
  Decimal ab_redrawCoinCost = 60;
  int alphButtonDisplayLevel = 0;
};
