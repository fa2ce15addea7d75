#pragma once
// Letters of the pet-rescue board lie side by side by chance: when they are dealt, when they fall,
// and when new ones come. Whoever lays them asks here before they are seen.

#include "games/rescue/levels/PWQLevelData.h"

namespace Pawlexa {

// Whether a row or a column reads as something ugly.
bool Offends(const PWQLevelData& level);

// If so, two letters change places. They are free ones, so that all words can still be spelled.
// `kept` and those that the designer chose stay.
void MakeDecent(PWQLevelData& level, const std::vector<TilePlace>& kept = {});

}  // namespace Pawlexa
