// What the pet-rescue board does within one frame: dealing a level, checking a selection, asking
// for any word, and finding a hint. Each has 8 ms.

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/play/Content.h"
#include "engine/scene/World.h"
#include "games/rescue/levels/PWQLevelData.h"

#include <benchmark/benchmark.h>
#include <ctime>

namespace {

using namespace Pawlexa;

// Seven columns of seven: as large as a board gets, with a bought column.
constexpr LevelBounds kLargest{7, 7, 7, 7, 3, 3, 5, 5, 0, 11, 70, 15, 15, 8};

// The mean says little about a late frame, so the slowest turn is told too, in processor time.
template <class Turn>
void Measure(benchmark::State& state, Turn turn) {
  World::Reset();
  Content::Open();
  Log::SetLevel(LogLevel::Error);
  Random().Seed(1);
  const WordBook& words = ShippedWords();
  std::clock_t slowest = 0;
  for (auto _ : state) {
    const std::clock_t start = std::clock();
    benchmark::DoNotOptimize(turn(words));
    slowest = std::max(slowest, std::clock() - start);
  }
  state.counters["slowest_ms"] = 1000.0 * double(slowest) / CLOCKS_PER_SEC;
}

void RescueDealLevel(benchmark::State& state) {
  Measure(state, [](const WordBook& words) {
    PWQLevelData level = PWQLevelData::CreateRandom(101, kLargest);
    level.InitializeLetterData(false, words);
    return level.CharCount(false);
  });
}
BENCHMARK(RescueDealLevel)->Unit(benchmark::kMicrosecond);

// The next three are at their worst: they go through all words in vain.
void RescueCheckWord(benchmark::State& state) {
  Measure(state, [](const WordBook& words) { return words.IsWord("AEINRSTLE"); });
}
BENCHMARK(RescueCheckWord)->Unit(benchmark::kMicrosecond);

void RescueNoMoreWords(benchmark::State& state) {
  Measure(state,
          [](const WordBook& words) { return words.TryFormWord(CountLetters("rstlndchm")); });
}
BENCHMARK(RescueNoMoreWords)->Unit(benchmark::kMicrosecond);

void RescueFindHint(benchmark::State& state) {
  LetterCounts pool;
  pool.fill(2);
  Measure(state,
          [&](const WordBook& words) { return words.TryWordHint(CountLetters("qzxj"), pool); });
}
BENCHMARK(RescueFindHint)->Unit(benchmark::kMicrosecond);

}  // namespace
