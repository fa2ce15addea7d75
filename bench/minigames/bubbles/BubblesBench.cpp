// The levels of Word Bubbles, through the level table and beyond its end.

#include "bench/minigames/Levels.h"
#include "minigames/bubbles/WordBubblesController.h"
#include "tests/minigames/bubbles/Solvable.h"

using namespace KVQ::Minigames::Bubbles;

static void MinigameBubblesLevels(benchmark::State& state) {
  constexpr int kBubbles = 20;
  OpenMinigameContent();
  WordBubblesController& game = *SceneObject::Make("Bubbles")->Add<WordBubblesController>();
  game.LoadCategoryData();
  game.LoadLevelData();
  const auto make = [&](int number) { return game.DrawLevel(number, kBubbles); };
  MeasureLevels(state, make, IsSolvable);
}
BENCHMARK(MinigameBubblesLevels)->Iterations(kBenchLevels)->Unit(benchmark::kMicrosecond);
