#include "common/Prices.h"

#include "app/Steps.h"
#include "app/econ/GameEcon.h"

Event<> Prices::changed;

// After those who take a price of their own from the knobs.
static const Step newKnobs(kAllGames, GameEcon::KnobsRead(), 100, [] { Prices::changed(); });
