// Word Fill's boards, through the level table and beyond its end.

#include "bench/minigames/Levels.h"
#include "minigames/fill/WordFillManager.h"
#include "tests/minigames/fill/Solvable.h"

using namespace KVQ::Minigames::WordFill;

static void MinigameFillLevels(benchmark::State& state) {
  OpenMinigameContent();
  WordFillManager& game = *SceneObject::Make("Fill")->Add<WordFillManager>();
  // CreateLevel leaves its result in the game object. The lambda returns it by value, so the check
  // gets a copy of its own, and making that copy counts towards the measured time.
  const auto make = [&](int number) {
    game.playerLevel = number;
    game.CreateLevel();
    return game.currentLevel;
  };
  MeasureLevels(state, make, IsSolvable);
}
BENCHMARK(MinigameFillLevels)->Iterations(kBenchLevels)->Unit(benchmark::kMicrosecond);
