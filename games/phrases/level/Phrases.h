#pragma once
// The small terms that all of the phrase game shares. A phrase is worked on letter by letter, so
// its texts are strings of code points.

#include "app/Games.h"
#include "features/cardpick/ChestType.h"

#include <string>
#include <string_view>

inline constexpr Games kPhrases{GameId::Saywheel};

using SWQChestType = ChestType;

// One line of a list; phrase and clue in upper case.
struct SWQLevelObject {
  std::string id;
  int levelIndex = 0;
  std::string phrase, clue;
};

// What a daily phrase starts with, and what it pays.
struct SWQQOTDPhrase {
  enum RewardType { COIN, GEM };
  RewardType rewardType;
  int rewardAmount;
  int tokensAmount;
};

namespace Phrases {

std::u32string Letters(std::string_view text);
std::string Text(std::u32string_view letters);
std::string Text(char32_t letter);
bool IsLetter(char32_t c);

}  // namespace Phrases
