/*
 * Replays a level's solution word by word and tells whether it empties the board. Ids are first
 * sorted into one list per column; each word is then checked for its letters and its place and
 * taken out, which closes the gaps for the next one. The result therefore depends on the order of
 * gridSolutionData.
 */
#pragma once
// Plays a level's solution on bare columns of ids, knowing nothing of generator or grid. `seen`
// gets the rows of each block on the way.

#include "minigames/balloons/WordBalloonLevelData.h"

#include <algorithm>
#include <functional>

inline bool IsSolvable(
    const KVQ::Minigames::WordBalloon::WordBalloonLevelData& level,
    const std::function<void(const std::vector<std::string>&)>& seen = [](const auto&) {}) {
  std::vector<std::vector<int>> columns(level.columnLimit);
  for (int id = 0; id < std::ssize(level.gridData); ++id) {
    if (level.gridData[id].empty()) continue;
    std::vector<int>& column = columns[id % level.columnLimit];
    if (std::ssize(column) != id / level.columnLimit) return false;  // hangs from nothing
    column.push_back(id);
  }
  for (const auto& [word, ids] : level.gridSolutionData) {
    std::vector<std::string> rows;
    for (size_t x = 0; x < columns.size(); ++x)
      for (size_t y = 0; y < columns[x].size(); ++y) {
        if (rows.size() <= y) rows.emplace_back(columns.size(), ' ');
        rows[y][x] = level.gridData[columns[x][y]][0];
      }
    seen(rows);
    std::string read;
    std::vector<int> across, down;
    for (const int id : ids) read += level.gridData[id];
    // Both readings start at the word's first id and go by present places, not by numbering. With
    // three columns, 0 and 6 are a valid pair downwards once 3 is gone. A run that leaves the
    // board comes out short and so matches nothing.
    for (size_t x = 0; x < columns.size(); ++x)
      for (size_t y = 0; y < columns[x].size(); ++y)
        for (size_t i = 0; columns[x][y] == ids.front() && i < ids.size(); ++i) {
          if (y + i < columns[x].size()) down.push_back(columns[x][y + i]);
          if (x + i < columns.size() && y < columns[x + i].size())
            across.push_back(columns[x + i][y]);
        }
    if (read != word || (across != ids && down != ids)) return false;
    for (std::vector<int>& column : columns)
      for (const int id : ids) std::erase(column, id);
    std::erase(columns, std::vector<int>());
  }
  return columns.empty() && !level.requiredWords.empty();
}
