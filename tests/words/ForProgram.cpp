#include "tests/program/WonAndPaid.h"

// Buttons that only lead on, and what no game of ours sells: the golden multiplier.
static const NoWonPlace completionWon({"words/completion"});
static const NoWonPlace streakWon({"words/streak"});
