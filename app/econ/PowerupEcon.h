#pragma once
// What one power-up costs and when it shows itself.

struct PowerupEcon {
  int unlockLevel;
  int ftuxLevel;              // it is introduced here
  int freeLevelLimit;         // free below this level
  int reminderTimeRemaining;  // seconds left to play when its button starts to glow
  int cost;
};
