#pragma once
// The level files and word lists of the game. Every level has a scene of its own, so what was read
// is kept here for the next.

#include "engine/data/Json.h"

#include <string>
#include <string_view>
#include <vector>

namespace KVQ::Tilewhirl {

// All levels as they stand in their files; the first is for player level 1.
const std::vector<Json>& LevelRecords();

// The words of several resources, each a JSON array, in upper case. Reading them all would hold a
// frame, so each is read when it is first needed, or by Prepare.
class WordSet {
 public:
  std::vector<std::string> sources;

  bool Contains(std::string_view word) const;
  bool Prepare() const;  // reads one more; false when none was left
};

}  // namespace KVQ::Tilewhirl
