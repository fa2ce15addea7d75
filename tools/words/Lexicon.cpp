#include "tools/words/Lexicon.h"

#include "tools/words/Letters.h"

#include <algorithm>

namespace {

template <class Use>
void ForEachLine(std::string_view text, Use use) {
  while (!text.empty()) {
    size_t end = std::min(text.find('\n'), text.size());
    if (end > 0) use(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
}

std::string Turned(std::string_view word) {
  std::string turned(word);
  for (char& c : turned) {
    if (c >= 'a' && c <= 'z') c = static_cast<char>('a' + (c - 'a' + 13) % 26);
  }
  return turned;
}

// What has none is an abbreviation or a noise.
bool HasVowel(std::string_view tiles) {
  return tiles.find_first_of("AEIOUY") != tiles.npos || tiles.find("Ä") != tiles.npos ||
         tiles.find("Ö") != tiles.npos || tiles.find("Ü") != tiles.npos;
}

bool IsCapital(char c) {
  return c >= 'A' && c <= 'Z';
}

}  // namespace

std::vector<std::string_view> WordsIn(std::string_view text) {
  std::vector<std::string_view> words;
  size_t i = 0;
  while ((i = text.find_first_not_of(" \n", i)) != text.npos) {
    size_t end = std::min(text.find_first_of(text[i] == '#' ? "\n" : " \n", i), text.size());
    if (text[i] != '#') words.push_back(text.substr(i, end - i));
    i = end;
  }
  return words;
}

void Lexicon::Refuse(std::string_view text) {
  bool ours = false;
  for (std::string_view word : WordsIn(text)) {
    if (word.ends_with(':')) {
      ours = word.substr(0, word.size() - 1) == language_;
      continue;
    }
    if (!ours) continue;
    std::string plain = Turned(word);
    bool beginning = plain.ends_with('*');
    if (beginning) plain.pop_back();
    (beginning ? unwantedBeginnings_ : unwanted_).insert(TilesOf(plain, language_));
  }
}

void Lexicon::RefuseNames(std::string_view text) {
  ForEachLine(text, [&](std::string_view name) { names_.insert(TilesOf(name, language_)); });
}

void Lexicon::ReadFamiliar(std::string_view text) {
  size_t tier = 0;
  for (std::string_view word : WordsIn(text)) {
    if (word == "common:") {
      tier = 0;
    } else if (word == "uncommon:") {
      tier = 1;
    } else if (word == "rare:") {
      tier = 2;
    } else if (word == "strange:") {
      tier = kTiers - 1;
    } else {
      Add(word, tier);
    }
  }
}

void Lexicon::ReadDictionary(std::string_view text, size_t tier) {
  ForEachLine(text, [&](std::string_view word) {
    // Dictionaries take abbreviations and letters for short words.
    if (LetterCount(word) < 3 || IsCapital(word[1])) return;
    bool capital = IsCapital(word[0]);
    if (capital && (language_ != "de" || names_.contains(TilesOf(word, language_)))) return;
    Add(word, tier);
  });
}

void Lexicon::Add(std::string_view word, size_t tier) {
  std::string tiles = TilesOf(word, language_);
  size_t letters = LetterCount(tiles);
  if (letters < 2 || letters > kLongest || !HasVowel(tiles) || IsUnwanted(tiles)) return;
  if (seen_.insert(tiles).second) words_[tier][letters].insert(tiles);
}

bool Lexicon::IsUnwanted(std::string_view tiles) const {
  if (unwanted_.contains(tiles)) return true;
  for (size_t length = 1; length <= tiles.size(); ++length) {
    if (unwantedBeginnings_.contains(tiles.substr(0, length))) return true;
  }
  return false;
}

const std::set<std::string>& Lexicon::words(size_t tier, size_t letters) const {
  return words_.at(tier).at(letters);
}

void Lexicon::Move(const std::string& tiles, size_t tier) {
  const size_t letters = LetterCount(tiles);
  for (auto& words : words_) words[letters].erase(tiles);
  words_[tier][letters].insert(tiles);
}
