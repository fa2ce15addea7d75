#pragma once
// The few things that all rooms of the pet-rescue game share.

#include "app/Games.h"

namespace Pawlexa {

inline constexpr Games kPawlexa{GameId::Pawlexa};

// "Pet" or "Pets", in the player's language.
std::string PetsWord(int count);

}  // namespace Pawlexa
