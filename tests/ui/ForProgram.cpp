/*
 * Two static objects, made at start-up, name ui/menus and ui/saves.
 */
#include "tests/program/WonAndPaid.h"

static const NoWonPlace menusWon({"ui/menus"});
static const NoWonPlace savesWon({"ui/saves"});
