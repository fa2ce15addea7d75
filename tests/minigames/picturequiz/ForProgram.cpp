#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

// It sells its hints as the frame does, which has a row.
static const NoWonPlace picturequizWon({"minigames/picturequiz"});
static const NoWayToStore picturequizStore({"minigames/picturequiz"});
