#pragma once
// Chooses the predefined levels of one language: two lessons first, then longer wheels with more
// and longer words to find as the player grows. Answers are words that everybody knows; what else
// the letters spell counts as extra words. All levels can be played as a list or as a crossword.

#include "words/levels/WordList.h"
#include "words/levels/WordsByLength.h"

#include <string>
#include <string_view>
#include <vector>

class LevelOrder;
struct Stage;

struct MadeLevel {
  std::string wheel;                 // one word
  std::vector<std::string> answers;  // short ones first
  std::vector<std::string> extraWords;
  std::string places;  // of the answers on the grid: "row,column,direction|..."
  std::string grid;    // "rows|columns"
};

class LevelMaker {
 public:
  using Words = std::vector<std::string>;
  using Levels = std::vector<MadeLevel>;

  // `folder` holds the word lists of the language; `forms` are words that make a dull wheel. Throws
  // std::runtime_error when the lists are missing.
  explicit LevelMaker(const std::string& folder, Words forms = {});

  // Wheels that come rather early in their length, and those that come where no other fits.
  struct Wishes {
    Words first, last;
  };
  // A lesson is a short word and the three letters of the wheel as a longer one: "MY GYM". The same
  // for the same words, on every machine. Throws std::runtime_error when the words do not do.
  Levels Make(const Words& lessons, const Wishes& wishes) const;
  // The levels for players who skip the easy ones (see LevelSkip.h), to go with those from Make.
  Levels SkipCurve(Levels regular) const;

 private:
  void AddStage(Levels& levels, const Stage& stage, LevelOrder& order, const Wishes& wishes) const;
  Words AnswersOf(const std::string& wheel) const;
  bool IsForm(const std::string& wheel, const Words& answers) const;
  // False when no crossword takes the answers.
  bool Add(Levels& levels, const std::string& wheel, Words answers) const;

  WordsByLength common_;
  WordList asked_, accepted_;
  Words forms_;
};

// As the game reads it.
std::string LevelFile(const LevelMaker::Levels& levels);
