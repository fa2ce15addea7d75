#pragma once
// Lays a list of words out as a crossword. Each run draws another layout, and some runs leave words
// over: try again then. Used for the levels of the games with a crossword board.

#include "words/levels/crossword/Crossword.h"

#include <deque>
#include <optional>
#include <string>
#include <vector>

class CrosswordGenerator {
 public:
  using Words = std::vector<std::string>;

  // The words must differ from one another. Their order has no meaning.
  void Generate(Words words, int maxWidth, int maxHeight);

  struct Search {
    int runs;            // at most
    int layouts = runs;  // enough to choose from
    std::string down{};  // a word that has to run down, if any
  };
  // Of the layouts that hold all words, keeps the one with the largest cells on a game's board.
  // False when no run found any.
  bool GenerateLargest(const Words& words, int maxWidth, int maxHeight, const Search& search);

  bool usedAllWords() const { return droppedWords_.empty() && order_.empty(); }
  const Words& droppedWords() const { return droppedWords_; }
  const Crossword& GetBoard() const { return *board_; }  // after the first run

 private:
  void GenCrossword();

  std::deque<std::string> order_;  // still to place
  Words droppedWords_;
  std::optional<Crossword> board_;
};
