/*
 * Loads the word list at the first search and cuts listed words out of a text. Without repeats the
 * search on what is left until FoundObjectionable comes back empty.
 */
#include "social/clubscreens/profile/Objectionable.h"

#include "engine/data/Text.h"
#include "engine/scene/Resources.h"

#include <algorithm>

void Objectionable::initialize() {
  objectionables.clear();
  for (std::string word : Split(Resources::Text("data/objectionables").value_or(""), "\n")) {
    // Leaves plain letters and digits, so "Foo-Bar 1" is kept as "foobar1". A line left empty is
    // skipped, as an empty result means that nothing was found.
    std::erase_if(word, [](unsigned char c) { return c > 127 || !std::isalnum(c); });
    if (!word.empty()) objectionables.push_back(ToLower(word));
  }
  initialized = true;
}

std::string Objectionable::FoundObjectionable(std::string_view words) {
  if (!initialized) initialize();
  for (const std::string& word : objectionables)
    if (Contains(words, word)) return word;
  return {};
}

// By letters, as a letter's lower case may have another number of bytes.
std::string Objectionable::Without(std::string_view text) {
  std::vector<std::string> letters = Letters(text);
  // With "bad" listed, "bbadad" first becomes "bad" and then nothing. An empty word gives an empty
  // match, which ends the loop.
  while (true) {
    const std::string word = FoundObjectionable(ToLower(Join(letters, "")));
    const auto found = std::ranges::search(
        letters, word, [](const std::string& letter, char c) { return ToLower(letter)[0] == c; });
    if (found.empty()) return Join(letters, "");
    letters.erase(found.begin(), found.end());
  }
}
