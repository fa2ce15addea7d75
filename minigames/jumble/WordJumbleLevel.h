#pragma once
// Some words of one category, and the files from which they are drawn.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"

namespace KVQ::Minigames::WordJumble {

struct WordJumbleLevel {
  std::string category;
  std::vector<std::string> levelWords;

  WordJumbleLevel() = default;
  // `words` is like {"3": "CAT-DOG"}, `level` like {"WordLength": "3-4"}. For a length that the
  // category lacks, the nearest one stands in.
  WordJumbleLevel(std::string name, const Json& words, const Json& level);
};

class WordJumbleDataParser : public KestrelSingleton<WordJumbleDataParser> {
 public:
  std::string wordData;  // the name of a resource
  Json availableData;
  std::vector<std::string> usedKeys;  // oldest first
  std::vector<std::string> availableKeys;
  int maxWithoutRepeat = 50;
  std::string perLevelDataFile;  // the name of a resource
  Json levelData;

  WordJumbleLevel getLevel(int currentLevel);  // beyond the table, its last entry counts

 protected:
  void InitKestrelSingleton() override;
};

}  // namespace KVQ::Minigames::WordJumble
