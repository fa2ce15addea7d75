// Chooses the base words of the first levels, which are the same for every player: from three
// letters up to seven, each with enough familiar words to find in it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class Lexicon;

// `chosen` names those that were chosen by hand, which come rather early in their length. Throws
// std::runtime_error for one that makes no level. Those of `elsewhere`, the levels of another game,
// are taken only where no other does.
std::vector<std::string> DefinedLevels(const Lexicon& english, std::string_view chosen,
                                       const std::vector<std::string>& elsewhere = {});

// The words of the tiers up to `lastTier` that the letters of `base` spell, itself among them.
std::vector<std::string> AnswersOf(std::string_view base, const Lexicon& english,
                                   size_t lastTier = 0);
