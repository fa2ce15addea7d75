/*
 * Declares, through one static object, that events/frame is a place without winnings.
 */
#include "tests/program/WonAndPaid.h"

static const NoWonPlace eventsFrameWon({"events/frame"});
