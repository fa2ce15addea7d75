#pragma once
// What the groups of addresses that deal with players share.

#include "engine/data/Json.h"

// A player's record as games expect it. Games send every value as text, but want whole numbers, the
// treasure chest and the alphabet's progress in forms of their own.
Json ForGame(const Json& record);
