#pragma once
// A level of Word Balloon as the generator makes it and the grid shows it. A cell's id is
// row * columnLimit + column, from the top left.

#include "engine/data/Text.h"

namespace KVQ::Minigames::WordBalloon {

struct WordSolutionData {
  std::string word;
  std::vector<int> slotSequence;  // in reading order

  friend std::string ToText(const WordSolutionData& data) {
    return Concat("{ Word: ", data.word, ", SlotSequence: [", Join(data.slotSequence, ", "), "] }");
  }
};

struct WordBalloonLevelData {
  std::vector<std::string> gridData;  // a letter or nothing for each cell
  int columnLimit = 0;
  std::string category;
  std::vector<std::string> requiredWords;          // as they were placed
  std::vector<WordSolutionData> gridSolutionData;  // as they can be popped
};

}  // namespace KVQ::Minigames::WordBalloon
