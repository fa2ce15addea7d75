#pragma once
// Finds the ways to spell a word over the tiles that are still there, without a look at the level's
// own paths. With it the level tool proves that no order of answers leads into a dead end, and the
// driver plays.

#include "games/tiles/level/ZVTLevel.h"

class StableRandom;

namespace KVQ::Tilewhirl {

std::vector<TilePath> WaysToSpell(ZVTLevel& level, std::string_view word);

// The level with these tiles and answers, which tell all ways to spell them.
Json LevelOf(const Rows<char>& letters, const std::vector<std::string>& answers);

// Plays the level once: its answers in a random order, each by a random way or as if by hints.
// False when an answer cannot be traced at some point, or a tile is left at the end.
bool PlaysThrough(const Json& record, StableRandom& random);

}  // namespace KVQ::Tilewhirl
