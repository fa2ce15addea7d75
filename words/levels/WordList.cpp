#include "words/levels/WordList.h"

#include "engine/data/Text.h"

#include <algorithm>
#include <span>

WordList::WordList(std::string lines) : text_(std::move(lines)) {
  const std::string_view text = text_;
  for (size_t begin = 0, end; begin < text.size(); begin = end + 1) {
    end = std::min(text.find('\n', begin), text.size());
    if (end > begin) words_.push_back(text.substr(begin, end - begin));
  }
}

bool WordList::Holds(std::string_view word) const {
  return std::binary_search(words_.begin(), words_.end(), word);
}

// All `words` begin with the same `known` bytes, and `left` holds those not yet used, sorted. Bytes
// do as well as letters here: Ñ, Ä, Ö and Ü differ in their second one.
static void Collect(std::span<const std::string_view> words, size_t known, const std::string& left,
                    std::vector<std::string>& found) {
  if (!words.empty() && words[0].size() == known) found.emplace_back(words[0]);
  const auto nextByte = [known](std::string_view word) {
    return word.size() > known ? static_cast<unsigned char>(word[known]) : 0;
  };
  for (size_t i = 0; i < left.size(); ++i) {
    if (i > 0 && left[i] == left[i - 1]) continue;
    const int byte = static_cast<unsigned char>(left[i]);
    const auto longer = std::ranges::equal_range(words, byte, {}, nextByte);
    if (!longer.empty()) Collect(longer, known + 1, std::string(left).erase(i, 1), found);
  }
}

std::vector<std::string> WordList::SpelledBy(std::string_view letters, size_t shortest) const {
  std::string bytes(letters);
  std::sort(bytes.begin(), bytes.end(), std::less<unsigned char>());
  std::vector<std::string> found;
  Collect(words_, 0, bytes, found);
  std::erase_if(found, [&](const std::string& word) { return LetterCount(word) < shortest; });
  return found;
}
