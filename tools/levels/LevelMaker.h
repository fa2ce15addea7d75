#pragma once
// Chooses the predefined levels of one language: two lessons first, then longer wheels with more to
// find as the player grows. Answers are words that everybody knows; what else the letters spell
// counts as extra words. All levels can be played as a list or as a crossword.

#include "words/levels/WordsByLength.h"

#include <string>
#include <string_view>
#include <vector>

struct MadeLevel {
  std::string wheel;                 // one word
  std::vector<std::string> answers;  // short ones first
  std::vector<std::string> extraWords;
  std::string places;  // of the answers on the grid: "row,column,direction|..."
  std::string grid;    // "rows|columns"
};

class LevelMaker {
 public:
  static constexpr size_t kLevels = 1000;

  // `lists` is the folder with the word lists of the language. Throws std::runtime_error when they
  // are missing.
  explicit LevelMaker(const std::string& lists);

  // Each lesson is a short word and the three letters of the wheel as a longer one: "MY GYM". The
  // same for the same lists, on every machine. Throws std::runtime_error when the words do not
  // suffice.
  std::vector<MadeLevel> Make(const std::vector<std::string_view>& lessons) const;

 private:
  struct Stage;
  std::vector<MadeLevel> Candidates(const Stage& stage) const;
  MadeLevel LevelOf(const std::string& wheel, std::vector<std::string> answers) const;

  WordsByLength common_, uncommon_, rare_;
};

// As the game reads it.
std::string LevelFile(const std::vector<MadeLevel>& levels);
