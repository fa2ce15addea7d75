#pragma once
// What other subjects may know of a player's tickets.

#include "server/Route.h"

bool HoldsSubscription(ServerCall& call, const std::string& player);  // any, right now
