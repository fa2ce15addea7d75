// Lines, slides and whole boards, without a screen.

#include "engine/data/Random.h"
#include "engine/ui/Sprites.h"
#include "tests/games/pairs/PairsTest.h"

#include <set>

namespace KVQ::Pairsnap {
namespace {

using RulesTest = PairsTest;
using Cells = std::vector<GridPos>;
using Type = PSQTileData::Type;

PSQPathFinding With(int width, int height, const Cells& tiles) {
  TileGrid grid(width, height);
  // Zero or more marks a cell as taken, and the value is the number of its tile. The path search
  // needs to know only that something is there, so 0 does for all.
  for (const GridPos tile : tiles) grid[tile] = 0;
  PSQPathFinding rules;
  rules.LoadBoard(grid);
  return rules;
}

// Letters are pictures, dots are tiles that are gone.
PSQLevel LevelOf(const std::vector<std::string>& rows) {
  PSQLevel level;
  level.LevelDefinition.Height = int(rows.size());
  level.LevelDefinition.Width = int(rows[0].size());
  // Tiles are numbered row by row from zero, so in rows of six, tile 42 is the first of the eighth
  // row. The width comes from the first row, so the rows must be equally long.
  for (const char picture : Join(rows, "")) {
    // The code of the letter serves as the picture, so equal letters make pairs. A dot also gets
    // its tile, marked as removed, which keeps the numbering whole.
    level.LevelTiles.emplace_back().SpriteIndex = picture;
    level.LevelTiles.back().IsRemoved = picture == '.';
  }
  return level;
}

// The rule as a player would say it, by trying every way.
bool CanJoin(const TileGrid& grid, GridPos at, GridPos to, int pieces = 3) {
  // Counts the straight pieces that may still be drawn. Three pieces allow two turns, and the
  // count also ends the recursion.
  if (pieces == 0) return false;
  for (const GridPos step : PairBoard::adjacentPos) {
    for (GridPos cell = at + step;
         cell.x >= 0 && cell.y >= 0 && cell.x < grid.width && cell.y < grid.height;
         cell = cell + step) {
      // The goal is itself a tile, so it has to be recognised before the test for a tile in the
      // way.
      if (cell == to) return true;
      if (grid[cell] >= 0) break;
      // Tries a turn at each free cell on the way. The empty border of the grid counts as free, so
      // a line may run round the outside.
      if (CanJoin(grid, cell, to, pieces - 1)) return true;
    }
  }
  return false;
}

// Holds back the log below errors while it lives. The destructor also runs when a failed ASSERT
// leaves the test early, so the tests after it log again.
class Quiet {
 public:
  Quiet() { Log::SetLevel(LogLevel::Error); }
  ~Quiet() { Log::SetLevel(LogLevel::Info); }
};

TEST(PathTest, FindsTheLinesOfTheRule) {
  auto row = With(5, 3, {{1, 1}, {2, 1}, {3, 1}});
  EXPECT_EQ(row.ValidatePath({1, 1}, {2, 1}), (Cells{{1, 1}, {2, 1}}));
  // The tile at 2,1 is in the way, so the line goes round it through the empty row 0, with two
  // turns.
  EXPECT_EQ(row.ValidatePath({1, 1}, {3, 1}), (Cells{{1, 1}, {1, 0}, {2, 0}, {3, 0}, {3, 1}}));
  EXPECT_EQ(row.ValidatePath({1, 1}, {1, 1}), Cells{});
  EXPECT_FALSE(row.FindPaths({{1, 1}}));

  auto oneWay = With(7, 5, {{1, 1}, {3, 1}, {1, 2}, {2, 3}, {4, 3}});
  // The search depends on the end it starts from: it finds nothing from 1,1 but from 4,3 goes up,
  // left and down to the same tile. A caller that needs a sure answer cannot rely on one call.
  EXPECT_EQ(oneWay.ValidatePath({1, 1}, {4, 3}), Cells{});
  EXPECT_EQ(oneWay.ValidatePath({4, 3}, {1, 1}),
            (Cells{{4, 3}, {4, 2}, {4, 1}, {4, 0}, {3, 0}, {2, 0}, {1, 0}, {1, 1}}));
}

TEST(PathTest, ChoosesThePairThatIsNotWalledIn) {
  const Cells picture = {{2, 2}, {8, 2}, {2, 5}, {5, 5}};
  Cells tiles = picture;
  // Puts tiles on the sides of the first two pictures, so no line can leave them. The other two,
  // in row 5, remain as the one possible pair.
  for (const GridPos step : PairBoard::adjacentPos)
    tiles.insert(tiles.end(), {picture[0] + step, picture[1] + step});
  auto rules = With(11, 7, tiles);
  std::array order{0, 1, 2, 3};
  do {
    const auto pair = rules.FindPaths(
        {picture[order[0]], picture[order[1]], picture[order[2]], picture[order[3]]});
    ASSERT_TRUE(pair);
    // The sum is the same in either order of the pair. Here it is 7,10, which no other two of the
    // four cells give.
    EXPECT_EQ(pair->first + pair->second, picture[2] + picture[3]);
  } while (std::ranges::next_permutation(order).found);
}

TEST(PathTest, SlidesToEverySide) {
  // The outermost cells are a border, so tiles stay within x 1 to 3 and y 1 to 4. A direction of
  // 0,1 moves them to smaller y, which is up, while 1,0 moves them to larger x.
  const std::pair<GridPos, Cells> cases[] = {{{0, 1}, {{2, 1}, {2, 2}}},
                                             {{0, -1}, {{2, 3}, {2, 4}}},
                                             {{1, 0}, {{3, 2}, {3, 4}}},
                                             {{-1, 0}, {{1, 2}, {1, 4}}}};
  for (const auto& [direction, places] : cases) {
    TileGrid grid(5, 6);
    grid[{2, 2}] = 7;
    grid[{2, 4}] = 3;
    // The result counts the tiles that moved. Downwards it is 1, because the tile at 2,4 already
    // lies at the bottom. A second slide finds nothing to move and gives 0.
    EXPECT_EQ(PSQPathFinding::PerformMovement(grid, direction), direction.y < 0 ? 1 : 2);
    EXPECT_EQ(grid.Occupied(), places);
    EXPECT_EQ(grid[places[0]], 7);
    EXPECT_EQ(PSQPathFinding::PerformMovement(grid, direction), 0);
  }
}

TEST_F(RulesTest, TakesAPairThatTheSearchMissesFromBothEnds) {
  PSQLevel level =
      LevelOf({".ba...", "...b..", "..b...", "...b..", "b.....", ".....b", "....b.", "a....."});
  PairBoard board;
  board.LayOut(level);
  const std::vector<GridPos> line = board.LineBetween(2, 42);
  // From 3,1 the line takes 4 steps right into the border, 7 down and 6 left. With the first cell
  // that makes 18.
  ASSERT_EQ(line.size(), 18u);  // round the right side
  EXPECT_EQ(line.front(), (GridPos{3, 1}));
  EXPECT_EQ(line.back(), (GridPos{1, 8}));
  EXPECT_EQ(board.LineBetween(42, 2).size(), 18u);
}

TEST_F(RulesTest, EveryLegalPairIsTakenInBothOrdersAndNoOther) {
  const Quiet quiet;
  int legal = 0;
  for (int round = 0; round < 240; ++round) {
    // Boards of 8 by 10 and 6 by 8 take turns, with one picture throughout, so that the shape
    // alone decides. The chance of a gap goes from 0.3 to 0.9 over seven rounds, from crowded
    // boards to nearly empty ones.
    std::vector<std::string> rows(round % 2 ? 8 : 10, std::string(round % 2 ? 6 : 8, 'a'));
    for (std::string& row : rows)
      for (char& tile : row)
        if (Random().Chance(0.3 + round % 7 * 0.1)) tile = '.';
    PSQLevel level = LevelOf(rows);
    PairBoard board;
    board.LayOut(level);
    const Cells tiles = board.tilesIndex.Occupied();
    for (const GridPos from : tiles) {
      for (const GridPos to : tiles) {
        if (from == to) continue;
        const Cells line = board.LineBetween(board.tilesIndex[from], board.tilesIndex[to]);
        // The plain search by trying is the measure. A line too many fails here just as one too
        // few does.
        ASSERT_EQ(!line.empty(), CanJoin(board.tilesIndex, from, to))
            << ToText(from) << " to " << ToText(to) << "\n"
            << Join(rows, "\n");
        if (line.empty()) continue;
        ++legal;
        ASSERT_EQ(CellPair(line.front(), line.back()), CellPair(from, to));
      }
    }
  }
  // Makes sure that the boards offered enough pairs for the comparison to mean something.
  EXPECT_GT(legal, 20'000);
}

TEST_F(RulesTest, AThousandBoardsOfEveryMechanicCanBeCleared) {
  OpenData();
  const Quiet quiet;
  for (const PSQMovementMechanic mechanic : ValuesOf<PSQMovementMechanic>()) {
    for (int index = 0; index < 1000; ++index) {
      PSQLevel level = Data().GetNewLevel(index);
      // Set before the board is laid out, so that each mechanic gets the same thousand level
      // numbers, whatever mechanic the level came with.
      level.MovementMechanic = mechanic;
      PairBoard board;
      board.LayOut(level);
      for (size_t left = level.LevelTiles.size(); left > 0; left -= 2) {
        // After every removal, and the slide it may bring, the board must have found a further
        // move by itself.
        ASSERT_TRUE(board.validPair) << board.TilesToString();
        const int first = board.tilesIndex[board.validPair->first];
        const int second = board.tilesIndex[board.validPair->second];
        ASSERT_EQ(level.LevelTiles[first].SpriteIndex, level.LevelTiles[second].SpriteIndex);
        // Asked with the ends exchanged, since a player may tap the tiles in either order.
        ASSERT_FALSE(board.LineBetween(second, first).empty());
        board.RemovePair(first, second);
        if (std::exchange(board.needsMovementUpdate, false))
          board.LoadPathdFindingAndValidateBoard();
      }
      ASSERT_TRUE(board.isLevelCompleted);
      ASSERT_EQ(board.tilesIndex.Occupied(), Cells{});
    }
  }
}

TEST_F(RulesTest, ABoardWithoutAMoveNeverHangs) {
  const Quiet quiet;
  PairBoard board;
  for (int round = 0; round < 40; ++round) {  // one pair among single tiles: shuffling seldom helps
    // Only x occurs twice, and tiles surround both, so the board has no move at first and has to
    // be shuffled.
    PSQLevel level = LevelOf(
        {"0123456789", "AxBCDEFGHI", "JKLMNOPQRS", "TUVWXYZabc", "defghijkxl", "mnopqrstuv"});
    board.LayOut(level);
    ASSERT_TRUE(board.shuffleUpdate && board.validPair);
    const auto [from, to] = *board.validPair;
    EXPECT_TRUE(CanJoin(board.tilesIndex, from, to));
    for (const GridPos cell : {from, to})
      EXPECT_EQ(level.LevelTiles[board.tilesIndex[cell]].SpriteIndex, 'x');
    // The grid and the tiles each keep the positions. After a shuffle, the place that a tile names
    // must still hold that tile.
    for (int tile = 0; tile < 60; ++tile)
      ASSERT_EQ(board.tilesIndex[level.LevelTiles[tile].location], tile);
  }
  // Three single tiles can never make a pair, so the level counts as completed instead of being
  // shuffled without end.
  PSQLevel singles = LevelOf({"ab", "c."});
  board.LayOut(singles);
  EXPECT_TRUE(board.isLevelCompleted);
}

TEST_F(RulesTest, FourDirectionsTurnBeforeTheFirstSlide) {
  PSQLevel level = LevelOf({"aab", "cbc"});
  level.MovementMechanic = PSQMovementMechanic::FOUR_DIRECTIONS;
  level.directionIndex = 3;
  PairBoard board;
  board.LayOut(level);
  board.RemovePair(0, 1);
  // Tile 3 is the c below the first a. With both a's gone it slides from 1,2 to 1,1.
  EXPECT_EQ(level.LevelTiles[3].location, (GridPos{1, 1})) << "up";
  EXPECT_TRUE(board.IsLocked());
}

TEST_F(RulesTest, TimedObjectsKeepAwayFromTheEdgeAndFromEasyPairs) {
  PSQLevel level = LevelOf({"abcd", "effa", "bgcd", "eggg"});
  PairBoard board;
  board.LayOut(level);
  // Two are wanted but one tile fits. Of the inner tiles 5, 6, 9 and 10, the two f lie side by
  // side and the g at 9 touches another g, which leaves the c at 10.
  EXPECT_EQ(board.SetTimedObject(2, true, Type::ChestReward), std::vector{10});
  EXPECT_EQ(level.LevelTiles[10].type, Type::ChestReward);
  EXPECT_TRUE(log_.Has("Not enought available tiles to place 2 ChestReward"));
  // The result lists the tiles that came into question, not the one bomb placed. With the edge
  // allowed, 16 less two f, four g and the chest leaves 9.
  EXPECT_EQ(board.SetTimedObject(1, false, Type::Bomb).size(), 9u) << "all but f, g and the chest";
}

TEST_F(RulesTest, TheContentHoldsWhatLevelsNeed) {
  OpenData();
  std::set<std::string> pictures;
  for (const PSQImageSet& set : Data().ImageSets()) {
    for (const std::string& sprite : set.Sprites) {
      EXPECT_TRUE(Sprites::Has(sprite)) << sprite;
      pictures.insert(sprite);
    }
    EXPECT_TRUE(PSQCollectionsManager::GetBackground(set.Index));
    EXPECT_TRUE(PSQCollectionsManager::GetMaskedBackground(set.Index));
  }
  // A set drops repeated names, so a picture shared by two image sets would make the count too
  // small.
  EXPECT_EQ(pictures.size(), Data().ImageSets().size() * 24);

  std::set<int> sets;
  for (int index = 0; index < 200; ++index) {
    const PSQLevel level = Data().GetNewLevel(index);
    if (index % Collections().count() == 0) sets.clear();
    EXPECT_TRUE(sets.insert(level.imageSetIndex).second) << "each set once in a round";
    EXPECT_EQ(std::ssize(level.LevelTiles),
              level.LevelDefinition.Width * level.LevelDefinition.Height);
    EXPECT_EQ(level.collectionItems, index >= 4);
    std::map<int, int> tiles;
    for (const PSQTileData& tile : level.LevelTiles) ++tiles[tile.SpriteIndex];
    // Pictures come in fours: a board of 36 tiles must have nine groups of four.
    EXPECT_EQ(std::ranges::count_if(tiles, [](auto& group) { return group.second == 4; }),
              std::ssize(level.LevelTiles) / 4);
  }
}

TEST_F(RulesTest, AFullCollectionBringsTwoMoreSetsIntoPlay) {
  OpenData();
  App::Player()->SetLevel(5);
  const auto seen = [] {
    std::set<int> sets;
    for (int round = 0; round < 40; ++round) sets.insert(Data().GetNewImageSet().Index);
    return int(sets.size());
  };
  for (int full = 0; full < Collections().count(); ++full) {
    // One set is in play at first, then 3, then 5, until there are no more. Forty draws are made
    // so that a set in play is hardly missed.
    EXPECT_EQ(seen(), std::min(1 + 2 * full, Collections().count()));
    Collections().CollectCollectionCompleted(full);
  }
}

TEST_F(RulesTest, NewPicturesAreTheOldOnesRenamed) {
  OpenData();
  App::Player()->SetLevel(12);  // with one set in play
  PSQLevel level = Data().GetNewLevel(11);
  // With a tile to collect on the board, the new picture of that tile must belong to the
  // collection of the new set, which is checked after each change.
  level.LevelTiles[5].type = Type::Collection;
  for (int round = 0; round < 40; ++round) {
    const PSQLevel before = level;
    Data().ChangeImageSet(level);
    EXPECT_NE(level.imageSetIndex, before.imageSetIndex);
    EXPECT_GE(
        Collections().GetCollection(level.imageSetIndex)->GetItems(level.LevelTiles[5].SpriteIndex),
        0);
    std::set<std::pair<int, int>> renamed;
    std::set<int> names;
    for (size_t i = 0; i < level.LevelTiles.size(); ++i) {
      renamed.emplace(before.LevelTiles[i].SpriteIndex, level.LevelTiles[i].SpriteIndex);
      names.insert(level.LevelTiles[i].SpriteIndex);
    }
    // An old picture that got two new names would make too many pairs here. Two old pictures that
    // got the same name would make fewer names than pairs. Together the checks show that matching
    // tiles still match and no others do.
    EXPECT_EQ(renamed.size(), level.LevelTiles.size() / 4);
    EXPECT_EQ(names.size(), renamed.size());
  }

  for (const int item : Collections().GetCollection(0)->itemIndexes)  // then three are in play
    Collections().CollectItem(0, item);
  Collections().CollectCollectionCompleted(0);
  for (int round = 0; round < 40; ++round) {
    Data().ChangeImageSet(level);
    // Set 0 is full and paid for, so a level with a tile to collect must not change to it, though
    // it is still in play.
    EXPECT_NE(level.imageSetIndex, 0) << "there is nothing to collect";
  }
}

}  // namespace
}  // namespace KVQ::Pairsnap
