#pragma once
// For whom the prize balloon floats over the board: players who run out of coins.

#include "app/econ/FeatureEcon.h"

struct PrizeBalloonEcon : FeatureEcon<PrizeBalloonEcon> {
  bool FeatureEnabled = false;
  int UnlockLevel = 42;
  int DailyLimit = 3;
  int TriggerCoinBalance = 120;
  int LapsedPayerDays = 5;
  int MinLevelsToCompletePerSession = 3;
  int BalloonOnScreenInSec = 10;
  int CooldownInSeconds = 300;
};
