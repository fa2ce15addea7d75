/*
 * Lays out a collection's words in columns and shows which letters the player has. Setup sorts the
 * words, counts the columns, sizes the cells and builds the lines; CellAt and IsFull then read
 * those lines.
 */
#include "features/alphabet/AlphabetWordRegion.h"

#include "engine/ui/graphics/Label.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"

#include <algorithm>

DESCRIBE(AlphabetWordRegion, WordRegionBase) {
  REQUIRED(lineWordMoldkit, cellMoldkit);
}

// The last word of a column is its longest.
void AlphabetWordRegion::CountColumns(const Texts& words) {
  numWords = std::ssize(words);
  numCol = numWords < 5 ? 1 : numWords <= 10 ? 2 : 3;
  // Rounded up: 7 words in 2 columns need 4 rows, and the columns end at words 3 and 6, counted
  // from 0. The min below covers a last column that is not full.
  numRow = (numWords + numCol - 1) / numCol;
  maxCellInWidth = 0;
  for (int first = 0; first < numWords; first += numRow)
    maxCellInWidth += LetterCount(words[std::min(first + numRow, numWords) - 1]);
}

void AlphabetWordRegion::Setup(Texts words, const Texts& progressWords) {
  for (const LineWord* const line : std::exchange(lines, {})) line->object()->Destroy();
  if (words.empty()) return;
  // CountColumns relies on this order by length. Equal lengths go by the alphabet, so the same
  // words give the same layout.
  std::ranges::sort(words, {}, [](const std::string& w) { return std::pair(LetterCount(w), w); });
  CountColumns(words);
  RecalculateCellSize();

  for (const std::string& word : words) {
    auto* const line = SceneObject::Copy(lineWordMoldkit, object())->Get<LineWord>();
    line->answer = word;
    line->cellSize = cellSize;
    line->SetLineWidth();
    line->Build(cellMoldkit, false);
    line->SetProgress(Alphabet2Manager::FlagsOf(word, progressWords));
    for (const Cell* const cell : line->cells) {
      SceneObject* const missing = cell->object()->Find("Missing");
      missing->Get<Label>()->SetText(cell->letter);
      missing->SetScale(cellSize / Cell::kDrawnSize);
    }
    lines.push_back(line);
  }
  SetLinesPosition();
}

Cell* AlphabetWordRegion::CellAt(const Word_Index& place) const {
  for (const LineWord* const line : lines)
    if (line->answer == place.word) return line->cells.at(place.index);
  return nullptr;
}

// Also true with no lines at all, in which case the box popup offers no redraw.
bool AlphabetWordRegion::IsFull() const {
  return std::ranges::all_of(lines, [](const LineWord* l) { return l->HiddenCellsCount() == 0; });
}
