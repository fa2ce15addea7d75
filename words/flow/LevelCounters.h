#pragma once
// What the player did in the level now played: hints of each kind, words, shuffles. The level flow
// keeps it on disk from the first change to the end of the level, so that a level played on after a
// restart goes on counting.

#include <string>

struct LevelCounters {
  int hintsUsed = 0;
  int extraWordsFound = 0;
  std::string wordsCompleted = "|";
  int shufflesUsed = 0;
  bool freeHintUsed = false;
  int pickerHintsUsed = 0;
  int megarHintsUsed = 0;
  int trialHintsUsed = 0;
  int struggleHintsUsed = 0;
  bool struggleHintProvided = false;

  void Save() const;
  // Of the unfinished level; all at their start when nothing usable is stored.
  static LevelCounters Load();
  static void Clear();
  // Of the level in play, for the price of what helps in it. None in a daily challenge, which notes
  // its costs itself.
  static std::string Key();
};
