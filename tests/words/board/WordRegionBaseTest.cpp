/*
 * Checks the arithmetic that sizes cells and places lines in a safe area. Lay builds a bare board
 * with columns, rows and widest row given by hand, Place reads a line back in coordinates of the
 * area, and the tests compare the two. The last test asks instead which lines are free, through a
 * hook that other parts of the game can fill.
 */
#include "tests/support/GameTest.h"
#include "tests/words/board/BoardTest.h"
#include "words/board/BoardHooks.h"
#include "words/board/WordRegionBase.h"

// Lines of given lengths, without cells.
class LayoutTest : public GameTest {
 protected:
  // The counts are taken as given, not worked out from the answers, so they have to match them.
  // The pivot in the lower left corner makes a line's position its corner, which Place relies on.
  // A second call builds a new area and board and points the members at them.
  void Lay(int columns, int rows, int cellsInWidth, const std::vector<std::string>& answers) {
    area_ = SceneObject::Make("Area", root_);
    area_->SetSize({1000, 600});
    board_ = SceneObject::Make("Lines", area_)->Add<WordRegionBase>();
    board_->safeAreaWithinParent = area_;
    board_->numCol = columns;
    board_->numRow = rows;
    board_->maxCellInWidth = cellsInWidth;
    for (const std::string& answer : answers) {
      SceneObject* const line = SceneObject::Make(answer, board_->object());
      line->SetPivot({0, 0});
      board_->lines.push_back(line->Add<LineWord>());
      board_->lines.back()->answer = answer;
    }
    board_->ScaleToFit();
  }
  // Of a line, from the lower left corner of the area.
  Rect Place(size_t line) const {
    // Positions count from the middle of the area: in one of 1000 by 600, (-500, -300) becomes (0,
    // 0).
    const SceneObject* const object = board_->lines[line]->object();
    const Vec2 corner = object->position() + area_->size() / 2;
    return {corner.x, corner.y, object->width(), object->height()};
  }

  SceneObject* area_ = nullptr;
  WordRegionBase* board_ = nullptr;
};

TEST_F(LayoutTest, OneColumnIsCentredAndLeavesRoomAboveAndBelow) {
  Lay(1, 4, 6, {"CAT", "CATS", "CARTS", "CRAFTS"});
  EXPECT_NEAR(board_->cellSize, 119.05f, 0.01f);
  EXPECT_NEAR(Place(3).bottom(), 47.62f, 0.01f);
  EXPECT_NEAR(Place(2).bottom() - Place(3).bottom(), 128.57f, 0.01f);
  EXPECT_NEAR(Place(0).top(), 600 - 47.62f, 0.01f);
  EXPECT_NEAR(Place(0).centre().x, 500, 0.01f);
}

TEST_F(LayoutTest, LongWordInOneColumnTakesTheWidthAndSpreadsTheLines) {
  // Ten cells and nine gaps take 10.72 cells of width, so a cell is about 93.3. The height left
  // over is shared equally above, between and below the two lines.
  Lay(1, 2, 10, {"CAT", "CARTOGRAPH"});
  EXPECT_NEAR(Place(1).left(), 0, 0.01f);
  EXPECT_NEAR(Place(1).right(), 1000, 0.01f);
  const float space = (600 - 2 * board_->cellSize) / 3;
  EXPECT_NEAR(Place(1).bottom(), space, 0.01f);
  EXPECT_NEAR(Place(0).bottom() - Place(1).top(), space, 0.01f);
}

TEST_F(LayoutTest, FewShortWordsStayTogetherInTheMiddle) {
  Lay(1, 2, 3, {"ACT", "CAT"});
  // With the cell held at 100, the gap stays at 8 and the spare height goes above and below, 196
  // each.
  board_->largestCell = 100;
  area_->SetSize({800, 600});
  board_->ScaleToFit();
  EXPECT_FLOAT_EQ(board_->cellSize, 100);
  EXPECT_NEAR(Place(0).bottom() - Place(1).top(), 8, 0.01f);
  EXPECT_NEAR(Place(1).bottom(), 600 - Place(0).top(), 0.01f);
}

TEST_F(LayoutTest, ColumnsFillTheWidthOrAreCentredInIt) {
  Lay(2, 4, 13, {"CAT", "CATS", "CARTS", "CRAFTS", "CARVERS", "CARVERS", "CARVERS", "CARVERS"});
  EXPECT_NEAR(board_->cellSize, 70.03f, 0.01f);
  EXPECT_NEAR(Place(0).left(), 0, 0.01f);
  EXPECT_NEAR(Place(7).right(), 1000, 0.01f);
  EXPECT_NEAR(Place(0).bottom(), Place(4).bottom(), 0.01f);
  EXPECT_GT(Place(4).left(), Place(3).right());

  // Now height decides: 250 / 4.4 = 56.82. The columns need only 811.4 of the width, which leaves
  // 94.3 on each side. The fitting is a routine, so it needs frames to run.
  area_->SetSize({1000, 250});
  board_->StartRoutine(board_->ScaleToPositionAndFitLate());
  Frames(3);
  EXPECT_NEAR(board_->cellSize, 56.82f, 0.01f);
  EXPECT_NEAR(Place(0).left(), 94.3f, 0.1f);
  EXPECT_NEAR(Place(7).right(), 1000 - 94.3f, 0.1f);
}

TEST_F(LayoutTest, WordsCanBeKeptApart) {
  Lay(1, 4, 6, {"CAT", "CATS", "CARTS", "CRAFTS"});
  board_->rowAir = 0.3f;
  board_->RecalculateCellSize();
  const float cell = board_->cellSize;
  EXPECT_NEAR(4 * cell + 3 * 0.3f * cell + 2 * 0.4f * cell, 600, 0.01f);

  Lay(2, 1, 10, {"CRAFT", "CARTS"});
  // The wider gap counts in the fit: 10 + 8 * 0.08 + 1.5 = 12.14 cells in 900, about 74.1 each.
  board_->columnAir = 1.5f;
  area_->SetSize({900, 600});
  board_->ScaleToFit();
  EXPECT_NEAR(Place(1).left() - Place(0).right(), 1.5f * board_->cellSize, 0.01f);
  EXPECT_NEAR(Place(1).right(), 900, 0.01f);
}

TEST_F(LayoutTest, NarrowerScreenKeepsAllLinesInside) {
  Lay(2, 1, 14, {"CARVERS", "CARVERS"});
  area_->SetSize({700, 600});
  board_->ScaleToFit();
  EXPECT_NEAR(Place(0).left(), 0, 0.01f);
  EXPECT_NEAR(Place(1).right(), 700, 0.01f);
}

// Outside the function because the step below captures nothing. The step stays registered after
// its test, so this must be empty whenever other tests lay out boards.
static std::vector<int> taken;

TEST_F(LayoutTest, LinesThatCarrySomethingAreNotAvailable) {
  static const Step chests(kAllGames, BoardHooks::Get().occupiedLines, 20,
                           [](const WordRegionBase&, std::vector<int>& lines) {
                             lines.insert(lines.end(), taken.begin(), taken.end());
                           });
  Lay(1, 4, 6, {"CAT", "CATS", "CARTS", "CRAFTS"});
  taken = {1, 3, 1};
  EXPECT_EQ(board_->getUnavailableLineIndices(), taken);
  EXPECT_EQ(board_->getAvailableLineIndices(), (std::vector<int>{0, 2}));
  EXPECT_EQ(board_->getAvailableLineWords().back()->answer, "CARTS");
  taken.clear();
}
