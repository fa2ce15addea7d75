/*
 * Holds the shared reward hooks, created on first use and never destroyed, and works out the
 * apples a ticket adds.
 */
#include "words/rewards/RewardHooks.h"

#include <cmath>

RewardHooks& RewardHooks::Get() {
  static auto& hooks = *new RewardHooks;
  return hooks;
}

int RewardHooks::TicketBonus(int apples) {
  const float points = Get().ticketPoints();
  // Without this, no ticket would yield minus the apples.
  if (points == 0) return 0;
  // With 1.5 points, 5 apples make 7.5, rounded to 8: a bonus of 3.
  return static_cast<int>(std::nearbyint(points * static_cast<float>(apples))) - apples;
}
