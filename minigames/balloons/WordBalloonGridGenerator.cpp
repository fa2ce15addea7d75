/*
 * Builds a random block of letters one word at a time. Generate has PlaceAll lay the words; for
 * each, GetRandomSurface lists the spots the present block offers and draws one by weight, and
 * PlaceDown or PlaceAcross puts the word there, shifting what is in the way. Shifts go through
 * CutAndPasteGridContent, which keeps the two maps between cells and words in step with
 * gridContents. PackageEntireGridAsData reads those maps to number the solution, so it must follow
 * a PlaceAll that succeeded.
 */
#include "minigames/balloons/WordBalloonGridGenerator.h"

#include "common/RandomSet.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/tweens/Ease.h"
#include "minigames/balloons/FairBlock.h"

#include <algorithm>
#include <cmath>

namespace KVQ::Minigames::WordBalloon {

using ::ToText;
using enum OrientationType;

static constexpr int kWidth = WordBalloonGridGenerator::MAXIMUM_GRID_WIDTH,
                     kHeight = WordBalloonGridGenerator::MAXIMUM_GRID_HEIGHT;
static constexpr int kOrdersToTry = 8, kMostBlocks = 60;

// Column 4 of row 2 is 4 + 2 * 9 = 22; packaging gets the two back as 22 % 9 and 22 / 9.
static int IdOf(int col, int row) {
  return col + row * kWidth;
}

static bool IsInside(int col, int row) {
  return col >= 0 && col < kWidth && row >= 0 && row < kHeight;
}

// An index; the first when nothing has weight.
static int DrawByWeight(const std::vector<int>& weights) {
  RandomSet set;
  // Indexes without weight stay out of the set. An empty list gives 0 too, so GetRandomSurface has
  // to rule that out before it uses the answer as an index.
  for (int i = 0; i < std::ssize(weights); ++i)
    if (weights[i] > 0) set.add(i, float(weights[i]));
  return set.count() > 0 ? set.roll() : 0;
}

std::string ToText(const WordBalloonGridSurface& surface) {
  return Concat("{ Row: ", surface.rowIndex, ", StartColumn: ", surface.FirstColumnIndex(),
                ", EndColumn: ", surface.LastColumnIndex(), ", Width: ", surface.Width(),
                ", Height: ", surface.Height, " }");
}

WordBalloonGridGenerator& WordBalloonGridGenerator::Instance() {
  static WordBalloonGridGenerator instance;
  return instance;
}

// Places near the top and near the middle are the likeliest.
void WordBalloonGridGenerator::InitRandomizerWeights() {
  constexpr int kMiddle = kWidth / 2;
  // Column 4 gets 1, column 2 gets 0.05 + 0.95 * 0.75 = 0.7625, and the edges keep 0.05 so that
  // they stay possible.
  for (int col = 0; col < kWidth; ++col)
    weightageColumnModifier[col] =
        0.05f + 0.95f * Apply(Ease::kOutQuad, 1 - float(std::abs(kMiddle - col)) / kMiddle);
  // Falls from 100 in row 0 to 0 in row 10, steeply at first: row 5 has about 13 left.
  for (int row = 0; row < kHeight; ++row)
    weightageRow[row] = (1 - Apply(Ease::kOutCirc, float(row) / (kHeight - 1))) * 100;
}

// ---- placing ----

WordBalloonLevelData WordBalloonGridGenerator::Generate(const std::vector<std::string>& wordList) {
  std::vector<std::string> words;
  // Duplicates must go because the maps know a word by its text: a second copy would overwrite the
  // ids of the first.
  for (const std::string& word : wordList)
    if (!word.empty() && std::ranges::count(words, word) == 0) words.push_back(word);
  WordBalloonLevelData level;
  // A block that IsFair turns down is laid anew; after 60 of them the last is returned as it is.
  for (int blocks = 0; blocks < kMostBlocks; ++blocks) {
    // Ends even if nothing fits, since PlaceAll succeeds with an empty list.
    for (int attempt = 1; !PlaceAll(words); ++attempt) {
      // On every eighth failure within a block the first of the longest words goes, and later
      // blocks do without it too.
      if (attempt % kOrdersToTry == 0)
        words.erase(std::ranges::max_element(words, {}, LetterCount));
      Random().Shuffle(words);
    }
    level = PackageEntireGridAsData();
    if (IsFair(level)) break;
  }
  return level;
}

bool WordBalloonGridGenerator::PlaceAll(const std::vector<std::string>& words) {
  gridContents = {};
  populatedWordsList.clear();
  gridSolutionData.clear();
  slotIdToWordCollection.clear();
  wordToSlotListCollection.clear();
  for (const std::string& word : words) {
    const WordBalloonGridSurface* const surface = GetRandomSurface(word);
    // Leaves a partial block behind, which the next PlaceAll clears.
    if (!surface) return false;
    surface->orientation == VERTICAL ? PlaceDown(*surface, word) : PlaceAcross(*surface, word);
    populatedWordsList.push_back(word);
  }
  return true;
}

void WordBalloonGridGenerator::PlaceDown(const WordBalloonGridSurface& surface,
                                         const std::string& word) {
  const int col = surface.FirstColumnIndex();
  // At the top the column may be taken and has to be freed. Further down the word hangs on below
  // the last letter, and nothing moves.
  if (surface.rowIndex == 0) FreeColumn(col);
  const std::vector<std::string> letters = Letters(word);
  for (int i = 0; i < std::ssize(letters); ++i)
    SetGridContent(col, surface.rowIndex + i, letters[i], word, i);
}

void WordBalloonGridGenerator::PlaceAcross(const WordBalloonGridSurface& surface,
                                           const std::string& word) {
  const std::vector<std::string> letters = Letters(word);
  const int start = GetRandomSurfaceIndexForWord(surface, int(letters.size()));
  for (int i = 0; i < std::ssize(letters); ++i) {
    const int col = surface.GetColumnIdBySurfaceIndex(start + i);
    // From the bottom up, so that a letter moves into a cell already vacated. With letters in rows
    // 0 to 3 and the word going into row 1, row 3 moves to 4, then 2 to 3, then 1 to 2. Surfaces
    // take in only columns with a free cell, so none falls off the end.
    for (int row = kHeight - 2; row >= surface.rowIndex; --row)
      CutAndPasteGridContent(col, row, col, row + 1);
    SetGridContent(col, surface.rowIndex, letters[i], word, i);
  }
}

// Pushes columns towards the nearest empty one on the right, or else on the left.
void WordBalloonGridGenerator::FreeColumn(int column) {
  // Needs an empty column somewhere, which CalculateVerticalSurfaces checks. HasLetter is false
  // past the edge, so a scan that finds none on the right stops at kWidth.
  int empty = column;
  while (HasLetter(empty, 0)) ++empty;
  if (empty == kWidth)
    for (empty = column; HasLetter(empty, 0);) --empty;
  const int step = empty > column ? -1 : 1;
  // Works back from the gap. With 3 and 4 taken and 5 empty, 4 moves to 5, then 3 to 4, and 3 is
  // free. A column that is empty already moves nothing.
  for (int col = empty; col != column; col += step)
    for (int row = 0; row < kHeight; ++row) CutAndPasteGridContent(col + step, row, col, row);
}

// ---- surfaces ----

void WordBalloonGridGenerator::CalculateHorizontalSurfaces() {
  horizontalSurfaceList.clear();
  for (int row = 0; row < kHeight; ++row) {
    // Reset for each row, or a run could continue from the last column into the next row.
    bool inRun = false;
    for (int col = 0; col < kWidth; ++col) {
      // The cell must be at the top or right below a letter, so that no gap arises, and its column
      // needs a free cell for the push down. It may hold a letter itself.
      const bool qualifies =
          (row == 0 || HasLetter(col, row - 1)) && GetAmountOfEmptySpacesBelowSlot(col, row) > 0;
      if (qualifies && !inRun)
        horizontalSurfaceList.push_back({row, HORIZONTAL, {}, kHeight - row});
      if (qualifies) horizontalSurfaceList.back().columnIndexes.push_back(col);
      inRun = qualifies;
    }
  }
}

void WordBalloonGridGenerator::CalculateVerticalSurfaces() {
  verticalSurfaceList.clear();
  // An empty top cell means an empty column. One is enough to offer row 0 in all nine columns,
  // because FreeColumn can bring the gap to any of them.
  const bool roomForColumn =
      std::ranges::any_of(gridContents, [](const auto& column) { return column[0].empty(); });
  for (int row = 0; row < kHeight; ++row)
    for (int col = 0; col < kWidth; ++col)
      if (row == 0 ? roomForColumn : !HasLetter(col, row) && HasLetter(col, row - 1))
        verticalSurfaceList.push_back({row, VERTICAL, {col}, kHeight - row});
}

// Summed over the columns, so a wide surface beats a narrow one within it. In row 0, column 4
// alone gives 100 / 9, rounded to 11, and the full width gives about 60.
int WordBalloonGridGenerator::WeightOf(const WordBalloonGridSurface& surface) const {
  float sum = 0;
  for (const int col : surface.columnIndexes)
    sum += weightageRow[surface.rowIndex] / kWidth * weightageColumnModifier[col];
  return int(std::lrint(sum));
}

// The pointer leads into the surface lists, which the next call rebuilds, so the word must be
// placed before then.
const WordBalloonGridSurface* WordBalloonGridGenerator::GetRandomSurface(
    const std::string& wordToPlace) {
  CalculateHorizontalSurfaces();
  CalculateVerticalSurfaces();
  const int length = int(LetterCount(wordToPlace));
  std::vector<const WordBalloonGridSurface*> candidates;
  for (const WordBalloonGridSurface& surface : horizontalSurfaceList)
    if (surface.Width() >= length) candidates.push_back(&surface);
  for (const WordBalloonGridSurface& surface : verticalSurfaceList)
    if (surface.Height >= length) candidates.push_back(&surface);
  std::vector<int> weights;
  for (const WordBalloonGridSurface* const surface : candidates)
    weights.push_back(WeightOf(*surface));
  return candidates.empty() ? nullptr : candidates[DrawByWeight(weights)];
}

// A word that is shorter than its surface never ends on the last column.
int WordBalloonGridGenerator::GetRandomSurfaceIndexForWord(
    const WordBalloonGridSurface& targetSurface, int wordLength) const {
  std::vector<int> weights;
  // Weighs the column where the word would start. Nine columns and five letters allow starts 0 to
  // 3; an exact fit leaves the list empty and starts at 0. The factor 100 keeps the edge's 0.05
  // from rounding to 0.
  for (int i = 0; i < targetSurface.Width() - wordLength; ++i)
    weights.push_back(
        int(std::lrint(weightageColumnModifier[targetSurface.columnIndexes[i]] * 100)));
  return DrawByWeight(weights);
}

// ---- cells ----

std::string WordBalloonGridGenerator::GetGridContent(int col, int row) const {
  return IsInside(col, row) ? gridContents[col][row] : "";
}

void WordBalloonGridGenerator::SetGridContent(int col, int row, const std::string& letter) {
  if (IsInside(col, row)) gridContents[col][row] = letter;
}

void WordBalloonGridGenerator::SetGridContent(int col, int row, const std::string& letter,
                                              const std::string& word, int indexOfValueWithinWord) {
  SetGridContent(col, row, letter);
  slotIdToWordCollection[IdOf(col, row)] = word;
  std::vector<int>& ids = wordToSlotListCollection[word];
  // The -1 marks letters not placed yet, so that a search by id cannot hit them.
  ids.resize(LetterCount(word), -1);
  ids[indexOfValueWithinWord] = IdOf(col, row);
}

// The target must be empty, or its letter is lost. The old id tells which letter of the word
// moves, even between the two E's of GREEN, so it is looked up before it is overwritten.
void WordBalloonGridGenerator::CutAndPasteGridContent(int fromCol, int fromRow, int toCol,
                                                      int toRow) {
  if (!HasLetter(fromCol, fromRow)) return;
  const int from = IdOf(fromCol, fromRow);
  const std::string word = slotIdToWordCollection.extract(from).mapped();
  const std::vector<int>& ids = wordToSlotListCollection[word];
  SetGridContent(toCol, toRow, GetGridContent(fromCol, fromRow), word,
                 int(std::ranges::find(ids, from) - ids.begin()));
  // Clears the letter only; extract has already removed the cell's entry.
  SetGridContent(fromCol, fromRow, "");
}

// Counts the cell itself too. A column of three letters gives 8 from row 0 and 8 from row 3.
int WordBalloonGridGenerator::GetAmountOfEmptySpacesBelowSlot(int slotX, int slotY) const {
  if (!IsInside(slotX, slotY)) return 0;
  const auto& column = gridContents[slotX];
  return int(std::count(column.begin() + slotY, column.end(), ""));
}

// Without the columns and rows that stayed empty.
WordBalloonLevelData WordBalloonGridGenerator::PackageEntireGridAsData() {
  WordBalloonLevelData level;
  std::array<int, kWidth> newColumn{};
  int rows = 0;
  for (int col = 0; col < kWidth; ++col) {
    if (HasLetter(col, 0)) newColumn[col] = level.columnLimit++;
    rows = std::max(rows, kHeight - GetAmountOfEmptySpacesBelowSlot(col, 0));
  }
  level.gridData.resize(rows * level.columnLimit);
  for (auto word = populatedWordsList.rbegin(); word != populatedWordsList.rend(); ++word) {
    // Appends to the list that PlaceAll emptied, so packaging the same block twice would double
    // the solution.
    std::vector<int>& sequence = gridSolutionData.emplace_back(*word).slotSequence;
    for (const int id : wordToSlotListCollection[*word]) {
      const int col = id % kWidth, row = id / kWidth;
      // With columns 2 to 6 in use, column 4 becomes 2 and columnLimit is 5, so id 22 turns into 2
      // + 2 * 5 = 12.
      sequence.push_back(newColumn[col] + row * level.columnLimit);
      level.gridData[sequence.back()] = GetGridContent(col, row);
    }
  }
  level.requiredWords = populatedWordsList;
  level.gridSolutionData = gridSolutionData;
  return level;
}

void WordBalloonGridGenerator::PrintGridContent() const {
  std::string rows;
  for (int row = 0; row < kHeight; ++row) {
    for (int col = 0; col < kWidth; ++col) rows += Format("\"{0}\", ", GetGridContent(col, row));
    rows += "\n";
  }
  Log::Info("<color=#FF00A4><b>Grid Contents:</b></color>\n<color=#FF00A4>", rows, "</color>");
}

}  // namespace KVQ::Minigames::WordBalloon
