#pragma once
// The words of the pet-rescue game, and the three questions asked of them. It needs no running app,
// so the level tool uses it too; the game reaches it through PWQWordList.

#include <array>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Json;

namespace Pawlexa {

using LetterCounts = std::array<int, 26>;  // by place in the alphabet

// Of either case; whatever is no letter is left out.
LetterCounts CountLetters(std::string_view letters);
bool IsBoardLetter(char character);  // 'a' to 'z'

class WordBook {
 public:
  enum Tier { kCommon, kUncommon, kRare };
  static constexpr int kShortest = 3, kLongest = 9;

  static std::string FileName(Tier tier, int length);  // "common_3", a JSON array
  void Append(Tier tier, const Json& words);           // those of the tier's next length
  size_t size() const;

  bool HasLength(size_t length) const;
  bool IsWord(std::string_view upperCase) const;  // in any tier

  bool HasWord(const LetterCounts& pool, const LetterCounts& required) const;  // of any tier

  // These know only the common words, shortest first and then in the order of their file.
  std::optional<std::string> TryFormWord(const LetterCounts& charCount,
                                         const LetterCounts* requiredChar = nullptr) const;
  std::vector<std::string_view> AllFrom(const LetterCounts& pool) const;

  // The word with most of the selected letters; of those the shortest that helps, and of equally
  // long ones the one that helps most. A rarer one only where no common word will do.
  using Help = std::function<int(std::string_view upperCase)>;  // below 0 it is no hint
  std::optional<std::string> TryWordHint(const LetterCounts& selected, const LetterCounts& pool,
                                         const Help& helpOf = {}) const;

 private:
  void EachFitting(const LetterCounts& pool, auto goOn, Tier tier = kCommon) const;

  // The words of one length, back to back.
  struct List {
    std::string letters;
    std::vector<uint32_t> alphabets;  // a bit for each letter that a word has
  };
  std::array<std::vector<List>, 3> tiers_;
};

// The lists that come with the game, read when they are first asked for.
const WordBook& ShippedWords();

}  // namespace Pawlexa
