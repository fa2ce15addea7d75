#pragma once
// Plays pet-rescue levels without a screen, as a careful player would who knows only common words
// and thinks one move ahead. It proves the shipped levels, and chooses the driver's moves.

#include "games/rescue/levels/PWQLevelData.h"

namespace Pawlexa {

class LevelSolver {
 public:
  using Move = std::vector<TilePlace>;  // in the order of the word
  enum class Outcome { Won, PetEscaped, NoMoreWords, Endless };

  explicit LevelSolver(const WordBook& words, size_t longestWord = WordBook::kLongest)
      : words_(words), longestWord_(longestWord) {}

  Move BestMove(const PWQLevelData& level, int petsMissing) const;  // empty without a word
  // With newly drawn letters. `words` tells how many were played.
  Outcome Play(const PWQLevelData& design, bool easyLetters, int* words = nullptr) const;

 private:
  const WordBook& words_;
  size_t longestWord_;
};

}  // namespace Pawlexa
