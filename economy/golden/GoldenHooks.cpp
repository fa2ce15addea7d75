/*
 * Works out how much a golden ticket adds to an amount.
 */
#include "economy/golden/GoldenHooks.h"

#include <cmath>

int GoldenHooks::TicketBonus(int amount) {
  const float points = Get().ticketPoints();
  if (points == 0) return 0;
  // With a factor of 1.5, 5 becomes 7.5, rounds to 8 and leaves a bonus of 3.
  return static_cast<int>(std::nearbyint(points * static_cast<float>(amount))) - amount;
}
