#pragma once
// One riddle: two pictures, and the phrase that they stand for.

#include "engine/data/Json.h"

#include <string>
#include <vector>

namespace KVQ::Minigames::TwoEmojis {

struct Emoji {
  std::string myName;

  const std::string& Name() const { return myName; }
  std::string ToString() const;
};

class J2ELevel {
 public:
  J2ELevel() = default;
  J2ELevel(int index, const Json& emojiKeys, std::string_view phrase);

  int levelIndex = 0;

  const std::vector<Emoji>& Emojis() const { return emojis; }
  const std::string& LettersSet() const { return lettersSet; }  // shuffled
  const std::string& Answer() const { return answer; }
  std::string StrippedAnswer() const;
  int LetterCount() const { return int(lettersSet.size()); }
  std::vector<std::string> Lines() const;  // of the answer as it is shown: one or two
  std::string ToString() const;

  static int GetNumberOfLettersForIndex(int level);  // the most that a riddle should have there
  static int GetNumberOfTilesForLetters(int letters);

 private:
  std::vector<Emoji> emojis;
  std::string answer, lettersSet;  // A to Z
};

}  // namespace KVQ::Minigames::TwoEmojis
