/*
 * Asks the registered provider for the game's pet cards.
 */
#include "events/frame/kit/PetCardRewards.h"

const PetCardRewards* PetCardRewards::OfThisGame() {
  return Provider()();
}
