// Word Snake's tracks, of up to a hundred rows of words.

#include "bench/minigames/Levels.h"
#include "tests/minigames/blocksnake/Solvable.h"

using namespace KVQ::Minigames::SnackBlock;

static void MinigameSnakeTracks(benchmark::State& state) {
  OpenMinigameContent();
  const auto make = [](int number) { return MakeTrack(1 + number % 100, number % 7 == 0); };
  MeasureLevels(state, make, [](const Track& track) { return IsSolvable(track); });
}
BENCHMARK(MinigameSnakeTracks)->Iterations(kBenchLevels)->Unit(benchmark::kMicrosecond);
