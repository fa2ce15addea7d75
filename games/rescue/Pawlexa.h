#pragma once
// The few things that all rooms of the pet-rescue game share.

#include "app/Games.h"

class Component;

namespace Pawlexa {

inline constexpr Games kPawlexa{GameId::Pawlexa};

// Closes the window that `popup` stands on. False when it is on its way out already, as at the
// second of two quick taps.
bool CloseOnce(const Component* popup);

// "Pet" or "Pets", in the player's language.
std::string PetsWord(int count);

}  // namespace Pawlexa
