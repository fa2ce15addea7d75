#pragma once
// What a board of Word Fill is built from: the words of a category, shapes, and a combination of
// word lengths with its ways to tile the board.

#include "minigames/fill/WordFillLevel.h"

#include <array>
#include <map>
#include <optional>
#include <string_view>

class Json;

namespace KVQ::Minigames::WordFill {

struct WFCategory {
  std::string name;
  std::map<int, std::vector<std::string>> words;  // by length

  explicit WFCategory(const Json& row);  // ["Pets", "CAT-DOG", "PONY"]
};

struct WFLShapeDef {
  std::string grid;  // all variants, one after the other; a digit is the place of that letter
  int size = 0;
  std::string id;
  int width = 0, height = 0;

  explicit WFLShapeDef(std::string_view text);  // "4a|12.43|14.23"
  WFLShape GenerateShape(const std::string& word) const;
};

struct WFLComb {
  int size = 0;
  std::array<int, 11> wordLengthCounts{};
  std::vector<std::string> buildDirectives;  // shapes, each with its turns and mirrors

  explicit WFLComb(std::string_view text);  // "3+3|3a,3arr|3b,3b"
  bool CanSupport(const WFCategory& category) const;
  // None when the category has too few different words.
  std::optional<WordFillLevel> CreateLevel(
      const WFCategory& category, const std::map<std::string, WFLShapeDef>& shapeDefs) const;
};

}  // namespace KVQ::Minigames::WordFill
