#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

// It sells its hints as the frame does, which has a row.
static const NoWonPlace jumbleWon({"minigames/jumble"});
static const NoWayToStore jumbleStore({"minigames/jumble"});
