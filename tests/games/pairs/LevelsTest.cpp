// The fixed levels, played by somebody who needs as long as a person.

#include "engine/data/Random.h"
#include "tests/games/pairs/PairsTest.h"

#include <algorithm>

namespace KVQ::Pairsnap {
namespace {

using Type = PSQTileData::Type;
using LevelsTest = PairsTest;

// Looks at one tile after the other, bombs first, until an equal one can be joined with it.
class Person {
 public:
  // Keeps a reference to the caller's level, which Wins changes as it plays, so a level is good
  // for one game and has to outlive the Person.
  explicit Person(PSQLevel& level) : level_(level) {
    board_.LayOut(level);
    board_.SetTimedObject(int(level.BombMechanic), false, Type::Bomb);
  }

  // Someone slow has a pace above 1.
  bool Wins(double pace) {
    constexpr int kBombSeconds = 90;  // as shipped
    double seconds = 0;
    while (!board_.isLevelCompleted) {
      const std::vector<int> tiles = Left();
      std::optional<std::pair<int, int>> pair;
      for (size_t looks = 0; !pair && looks < tiles.size(); ++looks) {
        // A look costs more on a full board: at pace 1 it takes 1.68 seconds among 60 tiles and
        // 0.78 among 10. Looks that find no partner are paid for as well.
        seconds += pace * (0.6 + 0.018 * double(tiles.size()));
        pair = PairOf(tiles[looks], tiles);
      }
      if (!pair) return false;
      seconds += pace * 1.8;
      for (const int tile : {pair->first, pair->second}) {
        Type& type = level_.LevelTiles[tile].type;
        // The bomb is judged after the time for joining has been added, so a pair that is found in
        // time can still be joined too late.
        if (type == Type::Bomb && seconds > kBombSeconds) return false;
        type = Type::None;
      }
      board_.RemovePair(pair->first, pair->second);
      // The exchange reads the flag and clears it in one step, so a removal that asked for a slide
      // is followed by one reload and the next round starts with the flag down.
      if (std::exchange(board_.needsMovementUpdate, false))
        board_.LoadPathdFindingAndValidateBoard();
    }
    return seconds <= level_.totalTime;
  }

 private:
  std::vector<int> Left() const {
    std::vector<int> tiles;
    for (const GridPos cell : board_.tilesIndex.Occupied())
      tiles.push_back(board_.tilesIndex[cell]);
    // The shuffle comes first and the partition is stable, so the order stays random within the
    // bombs and within the rest.
    Random().Shuffle(tiles);
    std::ranges::stable_partition(
        tiles, [this](int tile) { return level_.LevelTiles[tile].type == Type::Bomb; });
    return tiles;
  }
  std::optional<std::pair<int, int>> PairOf(int tile, const std::vector<int>& tiles) {
    const int picture = level_.LevelTiles[tile].SpriteIndex;
    for (const int other : tiles)
      if (other != tile && level_.LevelTiles[other].SpriteIndex == picture &&
          !board_.LineBetween(tile, other).empty())
        return std::pair(tile, other);
    return {};
  }

  PSQLevel& level_;
  PairBoard board_;
};

TEST_F(LevelsTest, CanBeWonInTheirTimeAndGrowHarderInWaves) {
  OpenData();
  Log::SetLevel(LogLevel::Error);
  // A fixed seed keeps the boards and the order of looking the same from run to run, so the limits
  // below do not fail by chance.
  Random().Seed(1);
  constexpr int kTries = 8;
  const int levels = int(Data().Econ().DefinedLevels.size());
  ASSERT_GE(levels, 300);
  std::vector<int> won(levels), tiles(levels);
  for (int index = 0; index < levels; ++index) {
    for (int time = 0; time < kTries; ++time) {
      // A new level for each try, because the game before has emptied the last one.
      PSQLevel level = Data().GetNewLevel(index);
      tiles[index] = int(level.LevelTiles.size());
      // The eight paces run from 0.65 to 1.35, from a quick player to a slow one.
      won[index] += Person(level).Wins(0.65 + 0.1 * time);
    }
    EXPECT_GE(won[index], kTries / 4) << "level " << index + 1;
  }
  Log::SetLevel(LogLevel::Info);

  const auto sum = [](const std::vector<int>& of, int from, int to, int step = 1) {
    int all = 0;
    for (int index = from; index < to; index += step) all += of[index];
    return all;
  };
  for (int from = 10; from < 60; from += 10)  // on each of the first days
    EXPECT_GT(sum(tiles, from, from + 10), sum(tiles, from - 10, from)) << from;
  // Neighbouring hundreds are compared, so 300 levels give two comparisons: the first with the
  // second, and the second with the third.
  for (int from = 0; from + 200 <= levels; from += 100) {
    EXPECT_LT(sum(tiles, from, from + 100), sum(tiles, from + 100, from + 200)) << from;
    EXPECT_GT(sum(won, from, from + 100), sum(won, from + 100, from + 200)) << from;
  }
  // The tenth is the largest, and the one after it a rest.
  EXPECT_GT(sum(tiles, 29, levels, 10), 1.3 * sum(tiles, 20, levels - 9, 10));
  // Index 29 is level 30, index 20 is level 21. Stopping at levels - 9 gives both sums the same
  // number of levels, 28 of each when there are 300.
  EXPECT_LT(sum(won, 29, levels, 10), sum(won, 20, levels - 9, 10));
  EXPECT_GT(sum(won, 0, levels), levels * kTries * 0.85) << "few need help";
}

}  // namespace
}  // namespace KVQ::Pairsnap
