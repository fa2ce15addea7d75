#pragma once
// The categories and the table of levels of the card game.

#include <map>
#include <string>
#include <vector>

namespace KVQ::Minigames::WordMemory {

struct WordMemoryLevel {
  static constexpr int kFewestPairs = 3, kMostPairs = 10;
  int level = 0, lives = 3, pairs = kFewestPairs;
};

class WordMemoryParser {
 public:
  WordMemoryParser();

  std::map<std::string, std::vector<std::string>> wordDataSource;
  std::vector<WordMemoryLevel> levelDataSource;

  WordMemoryLevel GetWordMemoryLevelData(int level) const;  // beyond the table, its last
};

}  // namespace KVQ::Minigames::WordMemory
