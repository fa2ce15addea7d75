#include "tests/program/WonAndPaid.h"

// KeysTest.cpp buys them.
static const NoWonPlace keysWon({"events/keys"});
