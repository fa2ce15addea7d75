#pragma once
// The two tickets, weekly subscriptions of the app store.

#include "engine/data/Names.h"

enum class SubScriptionType { GOLDEN_TICKET, SILVER_TICKET };
ENUM_NAMES(SubScriptionType, GOLDEN_TICKET, SILVER_TICKET)
