#include "tests/program/WonAndPaid.h"

// Buttons that only lead on, and what no game of ours sells or fills: the golden multiplier, and
// the chest of extra words.
static const NoWonPlace completionWon({"words/completion"});
static const NoWonPlace extraWon({"words/extra"});
static const NoWonPlace streakWon({"words/streak"});
