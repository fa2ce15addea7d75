#include "words/board/DecentColumns.h"

#include "engine/data/Text.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Vocabulary.h"

#include <algorithm>

// The row that completes something ugly. Three letters catch the eye where they stand alone, which
// they may until the others are found. Without any: how many rows there are.
static size_t FindUgly(const std::vector<std::string>& answers, size_t rows) {
  const Vocabulary& words = Vocabulary::Of(GameLevel::CurrentLanguage());
  std::vector<std::string> column;
  for (size_t row = 0; row < answers.size(); ++row) {
    column.push_back(WordRegion::ScrubStar(answers[row]));
    const bool isFull = column.size() == rows || row + 1 == answers.size();
    const auto alone = column.end() - std::min<ptrdiff_t>(std::ssize(column), 3);
    if (words.BoardOffends({alone, column.end()}, column)) return row;
    if (isFull && words.BoardOffends(column, column)) return row;
    if (isFull) column.clear();
  }
  return answers.size();
}

void KeepDecent(std::vector<std::string>& answers, int rows) {
  const auto length = [](const std::string& answer) {
    return LetterCount(WordRegion::ScrubStar(answer));
  };
  constexpr int kMostMoves = 30;
  for (int moves = 1; moves <= kMostMoves; ++moves) {
    const size_t ugly = FindUgly(answers, static_cast<size_t>(rows));
    if (ugly == answers.size()) return;
    // That one, or one above it, comes last of its length.
    const auto moved = answers.begin() + std::max(0, static_cast<int>(ugly) - moves % rows);
    const auto isLonger = [&](const std::string& other) { return length(other) > length(*moved); };
    std::rotate(moved, moved + 1, std::find_if(moved, answers.end(), isLonger));
  }
}
