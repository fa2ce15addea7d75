#pragma once
// What anybody can read in rows and columns of letters, looked up without the game's own code.

#include "engine/data/Text.h"
#include "engine/scene/Resources.h"

#include <algorithm>

// A slur, or a crude word of four letters or more, to the right or downwards; empty without one.
// What is part of an answer is meant to stand there.
inline std::string UglyWordIn(std::vector<std::string> rows,
                              const std::vector<std::string>& answers = {}) {
  size_t width = 0;
  for (const std::string& row : rows) width = std::max(width, row.size());
  std::vector<std::string> lines = rows;
  for (size_t column = 0; column < width; ++column) {
    std::string& line = lines.emplace_back();
    for (const std::string& row : rows) line += column < row.size() ? row[column] : ' ';
  }
  for (const auto& [list, shortest] : {std::pair{"slurs", 1u}, {"crude", 4u}}) {
    const std::string file = Resources::Text(Concat("words/lists/en/", list)).value_or("");
    for (const std::string& word : Split(file, "\n", EmptyParts::Drop)) {
      const auto has = [&](const std::string& line) { return Contains(line, word); };
      if (word.size() >= shortest && std::ranges::any_of(lines, has) &&
          std::ranges::none_of(answers, has))
        return word;
    }
  }
  return {};
}
