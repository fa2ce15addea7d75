#pragma once
// When the mystery gift comes, and what is in it.

#include "app/econ/FeatureEcon.h"

struct MysteryGiftEcon : FeatureEcon<MysteryGiftEcon> {
  int mysteryGiftUnlockLevel = 50;
  int mysteryGiftFlyoutLevelInterval = 10;
  int mysteryGiftReward = 200;
};
