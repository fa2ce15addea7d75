/*
 * Turns a row of level data into a riddle: the phrase in capitals, its letters shuffled without
 * spaces, and its split into lines. Two static tables set how long a riddle may be and how many
 * tiles it needs.
 */
#include "minigames/riddles/J2ELevel.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"

namespace KVQ::Minigames::TwoEmojis {

static constexpr size_t kLineLength = 10;

std::string Emoji::ToString() const {
  return Format("J2E Emoji: {0}", myName);
}

// The answer has to stay declared before lettersSet, because StrippedAnswer reads it while the
// members are still being built.
J2ELevel::J2ELevel(int index, const Json& emojiKeys, std::string_view phrase)
    : levelIndex(index), answer(ToUpper(phrase)), lettersSet(StrippedAnswer()) {
  for (const Json& key : emojiKeys) emojis.push_back({key.Text()});
  Random().Shuffle(lettersSet);
}

std::string J2ELevel::StrippedAnswer() const {
  std::string letters = answer;
  std::erase(letters, ' ');
  return letters;
}

std::vector<std::string> J2ELevel::Lines() const {
  const std::vector<std::string> words = Split(answer, " ");
  if (words.size() < 2 || answer.size() <= kLineLength) return {answer};
  const size_t twoWords = words[0].size() + words[1].size();
  // ICE CREAM TRUCK has 3 + 5 letters in its first two words, which fit, so the cut is at 9: ICE
  // CREAM above, TRUCK below. The space at the cut is dropped.
  const bool twoAbove = words.size() > 3 || (words.size() == 3 && twoWords <= kLineLength);
  const size_t cut = twoAbove ? twoWords + 1 : words[0].size();
  return {answer.substr(0, cut), answer.substr(cut + 1)};
}

std::string J2ELevel::ToString() const {
  Json letters, keys;
  for (const char letter : lettersSet) letters.Add(std::string(1, letter));
  for (const Emoji& emoji : emojis) keys.Add(emoji.Name());
  return Format("Level index: {0}, Answer: {1}, Letterblocks: {2}, Emojis: {3}", levelIndex, answer,
                letters, keys);
}

int J2ELevel::GetNumberOfLettersForIndex(int level) {
  constexpr std::pair<int, int> kSteps[] = {{25, 8},   {75, 10},  {125, 12},
                                            {200, 14}, {300, 16}, {400, 18}};
  // Each bound is inclusive: level 25 still gets 8 letters, level 26 gets 10.
  for (const auto& [lastLevel, letters] : kSteps)
    if (level <= lastLevel) return letters;
  return 21;
}

int J2ELevel::GetNumberOfTilesForLetters(int letters) {
  for (const int tiles : {8, 10, 12, 14, 16, 18})
    if (letters <= tiles) return tiles;
  return 21;
}

}  // namespace KVQ::Minigames::TwoEmojis
