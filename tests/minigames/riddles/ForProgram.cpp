#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

// It sells its hints as the frame does, which has a row.
static const NoWonPlace riddlesWon({"minigames/riddles"});
static const NoWayToStore riddlesStore({"minigames/riddles"});
