// What the picture-pair game does within one frame, on its largest board: making it, and finding
// the next move after a match, which is also the hint. Both have 8 ms.

#include "app/App.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/play/Content.h"
#include "engine/scene/World.h"
#include "games/pairs/board/PairBoard.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/data/PSQDataController.h"

#include <benchmark/benchmark.h>
#include <ctime>

namespace {

using namespace KVQ::Pairsnap;

constexpr int kLateLevel = 1000;  // its board is drawn

PSQDataController& LargestBoards() {
  const LogCapture noScreenForPictures;
  World::Reset();
  Content::Open();
  App::SetGame(WordGames::GameNames::Pairsnap);
  Random().Seed(1);
  SceneObject* const home = SceneObject::Make("Pairs");
  PSQDataController& data = *home->Add<PSQDataController>();
  home->Add<PSQCollectionsManager>();
  data.staticPSQData.LevelDefinitions = {data.staticPSQData.LevelDefinitions.back()};
  Log::SetLevel(LogLevel::Error);
  return data;
}

// The mean says little about a late frame, so the slowest turn is told too, in processor time.
template <class Turn>
void Measure(benchmark::State& state, Turn turn) {
  std::clock_t slowest = 0;
  for (auto _ : state) {
    const std::clock_t start = std::clock();
    turn();
    slowest = std::max(slowest, std::clock() - start);
  }
  state.counters["slowest_ms"] = 1000.0 * double(slowest) / CLOCKS_PER_SEC;
}

void PairsMakeBoard(benchmark::State& state) {
  PSQDataController& data = LargestBoards();
  Measure(state, [&] {
    PSQLevel level = data.GetNewLevel(kLateLevel);
    PairBoard board;
    board.LayOut(level);
    board.SetTimedObject(2, false, PSQTileData::Type::Bomb);
    board.SetTimedObject(1, true, PSQTileData::Type::ChestReward);
    board.SetupCollections(3);
    benchmark::DoNotOptimize(board.validPair);
  });
}
BENCHMARK(PairsMakeBoard)->Unit(benchmark::kMicrosecond);

// Through whole levels, with the reshuffles that they need.
void PairsFindHint(benchmark::State& state) {
  PSQDataController& data = LargestBoards();
  PSQLevel level;
  PairBoard board;
  Measure(state, [&] {
    if (!board.validPair) return board.LayOut(level = data.GetNewLevel(kLateLevel));
    board.RemovePair(board.tilesIndex[board.validPair->first],
                     board.tilesIndex[board.validPair->second]);
    if (std::exchange(board.needsMovementUpdate, false)) board.LoadPathdFindingAndValidateBoard();
  });
}
BENCHMARK(PairsFindHint)->Unit(benchmark::kMicrosecond);

}  // namespace
