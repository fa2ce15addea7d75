/*
 * Builds the crossword grid out of ordinary answer lines and keeps crossing answers in step.
 * Loading first settles a layout, then makes one line for each answer, and then moves the cells of
 * those lines into the grid, where two answers that cross end up holding the same cell. From then
 * on the lines stay the owners of the words, while the grid decides where cells stand. Resizing
 * scales the board as a whole and leaves the cells at their fixed size.
 */
#include "words/board/WordRegionCrossword.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/layout/Grid.h"
#include "words/board/Cell.h"
#include "words/board/CrosswordLayout.h"
#include "words/board/LineWord.h"
#include "words/levels/GameLevel.h"
#include "words/levels/LXZDataParser.h"

#include <algorithm>

DESCRIBE(WordRegionCrossword, WordRegion) {
  FIELDS(emptyCellMoldkit);
}

static constexpr int kLargeGrid = 7;  // beyond it cells are coloured anew
static constexpr int kBoardLayoutTries = 100;
static constexpr float kSpace = 6;  // between two cells
static constexpr float kTile = WordRegionCrossword::CELL_SIZE - kSpace;

void WordRegionCrossword::OnCreated() {
  WordRegion::OnCreated();
  grid = GetOrAdd<Grid>();
}

// ---- loading ----

Routine WordRegionCrossword::LoadStepline() {
  co_await EndOfFrame();
  const CrosswordLayout layout = ReadLayout();
  numWords = static_cast<int>(layout.answers.size());
  width = layout.width;
  height = layout.height;
  // The extra words come before SetupHackedWordsLists, which filters validWords. Lines are added
  // in the order of layout.answers, because PlaceCells pairs lines[n] with layout.letters[n].
  ReadExtraWords();
  SetupHackedWordsLists(layout.answers);
  // Lines keep out of the grid, which lays out whatever is below the board.
  for (const std::string& answer : layout.answers) AddLine(answer, object()->parent(), CELL_SIZE);
  PlaceCells(layout);
  FinishLoading();
}

// A record that does not hold together is laid out anew, so that its level can be played.
CrosswordLayout WordRegionCrossword::ReadLayout() {
  const std::vector<std::string> answers = ReadAnswers();
  // The counts differ when ReadAnswers dropped or merged some answers; the stored places would
  // then belong to the wrong lines. The list that is left is written back to the level, such as
  // "CAT|TOP", before a new grid is made from it. If that fails, too, the board is a single empty
  // place without answers.
  if (const auto layout = CrosswordLayout::Read(*gameLevel);
      layout && layout->answers.size() == answers.size())
    return *layout;
  gameLevel->answers = Join(answers, "|");
  if (!answers.empty() && LXZDataParser::Instance()->GenerateNewGrid(*gameLevel, kBoardLayoutTries))
    if (const auto layout = CrosswordLayout::Read(*gameLevel)) return *layout;
  return {.width = 1, .height = 1};
}

void WordRegionCrossword::PlaceCells(const CrosswordLayout& layout) {
  grid->SetColumns(width);
  grid->SetCell({kTile, kTile});
  grid->SetSpacing({kSpace, kSpace});
  object()->SetSize(Vec2{float(width), float(height)} * CELL_SIZE);
  // Goes row by row and adds one child for each place, letter or not, since the grid has nothing
  // but its children to place.
  for (int row = 0; row < height; ++row) {
    for (int column = 0; column < width; ++column) {
      Cell* placed = nullptr;
      for (size_t line = 0; line < lines.size(); ++line) {
        for (size_t i = 0; i < layout.letters[line].size(); ++i) {
          if (layout.letters[line][i] != CrosswordLayout::Place{column, row}) continue;
          Ref<Cell>& cell = lines[line]->cells[i];
          // `cell` is a reference into the line, so the assignment swaps the line's own entry. If
          // CAT runs across and TOP down from its T, TOP's first cell is hidden and its cells[0]
          // becomes CAT's third.
          if (placed) {  // a crossing: both answers have the same cell from here on
            cell->object()->SetActive(false);
            cell = placed;
          } else {
            placed = cell;
            PlaceCell(cell);
          }
        }
      }
      if (!placed) PlaceEmptyCell(column, row);
    }
  }
}

void WordRegionCrossword::PlaceCell(Cell* cell) {
  cell->object()->SetParent(object());
  cell->object()->SetScale(1);
  cell->SetScale(kTile / Cell::kDrawnSize);
  if (std::max(width, height) > kLargeGrid) cell->RecolorCell();
}

void WordRegionCrossword::PlaceEmptyCell(int column, int row) {
  SceneObject* const empty = emptyCellMoldkit ? SceneObject::Copy(emptyCellMoldkit, object())
                                              : SceneObject::Make("", object());
  empty->SetName(Concat("cell ", column, ",", row, " (empty)"));
}

// ---- play ----

void WordRegionCrossword::ScaleToFit() {
  if (!SafeAreaChanged()) return;
  const Vec2 area = getSafeAreaRect().size();
  const Vec2 full = Vec2{float(width), float(height)} * CELL_SIZE;
  // A grid of 5 by 4 is 400 by 320. In an area of 600 by 400 the factors are 1.5 and 1.25, so the
  // board grows by 1.25 and a cell measures 100.
  object()->SetScale(std::min({area.x / full.x, area.y / full.y, largestCell / CELL_SIZE}));
}

void WordRegionCrossword::ApplyHintToLine(LineWord* line, Cell* cell) {
  // One revealed cell can complete both lines that cross in it. The hinted line is brought up to
  // date first; then each crossing line that was not shown before, and is now, gets the same
  // treatment as a hinted one. Lines already shown are skipped, so they are not handled twice.
  line->CheckShown();
  for (LineWord* const other : lines) {
    if (other == line || other->isShown || !other->Has(cell)) continue;
    other->CheckShown();
    if (other->isShown) WordRegion::ApplyHintToLine(other, cell);
  }
  WordRegion::ApplyHintToLine(line, cell);
}
