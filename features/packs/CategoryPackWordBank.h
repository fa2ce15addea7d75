#pragma once
// The base words of one category pack; it has a level for each.

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct CategoryPackWordBank {
  std::vector<std::string> allWordsList;  // upper case
  int Size() const { return static_cast<int>(allWordsList.size()); }

  using ByPack = std::map<int, CategoryPackWordBank>;
  // Those of the running game: its own file, or else the one that all games share.
  static ByPack Load();
  // A table with commas: a row of pack ids, a row of captions, then the words. Its first column,
  // columns without an id and empty cells do not count.
  static ByPack Read(std::string_view table);
};
