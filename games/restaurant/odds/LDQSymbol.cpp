/*
 * Keeps which symbol list is in use, the default one or the one with the event symbol, and picks
 * random symbols from it. Switching only changes a view onto fixed lists.
 */
#include "games/restaurant/odds/LDQSymbol.h"

#include "engine/data/Random.h"
#include "engine/scene/World.h"

namespace Larderlux {

static std::span<const std::string_view>& currentOrdered = PerWorld(LDQSymbol::ordered_Default);

std::span<const std::string_view> LDQSymbol::ordered() {
  return currentOrdered;
}

std::string LDQSymbol::GetRandomSymbol() {
  return std::string(Random().Pick(currentOrdered));
}

void LDQSymbol::IncludeEventSymbols(bool includeSymbols) {
  currentOrdered = ordered_Default;
  if (includeSymbols) currentOrdered = ordered_WithEventSymbol;
}

}  // namespace Larderlux
