/*
 * Places shuffled words in a crossword and can keep the layout with the largest cells out of
 * several. Generate makes one run and may leave words out. GenerateLargest repeats it and counts
 * only runs that used all words, until it has enough layouts or has used up its runs.
 */
#include "words/levels/crossword/CrosswordGenerator.h"

#include "engine/data/Random.h"

#include <algorithm>
#include <utility>

// Where the crossword lies in a level, in design units.
static constexpr double kBoardWidth = 920, kBoardHeight = 644;

void CrosswordGenerator::Generate(Words words, int maxWidth, int maxHeight) {
  Random().Shuffle(words);
  order_.assign(words.begin(), words.end());
  droppedWords_.clear();
  board_.emplace(maxWidth, maxHeight);
  GenCrossword();
  board_->Trim();
}

// The tighter side decides: 10 by 8 cells give 92 and 80.5, so 80.5.
static double CellSize(const Crossword& board) {
  return std::min(kBoardWidth / board.Width(), kBoardHeight / board.Height());
}

bool CrosswordGenerator::GenerateLargest(const Words& words, int maxWidth, int maxHeight,
                                         const Search& search) {
  std::optional<Crossword> largest;
  for (int run = 0, found = 0; found < search.layouts && run < search.runs; ++run) {
    Generate(words, maxWidth, maxHeight);
    if (!usedAllWords()) continue;
    // Checked after Trim, which may have changed the direction. `search.down` has to be one of the
    // words, or `at` throws.
    if (!search.down.empty() && board_->WordTuples.at(search.down).dir != WordTuple::kDown)
      continue;
    ++found;
    if (!largest || CellSize(*board_) > CellSize(*largest)) largest.emplace(*board_);
  }
  if (!largest) return false;
  board_.emplace(std::move(*largest));
  droppedWords_.clear();
  order_.clear();
  return true;
}

void CrosswordGenerator::GenCrossword() {
  size_t fails = 0;
  while (board_->HasAvailableCrosspoints() && !order_.empty() && droppedWords_.empty()) {
    std::string word = std::move(order_.front());
    order_.pop_front();
    if (board_->AddWord(word)) {
      fails = 0;
    } else if (fails > order_.size()) {
      // Say B and C are waiting and neither fits. Each goes back once, then B comes up again with
      // `fails` at 2 and one word in the queue. It is dropped, and that ends the loop with C still
      // in `order_`.
      droppedWords_.push_back(std::move(word));
    } else {
      // It may cross one of the others later.
      order_.push_back(std::move(word));
      ++fails;
    }
  }
}
