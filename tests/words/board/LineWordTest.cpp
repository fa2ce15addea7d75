/*
 * Checks a single line of the board: its hints, its saved progress, the places of its cells and
 * taps on them.
 */
#include "tests/words/board/BoardTest.h"
#include "words/board/LineWord.h"

TEST_F(BoardTest, HintsRevealTheChosenCellOrTheFirstHiddenOne) {
  LineWord& line = *Load("CARTS|CAT").lines[1];
  EXPECT_EQ(line.GetHintCellIndex(), 0);
  EXPECT_EQ(line.ShowHintGetCell(), line.cells[0]);
  EXPECT_EQ(line.ShowHint(line.cells[3]), line.cells[3]->object()->worldPosition());
  EXPECT_EQ(line.GetProgress(), "10010");
  EXPECT_EQ(line.numLettersFound(), 2);
  EXPECT_EQ(line.GetHintCellIndex(), 1);
  // Cells 1, 2 and 4 are still hidden, so the third plain hint completes the line.
  for (int i = 0; i < 3; ++i) {
    EXPECT_FALSE(line.isShown);
    line.ShowHint();
  }
  EXPECT_TRUE(line.isShown);
  EXPECT_EQ(line.GetHintCellIndex(), -1);
  EXPECT_EQ(line.ShowHint(), Vec2());
}

TEST_F(BoardTest, ProgressOfAnotherLengthIsRefused) {
  LineWord& line = *Load("CARTS|CAT").lines[0];
  // Four digits for three letters change nothing, not even the cells they would fit.
  line.SetProgress("1111");
  EXPECT_EQ(line.GetProgress(), "000");
  EXPECT_TRUE(Logged("Mismatched progress and level data, not caught. line: CAT"));
  line.SetProgress("101");
  EXPECT_FALSE(line.isShown);
  line.SetProgress("111");
  EXPECT_TRUE(line.isShown);
}

TEST_F(BoardTest, CellsStandInARowFromTheLowerLeftCorner) {
  LineWord& line = *Load("CARTS|CAT").lines[1];
  line.cellSize = 100;
  line.SetLineWidth();
  line.ReBuild();
  EXPECT_FLOAT_EQ(line.lineWidth, 532);
  // Cells of 100 stand 8 apart: 5 * 100 + 4 * 8 = 532, with a centre every 108 from 50 on.
  const float centres[] = {50, 158, 266, 374, 482};
  for (size_t i = 0; i < line.cells.size(); ++i) {
    EXPECT_FLOAT_EQ(line.cells[i]->object()->position().x, centres[i]);
    EXPECT_FLOAT_EQ(line.cells[i]->object()->position().y, 50);
  }
}

TEST_F(BoardTest, TapReachesAHiddenCell) {
  Cell& cell = *Load("CARTS|CAT").lines[1]->cells[2];
  int taps = 0;
  cell.CellClickedAction = Action([&taps] { ++taps; });
  Frames(2);
  Tap(cell.object()->worldPosition());
  EXPECT_EQ(taps, 1);
}
