#pragma once
// What other subjects may know of a player's tickets.

#include "server/Route.h"

bool HoldsSubscription(ServerCall& call, const std::string& player);  // any, right now
// The game of `from` is given up for that of `to`.
void PassSubscriptionsOn(ServerCall& call, const std::string& from, const std::string& to);
// It goes on after all.
void TakeSubscriptionsBack(ServerCall& call, const std::string& player);
