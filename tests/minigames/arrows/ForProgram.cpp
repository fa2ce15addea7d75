#include "tests/program/WonAndPaid.h"

// A button to continue that only leads on.
static const NoWonPlace arrowsWon({"minigames/arrows"});
