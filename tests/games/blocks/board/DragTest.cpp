/*
 * Plays the board with fingers: pieces and power-ups are pressed, carried, let go, cancelled or
 * caught in flight, and the tests look at the cells, the tray and the coins afterwards. Hold stops
 * with the finger still down, so a test can look at the lit cells or interrupt the drag, while Lay
 * and Drag go through to the end. In the second half the trash can, the bomb and the rainbow block
 * are dragged from their buttons, and the price is read off the balance.
 */
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/touch/Input.h"
#include "games/blocks/powerups/PowerupShapes.h"
#include "tests/games/blocks/board/BoardTest.h"

namespace Tessarock {

// Adds what is needed in the middle of a drag, before the finger is lifted.
class BlockDragTest : public BoardTest {
 protected:
  static Vec2 At(size_t slot) { return Piece(slot)->object()->worldPosition(); }
  // The ids of the cells lit under a held piece, in the order of the grid. The alpha is compared
  // exactly, so a highlight that is still fading does not count.
  static std::vector<int> Lit() {
    std::vector<int> cells;
    for (const GridCell* const cell : Game().cellGrid)
      if (cell->highlightImage->color().a == 0.6f) cells.push_back(cell->cellId);
    return cells;
  }
  // Where the finger is when the can is over that slot.
  static Vec2 CanOver(std::string_view slot) {
    // The can rides above the finger as a piece does, so the finger has to stay below the slot by
    // that height.
    return PlaceOf(slot) - Vec2{0, Scenes::FindAll<PowerupTrashShapeInfo>().at(0)->RideHeight()};
  }
  // The target is worked out before the press. The finger stays down, and the caller has to lift
  // or cancel it.
  void Hold(size_t slot, float row, float column, int finger = 1) {
    const Vec2 to = FingerFor(Piece(slot), row, column);
    Press(At(slot), finger);
    MoveTo(to, finger);
    Wait(0.1);
  }
};

TEST_F(BlockDragTest, ThePieceRidesAboveTheFingerAndLightsItsCells) {
  Play(LevelOf({"........b"}, {kLyingL, kRow5, kNone}));
  Tap(At(0));
  Wait(0.2);
  ASSERT_EQ(Piece(0)->RotationHeading(), 1);
  Hold(0, 2, 3);
  // Ids count along the rows of nine: 21 is row 2, column 3, then come 30 and 39 below it and 40
  // beside the last. That is the L after one turn.
  EXPECT_EQ(Lit(), (std::vector{21, 30, 39, 40}));
  for (const ShapeBlock& block : Piece(0)->ShapeBlocks) {
    const Rect cell = Game()
                          .CellAt(2 + block.rowIDOrientated, 3 + block.columnIDOrientated)
                          ->object()
                          ->worldRect();
    // The carried piece has to cover its cells in place and size, so that the player sees where it
    // will land.
    EXPECT_LT(block.block->worldPosition().DistanceTo(cell.centre()), 0.5);
    EXPECT_NEAR(block.block->worldRect().w, cell.w, 0.5);
    // The cells stay more than 100 above the finger, which would hide them otherwise.
    EXPECT_GT(cell.bottom(), FingerFor(Piece(0), 2, 3).y + 100);
  }
  Lift(FingerFor(Piece(0), 2, 3));
  EXPECT_EQ(Row(4), "...bb....");

  const Vec2 home = At(1);
  // At 3.6 the piece rounds to columns 4 to 8, and 8 is taken. At -0.6 it rounds to -1, outside
  // the grid.
  for (const float column : {3.6f, -0.6f}) {  // on a block, over the edge
    Lay(1, 0, column);
    EXPECT_LT(At(1).DistanceTo(home), 0.1);
    EXPECT_EQ(Piece(1)->RotationHeading(), 0) << "a drag is no tap";
  }
  // Both fractions round down, so the five blocks land on columns 3 to 7 beside the block at 8.
  Lay(1, 0.4f, 3.4f);
  EXPECT_EQ(Row(0), "...bbbbbb");
  EXPECT_TRUE(Piece(0) && Piece(1) && Piece(2)) << "the last piece brings three new ones";
}

TEST_F(BlockDragTest, HoldingLiftsItAndCatchingItOnItsWayBackLosesNothing) {
  Play(LevelOf({}, {kRow3, kNone, kNone}));
  const Vec2 home = At(0);
  Press(home);
  // Long enough for the press to count as holding: the piece rises though the finger has not
  // moved.
  Wait(0.5);
  EXPECT_GT(At(0).y, home.y + 100);
  Lift(home);
  // After three frames the piece is still on its way back, and the tap below catches it there.
  Frames(3);
  EXPECT_EQ(Piece(0)->RotationHeading(), 0);
  Tap(At(0));
  Wait(0.4);
  EXPECT_LT(At(0).DistanceTo(home), 0.1);
  EXPECT_TRUE(Piece(0)->IsAtRest());
}

TEST_F(BlockDragTest, LosingTheFocusLaysNothing) {
  Play(LevelOf({}, {kRow3, kNone, kNone}));
  Hold(0, 0, 0);
  World::Focus(false);
  // The touch ends as cancelled instead of lifted, so the piece goes back though it was over free
  // cells.
  Feed(RawInput::kCancel, {});
  Frame();
  World::Focus(true);
  Wait(0.4);
  EXPECT_EQ(Row(0), ".........");
  Lay(0, 0, 0);
  EXPECT_EQ(Row(0), "bbb......");
}

TEST_F(BlockDragTest, TwoFingersCannotTakeTheSameCells) {
  Play(LevelOf({}, {kRow3, kRow2, kNone}));
  Input::SetSeveralFingers(true);
  Hold(0, 0, 0, 1);
  // Both pieces want column 2 of the first row. It is still free while both are held, so each has
  // to be checked again when it is let go.
  Hold(1, 0, 2, 2);
  ASSERT_TRUE(Piece(0)->IsDragged() && Piece(1)->IsDragged());
  Lift(FingerFor(Piece(0), 0, 0), 1);
  Lift(FingerFor(Piece(1), 0, 2), 2);
  EXPECT_EQ(Row(0), "bbb......");
  EXPECT_TRUE(Piece(1));
}

TEST_F(BlockDragTest, APieceThatFitsOnlyTurnedIsPaleAndSaysSo) {
  Rows rows(9, "_________");
  // Columns 0, 2 and 4 are free and three cells high, with holes between them. The row of three
  // fits there upright, and the square fits in no heading.
  rows[0] = rows[1] = rows[2] = "._._.____";
  Play(LevelOf(rows, {kRow3, kSquare, kNone}));
  Wait(0.6);
  EXPECT_EQ(Piece(0)->Alpha(), ShapeInfo::ALPHA_UNPLAYABLE);
  EXPECT_GT(Tray().rotateShapeIcon[0]->color().a, 0.5);
  EXPECT_EQ(Tray().rotateShapeIcon[1]->color().a, 0);
  // A piece that fits after a turn does not count as unplaceable, so the square is the one
  // returned.
  EXPECT_EQ(Tray().AnyUnplaceablePieces(), Piece(1)->object());
  Tap(At(0));
  EXPECT_EQ(Piece(0)->Alpha(), 1);
  EXPECT_EQ(Tray().rotateShapeIcon[0]->color().a, 0);
  EXPECT_EQ(Me().currentRotationsUsed[GameMode::Challenge], 1);
}

// ---- power-ups ----

TEST_F(BlockDragTest, NoPiecesAreTakenOrSoldWhereNoneWouldFit) {
  Rows chequered;
  // Each free cell has blocks on all its sides, so there is no room for a square.
  for (int row = 0; row < 9; ++row) chequered.push_back(row % 2 ? "b.b.b.b.b" : ".b.b.b.b.");
  Play(LevelOf(chequered, {kSquare, kSquare, kSquare}), 500);
  EXPECT_EQ(Text("NoSpace"), "NO MORE SPACE (TAP HERE TO END)");
  Drag(At(0), PlaceOf("Trash"));
  Do("until \"New pieces won't fit here either. A bomb makes room!\"");
  EXPECT_TRUE(Piece(0));
  // A refused trash must not use up the free one.
  EXPECT_EQ(Text("Trash"), "FREE");
  Wait(4);

  // Without this block, columns 0 to 2 of the first row and the cell below the middle one form a
  // free patch of four cells.
  Game().CellAt(0, 1)->ClearCell(false, 0, false);
  Drag(At(0), PlaceOf("Trash"));
  EXPECT_TRUE(Piece(0) && Piece(1) && Piece(2)) << "one trash brings all new ones";
  EXPECT_FALSE(Tray().IsStuck());
  EXPECT_EQ(Coins(), 500) << "the first is free";
}

TEST_F(BlockDragTest, TheFirstTrashIsFreeTheNextIsPaidTheThirdOpensTheStore) {
  Play(LevelOf({}, {kRow2, kRow3, kRow4}), 70);
  EXPECT_EQ(Text("Trash"), "FREE");
  Drag(At(0), PlaceOf("Trash"));
  EXPECT_FALSE(Piece(0));
  EXPECT_EQ(Coins(), 70);
  EXPECT_EQ(Text("Trash"), "60");

  // The can may also be dragged to the piece instead of the piece to the can. Slot1 is the slot
  // just emptied, so nothing is taken and nothing paid.
  Drag(PlaceOf("Trash"), CanOver("Slot1"));
  EXPECT_EQ(Coins(), 70) << "an empty slot";
  // Slot3 is slot 2 of the tray. This one costs 60, which leaves 10 of the 70 coins.
  Drag(PlaceOf("Trash"), CanOver("Slot3"));
  EXPECT_FALSE(Piece(2));
  // Both the emptied slot and the payment have to outlive the process.
  Kill();
  Resume();
  EXPECT_FALSE(Piece(2));
  EXPECT_EQ(Coins(), 10);

  // Ten coins do not pay for a third, so the piece stays and a store opens.
  Drag(At(1), PlaceOf("Trash"));
  EXPECT_TRUE(Piece(1));
  EXPECT_TRUE(Until([] { return Sees("WGStoreProxy") || Sees("GameStore"); }));
}

TEST_F(BlockDragTest, TheCanThatIsLetGoOnItsOwnButtonTakesNothing) {
  Play(LevelOf({}, {kRow2, kRow3, kNone}));
  // A short slip of the finger on the button is no use of the can.
  Drag(PlaceOf("Trash"), PlaceOf("Trash") + Vec2{0, 30});
  EXPECT_TRUE(Piece(0));
  EXPECT_EQ(Text("Trash"), "FREE");
}

TEST_F(BlockDragTest, LeavingTheAppWithTheCanOverAPieceLeavesThePiecePlayable) {
  Play(LevelOf({}, {kRow2, kRow3, kNone}));
  Press(PlaceOf("Trash"));
  MoveTo(CanOver("Slot1"));
  Wait(0.2);
  World::Pause(true);
  World::Pause(false);
  Feed(RawInput::kCancel, {});  // no frame runs while the app is away
  Wait(0.5);
  EXPECT_EQ(Text("Trash"), "FREE");
  Lay(0, 0, 0);
  EXPECT_EQ(Row(0), "bb.......");
}

TEST_F(BlockDragTest, TheBombClearsAroundItsCellButNoLines) {
  Play(LevelOf({".bb......", "Sob......"}, {kRow2, kNone, kNone},
               {{ClearRows, 9}, {ClearJellies, 2}, {RemoveBlocks, 9, Color1}}));
  // The bomb covers three by three cells and its middle counts. With the corner at (-1, 0) the
  // middle is (0, 1), where a block lies.
  LayPowerup("Bomb", -1, 0);
  EXPECT_EQ(Coins(), 100) << "not on a block";
  // Here the middle is free but there is nothing around it to clear.
  LayPowerup("Bomb", 5, 5);
  EXPECT_EQ(Coins(), 100) << "not for nothing";
  // The middle is (0, 0). The blast takes the block at (0, 1), cracks the stone at (1, 0) and
  // removes the dot at (1, 1), while column 2 is out of reach.
  LayPowerup("Bomb", -1, -1);
  EXPECT_EQ(Row(0) + Row(1), "..b......s.b......");
  EXPECT_EQ((std::vector{Progress(0), Progress(1), Progress(2)}), (std::vector{0, 1, 1}));
  EXPECT_EQ(Coins(), 40);
}

TEST_F(BlockDragTest, TheRainbowBlockFillsAGapAndCanBeUsedAgain) {
  Play(LevelOf({"bbbb.bbbb"}, {kRow2, kNone, kNone}, {{RemoveBlocks, 9, Color2}}), 120);
  // This fills the gap, and the whole row goes. The second use lands on the emptied row and stays
  // there, and the two cost all 120 coins.
  LayPowerup("Rainbow", 0, 4);
  LayPowerup("Rainbow", 0, 0);
  EXPECT_EQ(Row(0), "*........");
  // The row held no block of Color2, so the one counted is the rainbow block, which stands for the
  // goal's colour.
  EXPECT_EQ(Progress(0), 1);
  EXPECT_EQ(Coins(), 0);
  Tap("Rainbow");
  Wait(0.5);
  EXPECT_EQ(Text("TKQPowerupInfoPopup/Card/Title"), "RAINBOW BLOCK");
}

TEST_F(BlockDragTest, AGiftIsFreeAndABombFitsASealedHole) {
  Rows rows(9, "_________");
  // A ring of blocks around the free cell (4, 4). The bomb's middle goes there, though the other
  // eight cells that it covers are taken.
  rows[3] = rows[5] = "__.bbb.__";
  rows[4] = "___b.b___";
  Play(LevelOf(rows, {-100, kSquare, kNone}), 0);
  EXPECT_TRUE(Piece(0)->Placeable);
  Lay(0, 3, 3);
  EXPECT_EQ(Row(4), "___...___");
  EXPECT_EQ(Me().levelPowerupFreeUsed, 1);
}

}  // namespace Tessarock
