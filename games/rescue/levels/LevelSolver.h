#pragma once
// Plays pet-rescue levels without a screen, as a careful player would who knows only common words
// and thinks one move ahead. It proves the shipped levels, chooses the driver's moves, and tells
// the hint with which tiles to spell a word.

#include "games/rescue/levels/PWQLevelData.h"

namespace Pawlexa {

class LevelSolver {
 public:
  using Move = std::vector<TilePlace>;  // in the order of the word
  enum class Outcome { Won, PetEscaped, NoMoreWords, Endless };

  explicit LevelSolver(const WordBook& words, size_t longestWord = WordBook::kLongest)
      : words_(words), longestWord_(longestWord) {}

  Move BestMove(const PWQLevelData& level, int petsMissing) const;  // empty without a word

  // How a hint spells a word: with the tiles that weigh most on the pets, `selected` ones first.
  struct Spelling {
    Move tiles;       // none when the word would lose the level
    int relief = -1;  // what the pets are rid of; 0 when it only does no harm
  };
  Spelling Spell(const PWQLevelData& level, std::string_view upperCase,
                 const Move& selected = {}) const;
  // For tests: what the hint shows while nothing is selected.
  Move HintedMove(const PWQLevelData& level, int petsMissing) const;

  // With newly drawn letters. `words` tells how many were played.
  using Choice = Move (LevelSolver::*)(const PWQLevelData& level, int petsMissing) const;
  Outcome Play(const PWQLevelData& design, bool easyLetters, int* words = nullptr,
               Choice choose = &LevelSolver::BestMove) const;

 private:
  const WordBook& words_;
  size_t longestWord_;
};

}  // namespace Pawlexa
