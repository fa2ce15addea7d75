#pragma once
// A thousand levels of a mini-game's generator: each must be solvable, and made within a frame.

#include "engine/data/Random.h"
#include "engine/play/Content.h"
#include "engine/scene/World.h"

#include <benchmark/benchmark.h>
#include <ctime>

inline constexpr int kBenchLevels = 1000;

inline void OpenMinigameContent() {
  World::Reset();
  Content::Open();
  Random().Seed(1);
}

// `make` gets the level's number. The slowest is told in processor time.
template <class Make, class Check>
void MeasureLevels(benchmark::State& state, Make make, Check isSolvable) {
  std::clock_t slowest = 0;
  int number = 0, unsolvable = 0;
  for (auto _ : state) {
    const std::clock_t start = std::clock();
    const auto level = make(++number);
    slowest = std::max(slowest, std::clock() - start);
    state.PauseTiming();
    unsolvable += !isSolvable(level);
    state.ResumeTiming();
  }
  state.counters["slowest_ms"] = 1000.0 * double(slowest) / CLOCKS_PER_SEC;
  state.counters["unsolvable"] = unsolvable;
}
