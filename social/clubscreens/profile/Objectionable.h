#pragma once
// Finds words that nobody may have in a name. They are listed in "data/objectionables", one a line,
// and are found inside other words too.

#include "engine/scene/World.h"

#include <string>
#include <string_view>
#include <vector>

class Objectionable {
 public:
  static void initialize();

  // The first of the list, in a text in lower case.
  static std::string FoundObjectionable(std::string_view words);
  // Nothing calls this yet.
  static bool Valid(std::string_view words) { return FoundObjectionable(words).empty(); }

  // In any case, and also those that the removal of others brings together.
  static std::string Without(std::string_view text);

 private:
  static inline bool& initialized = PerWorld(false);
  static inline std::vector<std::string> objectionables;
};
