#pragma once
// What the player reads about each ability, in the player's language.

#include "features/pets/LXQPet.h"

struct LocTexts {
  static std::string AbilityDescription(LXQPetAbility ability);  // {0}: its value, or {0}-{1}
  // {0}: the pet's name. Empty for those that a level does not point at.
  static std::string FtuxDescription(LXQPetAbility ability);
};
