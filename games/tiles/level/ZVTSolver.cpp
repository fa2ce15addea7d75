/*
 * Finds by depth-first search the ways to spell a word over the tiles still there. LevelOf uses it
 * to give a bare grid its paths, and PlaysThrough to check at each step that the open answers can
 * still be traced. The ways point into the level's grid and hold only as long as it does.
 */
#include "games/tiles/level/ZVTSolver.h"

#include "engine/data/Random.h"

#include <algorithm>

namespace KVQ::Tilewhirl {

static void GoOn(ZVTLevel& level, std::string_view rest, TilePath& way,
                 std::vector<TilePath>& ways) {
  if (rest.empty()) return ways.push_back(way);
  for (Tile& tile : level.grid) {
    // IsNeighbor is also true of the tile itself, so tiles already on the way must be ruled out
    // here.
    if (tile.letter != rest[0] || tile.HasLeft() || std::ranges::count(way, &tile)) continue;
    if (!way.empty() && !tile.IsNeighbor(*way.back())) continue;
    way.push_back(&tile);
    GoOn(level, rest.substr(1), way, ways);
    way.pop_back();
  }
}

std::vector<TilePath> WaysToSpell(ZVTLevel& level, std::string_view word) {
  std::vector<TilePath> ways;
  TilePath way;
  GoOn(level, word, way, ways);
  return ways;
}

Json LevelOf(const Rows<char>& letters, const std::vector<std::string>& answers) {
  ZVTLevel level(letters);
  // With a count of zero they would pass for gone and the search would find nothing.
  for (Tile* const tile : level.ValidTiles()) tile->fwords = 1;  // they are all there
  std::map<std::string, std::vector<TilePath>> ways;
  for (const std::string& answer : answers) ways[answer] = WaysToSpell(level, answer);
  // Takes the makeshift counts off before AddWord makes the real ones. An answer without a way
  // gets no path and so is missing from the result.
  level.ClearLevelGen();
  for (const auto& [answer, paths] : ways)
    for (const TilePath& path : paths) level.AddWord(answer, path);
  return level.Serialize();
}

bool PlaysThrough(const Json& record, StableRandom& random) {
  ZVTLevel level(record);
  std::vector<std::string> open = level.SortedWords();
  random.Shuffle(open);
  for (; !open.empty(); open.pop_back()) {
    for (const std::string& answer : open)
      if (WaysToSpell(level, answer).empty()) return false;
    // Pick the way before the release, after which tiles that served this answer alone count as
    // gone.
    const TilePath dragged = random.Pick(WaysToSpell(level, open.back()));
    level.ReleaseTilesOf(open.back());
    if (random.Chance(0.1)) continue;
    TilePath removed;
    for (Tile* const tile : dragged) level.RemoveIfDispensable(*tile, removed);
  }
  return std::ranges::all_of(level.grid, &Tile::HasLeft);
}

}  // namespace KVQ::Tilewhirl
