#pragma once
// Finds words that nobody may have in a name. They are listed in "data/objectionables", one a line,
// and are found inside other words too.

#include <string>
#include <string_view>
#include <vector>

class Objectionable {
 public:
  static void initialize();

  // Both want the text in lower case.
  static bool Valid(std::string_view words) { return FoundObjectionable(words).empty(); }
  static std::string FoundObjectionable(std::string_view words);  // the first of the list

  // In any case, and also those that the removal of others brings together.
  static std::string Without(std::string_view text);

 private:
  static inline bool initialized = false;
  static inline std::vector<std::string> objectionables;
};
