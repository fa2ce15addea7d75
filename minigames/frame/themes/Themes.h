#pragma once
// The one table of words by theme, "minigames/frame/themes", from which all theme games draw.

#include "engine/data/Random.h"

#include <string>
#include <string_view>
#include <vector>

namespace KVQ::Minigames {

struct Theme {
  std::string name;
  std::vector<std::string> marks;  // two themes that share one overlap
  std::vector<std::string> words;  // upper case, 3 to 8 letters
  std::vector<std::string> plain;  // those of them that mean nothing else

  bool Overlaps(const Theme& other) const;
  bool Has(std::string_view word) const;
};

std::vector<Theme> ReadThemes(std::string_view table);

// The odd word first, then `alike` words of the theme. The odd one stands in no theme that overlaps
// with theirs, so that nobody can argue.
std::vector<std::string> OddOneOut(const std::vector<Theme>& themes, const Theme& theme, int alike,
                                   StableRandom& random);

// The first theme that has all words of such a set but the odd one; none when there is none.
const Theme* ThemeOf(const std::vector<Theme>& themes, const std::vector<std::string>& set);

}  // namespace KVQ::Minigames
