/*
 * Tells the store visit tests that quizmeta leads to no store.
 */
#include "tests/program/StoreVisits.h"

static const NoWayToStore quizmetaStore({"features/quizmeta"});
