/*
 * Checks what the tray deals and whether the shapes and generated levels are sound. The first
 * tests ask the spawner directly for ids and colours on a board set up by Play. The shape test
 * copies each entry of the reference data and measures it. The last test enters no scene: it
 * builds board and tray under the test's root and plays a hundred generated levels with random
 * legal moves, checking the board and its saved copy between moves.
 */
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "games/blocks/board/GameReferenceData.h"
#include "tests/games/blocks/board/BoardTest.h"

#include <set>

namespace Tessarock {

using BlockDealTest = BoardTest;

TEST_F(BlockDealTest, EachShapeAndColourComesThreeTimesInARound) {
  Play(LevelOf({}, {kRow2}));
  const std::vector<int>& allowed = Econ().allowedShapeIdsChallengeModeFtux;
  // The first argument asks for the easy mode or not. Three times the number of allowed shapes is
  // exactly enough for each to come three times, whatever their order.
  const std::vector<int> shapes = Tray().GetRandomShapeIds(false, 3 * int(allowed.size()));
  for (const int id : allowed) EXPECT_EQ(std::ranges::count(shapes, id), 3) << id;
  // Eighteen colours leave room for six at three each.
  const std::vector<BlockColorType> colors = Tray().GetRandomColorTypes(18);
  for (const auto color : BlockColor::STANDARD_REGULAR_COLORS)
    EXPECT_EQ(std::ranges::count(colors, color), 3);
}

TEST_F(BlockDealTest, EasyModeDealsWhatFitsAtOnce) {
  Rows rows(9, "_________");
  // Four free cells, in two pairs parted by a hole: two pieces of two cells use them up, so the
  // deal has to take account of the pieces it has already chosen.
  rows[0] = ".._..____";
  Play(LevelOf(rows, {kRow2}));
  EXPECT_EQ(Tray().GetRandomShapeIds(true, 3), (std::vector<int>{kRow2, kRow2, kSingle}));
  // The dealer may try its pieces out, but the board itself has to stay as it was.
  EXPECT_TRUE(Game().CellAt(0, 0)->CanBeFilled());
}

TEST_F(BlockDealTest, GiftsComeOnlyForASealedHole) {
  // At these chances the counts below are expected to be none or all three, so the result does not
  // hang on luck.
  Econ().bombBlockAPChance = Econ().rainbowBlockAPChance = 50;
  const auto gifts = [](bool easy) {
    // Gifts have negative shape ids, ordinary shapes start at 0.
    return std::ranges::count_if(Tray().GetRandomShapeIds(easy, 3), [](int id) { return id < 0; });
  };
  Play(LevelOf({".b......."}, {kRow2}));
  EXPECT_EQ(gifts(false), 0);
  // The corner cell already has a block on its right. The stone below it closes the last open
  // side, and it becomes a sealed hole.
  Game().CellAt(1, 0)->AddBlockStone();
  EXPECT_EQ(gifts(false), 3);
  EXPECT_EQ(gifts(true), 0);
}

TEST_F(BlockDealTest, AllShapesDifferAndStandWhereTheirNamesSay) {
  std::set<std::string> seen;
  for (const ShapeBlockSpawn& entry : GameReferenceData::Instance()->shapeBlockList().ShapeBlocks) {
    // The set grows by one for each new shape, so this checks two things: the ids run from 0
    // without a gap, and no earlier shape looked the same. A double would leave the set too small
    // for the next id.
    EXPECT_EQ(entry.BlockID, int(seen.size()));
    auto* const piece = SceneObject::Copy(entry.shapeBlock, root_)->Get<FillShapeInfo>();
    piece->InitBlockList();
    std::string names;
    for (const ShapeBlock& block : piece->ShapeBlocks) {
      // Rows count downwards while y grows upwards in the scene, hence the changed sign below.
      const Vec2 way = Vec2{float(block.columnID), float(block.rowID)} - piece->Middle();
      EXPECT_EQ(block.block->position(), (Vec2{way.x, -way.y} * block.block->size()))
          << entry.BlockID;
      // The names of the blocks strung together serve as the shape's identity.
      names += block.block->name();
    }
    seen.insert(names);
  }
  EXPECT_EQ(seen.size(), 31u);
}

// Without a screen, so that no window opens between the levels.
TEST_F(BlockDealTest, GeneratedLevelsStaySoundUnderRandomMoves) {
  constexpr int kLevels = 100;
  // GamePlay is made by hand here and given the layer that it needs, before the board and the tray
  // are added.
  root_->Add<GamePlay>()->floatingShapesLayer = root_;
  Resources::Make("games/blocks/board/Board", root_);
  Resources::Make("games/blocks/board/Tray", root_);
  // Makes one random legal move out of all that exist, and returns false if there is none.
  const auto layAnywhere = [] {
    std::vector<std::pair<int, Cells>> moves;
    Cells cells;
    for (int slot = 0; slot < 3; ++slot) {
      ShapeInfo* const piece = Piece(size_t(slot));
      // Tries each piece in four headings. An empty slot ends the loop at once, because the piece
      // is tested before it is used.
      for (int turns = 0; piece && turns < 4; ++turns, piece->RotateShape(true, true))
        for (const GridCell* const cell : Game().cellGrid)
          if (Game().CheckShapeCanPlace(*cell, piece, cells)) moves.emplace_back(slot, cells);
    }
    if (moves.empty()) return false;
    // A move keeps its own copy of the cells, as the list that CheckShapeCanPlace fills is used
    // again for the next try.
    const auto& [slot, taken] = Random().Pick(moves);
    // The drag is left out: the cells are filled, the piece is taken from the tray, and then the
    // board is checked, so that full lines go and the tray is judged without the piece that was
    // laid.
    for (GridCell* const cell : taken) cell->AddBlockColorFill(Color3);
    Tray().DestroyShape(slot);
    Game().CheckBoardStatus();
    return true;
  };

  for (int level = 21; level < 21 + kLevels; ++level) {
    SCOPED_TRACE(level);
    Me().SetLevel(level);
    Game().Init(GameMode::Challenge);
    Frame();
    // A level whose goals were all met from the start could not be played.
    ASSERT_TRUE(std::ranges::any_of(Game().currentLevel->goals, &Goal::left));
    // The move comes first, so the checks below run just while the game goes on. After the move
    // that ends it there need not be a saved game to compare.
    while (layAnywhere() && Game().IsRunning()) {
      Cells line;
      // No full line may be left standing after a move.
      for (int i = 0; i < 9; ++i)
        ASSERT_FALSE(Game().IsRowCompletelyFilled(i, line) ||
                     Game().IsColumnCompletelyFilled(i, line));
      // The saved game has to keep up with each move, not just with leaving the scene.
      ASSERT_EQ(*GameProgressManager::LoadSavedGame(GameMode::Challenge), *Game().currentLevel);
    }
  }
}

}  // namespace Tessarock
