/*
 * Turns a text table into themes, draws sets of one odd word and several that belong together, and
 * finds the theme of such a set again. OddOneOut and ThemeOf share one rule: the odd word stands
 * at index 0.
 */
#include "minigames/frame/themes/Themes.h"

#include "engine/data/Text.h"

#include <algorithm>
#include <set>

namespace KVQ::Minigames {

bool Theme::Overlaps(const Theme& other) const {
  return name == other.name || std::ranges::find_first_of(marks, other.marks) != marks.end();
}

bool Theme::Has(std::string_view word) const {
  return std::ranges::find(words, word) != words.end();
}

std::vector<Theme> ReadThemes(std::string_view table) {
  std::vector<Theme> themes;
  for (const std::string& line : Split(table, "\n")) {
    const std::vector<std::string> columns = Split(line, "|");
    if (line.starts_with('#') || columns.size() != 3) continue;
    Theme& theme = themes.emplace_back(Trim(columns[0]), Split(columns[1], " ", EmptyParts::Drop));
    for (const std::string& word : Split(columns[2], " ", EmptyParts::Drop)) {
      // "BAT*" enters words as BAT and stays out of plain; a word without a star enters both.
      theme.words.push_back(word.substr(0, word.find('*')));
      if (!word.ends_with('*')) theme.plain.push_back(word);
    }
  }
  return themes;
}

std::vector<std::string> OddOneOut(const std::vector<Theme>& themes, const Theme& theme, int alike,
                                   StableRandom& random) {
  // The theme overlaps itself by name, so its own words are barred as well. The views point into
  // `themes`, which must not change meanwhile.
  std::set<std::string_view> near;
  for (const Theme& other : themes)
    if (other.Overlaps(theme)) near.insert(other.words.begin(), other.words.end());
  std::vector<std::string_view> strangers;
  for (const Theme& other : themes)
    for (const std::string& word : other.plain)
      if (!near.contains(word)) strangers.push_back(word);

  // Words of one meaning show the theme best.
  std::vector<std::string> set = std::ssize(theme.plain) >= 2 * alike ? theme.plain : theme.words;
  random.Shuffle(set);
  // The theme needs at least `alike` words, or resize would fill up with empty ones.
  set.resize(alike);
  set.emplace(set.begin(), random.Pick(strangers));
  return set;
}

const Theme* ThemeOf(const std::vector<Theme>& themes, const std::vector<std::string>& set) {
  for (const Theme& theme : themes) {
    const auto belongs = [&](const std::string& word) { return theme.Has(word); };
    // A theme that also holds the first word is passed over, as that word would not be odd in it.
    if (!belongs(set[0]) && std::all_of(set.begin() + 1, set.end(), belongs)) return &theme;
  }
  return nullptr;
}

}  // namespace KVQ::Minigames
