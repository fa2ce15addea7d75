#pragma once
// What the pets do to the screen of a level.

#include "features/pets/LXQPet.h"

#include <vector>

struct LXQPetsUIController {
  static void ShowFTUX(const std::vector<LXQPet*>& pets);
  static void UpdateHintButtonUI();
};
