// What the block puzzle does within one frame. Dealing and checking the tray, and a whole move with
// its save, have 8 ms each.

#include "app/App.h"
#include "app/player/Player.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/play/Content.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/pieces/BlockShapeSpawner.h"

#include <benchmark/benchmark.h>
#include <climits>
#include <ctime>

namespace {

using namespace Tessarock;

// The first level: a whole board, in easy mode.
GamePlay& StartGame() {
  const LogCapture noScreenForPictures;
  World::Reset();
  Content::Open();
  App::SetGame(WordGames::GameNames::Timberlyn);
  Random().Seed(1);
  SceneObject* const home = SceneObject::Make("Blocks");
  GamePlay& game = *home->Add<GamePlay>();
  Resources::Make("games/blocks/board/Board", home);
  Resources::Make("games/blocks/board/Tray", home);
  game.Init(GameMode::Challenge);
  game.currentLevel->goals = {{Goal::GoalType::ClearRows, INT_MAX}};
  World::Frame(0.1);
  Log::SetLevel(LogLevel::Error);
  return game;
}

// The mean says little about a late frame, so the slowest turn is told too, in processor time.
template <class Prepare, class Turn>
void Measure(benchmark::State& state, Prepare prepare, Turn turn) {
  std::clock_t slowest = 0;
  for (auto _ : state) {
    state.PauseTiming();
    World::Frame(0.1);
    prepare();
    state.ResumeTiming();
    const std::clock_t start = std::clock();
    turn();
    slowest = std::max(slowest, std::clock() - start);
  }
  state.counters["slowest_ms"] = 1000.0 * double(slowest) / CLOCKS_PER_SEC;
}

// The worst case: on a chequered board nothing fits, so easy mode uses up all its tries.
void BlocksDeal(benchmark::State& state) {
  for (GridCell* const cell : StartGame().cellGrid)
    if (cell->cellId % 2 == 1) cell->AddBlockColorFill(BlockColorType::Color1);
  BlockShapeSpawner& tray = *BlockShapeSpawner::Instance();
  Measure(
      state, [&] { tray.DestroyShapes(); },
      [&] {
        tray.FillShapeContainer();
        tray.CheckIfAvailableShapesArePlaceable();
      });
}
BENCHMARK(BlocksDeal)->Unit(benchmark::kMicrosecond)->Iterations(300);

// Three rows and three columns clear, new pieces come, the game is saved.
void BlocksMove(benchmark::State& state) {
  GamePlay& game = StartGame();
  Measure(
      state,
      [&] {
        for (GridCell* const cell : game.cellGrid)
          if (cell->rowId < 3 || cell->columnId < 3)
            cell->AddBlockColorFill(BlockColorType::Color1);
        BlockShapeSpawner::Instance()->DestroyShapes();
      },
      [&] { game.CheckBoardStatus(); });
}
BENCHMARK(BlocksMove)->Unit(benchmark::kMicrosecond)->Iterations(300);

}  // namespace
