#include "words/levels/crossword/CrosswordGenerator.h"

#include "engine/data/Random.h"

#include <utility>

void CrosswordGenerator::Generate(Words words, int maxWidth, int maxHeight) {
  Random().Shuffle(words);
  order_.assign(words.begin(), words.end());
  droppedWords_.clear();
  board_.emplace(maxWidth, maxHeight);
  GenCrossword();
  board_->Trim();
}

void CrosswordGenerator::GenCrossword() {
  size_t fails = 0;
  while (board_->HasAvailableCrosspoints() && !order_.empty() && droppedWords_.empty()) {
    std::string word = std::move(order_.front());
    order_.pop_front();
    if (board_->AddWord(word)) {
      fails = 0;
    } else if (fails > order_.size()) {
      droppedWords_.push_back(std::move(word));
    } else {
      // It may cross one of the others later.
      order_.push_back(std::move(word));
      ++fails;
    }
  }
}
