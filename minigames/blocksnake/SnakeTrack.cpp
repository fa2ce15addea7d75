/*
 * Builds the track from the bottom up: a blank run-up, the sections, then the finish line. A
 * section is made in a track of its own, so its row indexes start at 0, and is then copied to the
 * end of the level. Inside it the order is hedges, fruit, words, because each step relies on what
 * the one before has left blank.
 */
#include "minigames/blocksnake/SnakeTrack.h"

#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"

#include <algorithm>

namespace KVQ::Minigames::SnackBlock {

using enum SnakeGridSpaceType;

static Row RowOf(SnakeGridSpaceType type) {
  return {type, type, type, type};
}

// One column is enough to tell, since a word row holds a word space in all four.
bool IsWordRow(const Row& row) {
  const SnakeGridSpaceType last = row.back();
  return last == wordBlockadeValid || last == wordBlockadeInvalid ||
         last == wordBlockadeValidFTUX || last == wordBlockadeInvalidFTUX;
}

Track MakeTrack(int sections, bool ftux) {
  constexpr int kRunUp = 3;
  Track level;
  for (int row = 0; row < kRunUp; ++row) AppendBlankRow(level);
  for (int section = 0; section < std::max(sections, 1); ++section)
    AppendWordRowSection(level, ftux && section == 0);
  AppendFinshLineRow(level);
  return level;
}

void AppendBlankRow(Track& level) {
  level.push_back(RowOf(blank));
}

void AppendFinshLineRow(Track& level) {
  level.push_back(RowOf(finishLine));
}

void AppendFtuxMessageRow(Track& level) {
  level.push_back({blank, blankFtuxMessage, blank, blank});
}

// The first and the last row stay blank: there is always room to change lanes at a row of words.
void AppendWordRowSection(Track& level, bool ftux) {
  const int rows = Random().FromTo(7, 14);
  Track section(rows, RowOf(blank));
  RandomSet candidates;
  candidates.addIntRange(1, rows - 1);
  const std::vector<int> blocked = candidates.stream(rows < 10 ? 1 : 3);
  const int foods = Random().Below(3);

  std::vector<int> free;
  // Rows go upwards because AppendBlockerRow reads the finished row beneath. With 8 rows the loop
  // covers 1 to 6; if row 4 is drawn for hedges, 1, 2, 3, 5 and 6 are left for fruit. Fruit has to
  // wait until after the loop, as a row holding it would no longer count as blank to the hedges
  // above.
  for (int row = 1; row <= rows - 2; ++row) {
    if (std::ranges::count(blocked, row))
      AppendBlockerRow(section, row);
    else
      free.push_back(row);
  }
  AppendFoodRow(section, free, foods);
  AppendWordRow(section, ftux);
  if (ftux) AppendFtuxMessageRow(section);
  level.insert(level.end(), section.begin(), section.end());
}

// Above obstacles they only grow on, so a gap stays a gap.
int AppendBlockerRow(Track& level, int index) {
  // The index must be at least 1.
  const Row& below = level[index - 1];
  const bool grows = below != RowOf(blank);
  Row& row = level[index];
  for (int column = 0; column < kColumns; ++column) {
    // On blank ground a column is blocked in 4 of 6 cases. Above hedges it is 4 of 5, and just for
    // columns blocked beneath.
    const bool stands =
        grows ? below[column] != blank && Random().Below(5) >= 1 : Random().Below(6) >= 2;
    row[column] = stands ? obstacle : blank;
  }
  const int drawn = int(std::ranges::count(row, obstacle));
  // Four can come up only on blank ground, as hedges that grow on inherit a gap. One is then
  // opened, but the result still says 4.
  if (drawn == kColumns) Random().Pick(row) = blank;
  return drawn;
}

void AppendFoodRow(Track& level, std::vector<int> validRows, int foods) {
  for (; foods > 0; --foods) {
    if (validRows.empty()) return Log::Error("not enough valid rows to get a food row");
    // Moving the drawn row to the back lets pop_back remove it, so no row gets two fruits.
    std::swap(Random().Pick(validRows), validRows.back());
    Random().Pick(level[validRows.back()]) = foodSpace;
    validRows.pop_back();
  }
}

void AppendWordRow(Track& level, bool ftux) {
  Row& row = level.emplace_back(RowOf(ftux ? wordBlockadeInvalidFTUX : wordBlockadeInvalid));
  Random().Pick(row) = ftux ? wordBlockadeValidFTUX : wordBlockadeValid;
}

}  // namespace KVQ::Minigames::SnackBlock
