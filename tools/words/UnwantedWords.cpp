/*
 * Sorts one language's share of a list into two sets of tiles, whole words and beginnings, with
 * the letters turned back first, so that Holds can compare plain tiles.
 */
#include "tools/words/UnwantedWords.h"

#include "tools/words/Letters.h"

#include <algorithm>
#include <iterator>

static std::string Turned(std::string_view word) {
  std::string turned(word);
  for (char& c : turned) {
    // Thirteen is half of 26, so the same turn codes and decodes: "n" is 13, and (13 + 13) % 26
    // gives "a". Other bytes, such as those of accented letters, stay.
    if (c >= 'a' && c <= 'z') c = static_cast<char>('a' + (c - 'a' + 13) % 26);
  }
  return turned;
}

UnwantedWords::UnwantedWords(std::string_view text, std::string_view language) {
  // Words above the first heading are skipped.
  bool ours = false;
  for (std::string_view word : WordsIn(text)) {
    if (word.ends_with(':')) {
      ours = word == "all:" || word.substr(0, word.size() - 1) == language;
    } else if (ours) {
      const bool beginning = word.ends_with('*');
      if (beginning) word.remove_suffix(1);
      (beginning ? beginnings_ : whole_).insert(TilesOf(Turned(word), language));
    }
  }
}

bool UnwantedWords::Holds(std::string_view tiles) const {
  for (size_t length = 1; length <= tiles.size(); ++length) {
    if (beginnings_.contains(tiles.substr(0, length))) return true;
  }
  return whole_.contains(tiles);
}

std::vector<std::string> UnwantedWords::Entries() const {
  std::vector<std::string> entries;
  // The union needs both sets in the same order, and lists a word that is in both once.
  std::set_union(whole_.begin(), whole_.end(), beginnings_.begin(), beginnings_.end(),
                 std::back_inserter(entries));
  return entries;
}
