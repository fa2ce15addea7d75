/*
 * Files the words of JSON lists by length in upper case, and picks out those that the letters of a
 * wheel can spell. A LetterSupply counts the letters of its wheel once, ASCII ones in an array and
 * others in a short list of pairs. Each check spends a copy of these counts, so the supply stays
 * as it was for the next word.
 */
#include "words/levels/WordsByLength.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"

#include <algorithm>
#include <unordered_set>

bool AddWordList(WordsByLength& words, int length, std::string_view json) {
  std::string error;
  const auto list = Json::Parse(json, &error);
  if (!list || !list->IsArray()) {
    Log::Error("The list of words with ", length, " letters cannot be read: ", error);
    return false;
  }
  // Looked up only after the parse has succeeded, as this adds an empty entry for a new length. A
  // second list of the same length goes behind the first.
  std::vector<std::string>& all = words[length];
  all.reserve(all.size() + list->size());
  for (const Json& word : *list) all.push_back(ToUpper(word.Text()));
  return true;
}

void DropRepeated(std::vector<std::string>& words) {
  std::unordered_set<std::string> seen;
  std::erase_if(words, [&](const std::string& word) { return !seen.insert(word).second; });
}

// "TEA" and "EAT" both give "AET". Sorting may tear the bytes of a letter such as Ñ apart, so the
// result serves for comparing, not as text.
std::string WheelOf(std::string_view word) {
  std::string letters(word);
  std::sort(letters.begin(), letters.end());  // Ñ, Ä, Ö and Ü differ in their second byte
  return letters;
}

LetterSupply::LetterSupply(std::string_view wheel) {
  for (size_t at = 0; at < wheel.size();) {
    const char32_t letter = NextCodePoint(wheel, at);
    if (letter == U'|') continue;
    if (letter < plain_.size()) {
      ++plain_[letter];
      continue;
    }
    const auto known = std::find_if(others_.begin(), others_.end(),
                                    [&](const auto& other) { return other.first == letter; });
    if (known == others_.end())
      others_.emplace_back(letter, 1);
    else
      ++known->second;
  }
}

bool LetterSupply::CanSpell(std::string_view word) const {
  auto plain = plain_;
  size_t at = 0;
  for (; at < word.size(); ++at) {
    const auto letter = static_cast<unsigned char>(word[at]);
    if (letter >= plain.size()) break;
    // With the wheel TEA, the second E of TEE finds a count of 0 and the word fails.
    if (plain[letter]-- == 0) return false;
  }
  if (at == word.size()) return true;

  // `at` now lies on the first byte beyond ASCII, and `plain` goes on with what the letters before
  // it have left.
  auto others = others_;
  while (at < word.size()) {
    const char32_t letter = NextCodePoint(word, at);
    if (letter < plain.size()) {
      if (plain[letter]-- == 0) return false;
      continue;
    }
    const auto other = std::find_if(others.begin(), others.end(),
                                    [&](const auto& one) { return one.first == letter; });
    if (other == others.end() || other->second-- == 0) return false;
  }
  return true;
}

std::vector<std::string> LetterSupply::Find(const WordsByLength& words, int from, int to) const {
  std::vector<std::string> found;
  for (auto list = words.lower_bound(from); list != words.end() && list->first <= to; ++list)
    for (const std::string& word : list->second)
      if (CanSpell(word)) found.push_back(word);
  DropRepeated(found);
  return found;
}
