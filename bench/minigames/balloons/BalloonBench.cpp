// Word Balloon's levels, from three words to twelve. `short` counts those that had to drop a word.

#include "bench/minigames/Levels.h"
#include "minigames/balloons/WordBalloonDataManager.h"
#include "minigames/balloons/WordBalloonGridGenerator.h"
#include "tests/minigames/balloons/Solvable.h"

using namespace KVQ::Minigames::WordBalloon;

static void MinigameBalloonLevels(benchmark::State& state) {
  OpenMinigameContent();
  const auto make = [&](int number) {
    const int amount = WordBalloonEcon::GetAmountOfWords(number);
    const WordBalloonLevelData level = WordBalloonGridGenerator::Instance().Generate(
        WordBalloonDataManager::GetWords(amount, false).requiredWords);
    state.counters["short"] += std::ssize(level.requiredWords) < amount;
    return level;
  };
  MeasureLevels(state, make, [](const auto& level) { return IsSolvable(level); });
}
BENCHMARK(MinigameBalloonLevels)->Iterations(kBenchLevels)->Unit(benchmark::kMicrosecond);
