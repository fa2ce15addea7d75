// The longest frames of the letter-tile game in its largest level: while the board is made, and
// when a hint is given. Neither may take more than 8 ms.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/play/Content.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "games/tiles/play/ZVTMainController.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>
#include <functional>

using KVQ::Tilewhirl::ZVTMainController;

// Processor time in seconds; `first` counts as part of the first frame.
static double LongestFrame(int frames, const std::function<void()>& first) {
  const auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
  };
  double longest = 0;
  for (int frame = 0; frame < frames; ++frame) {
    const double start = now();
    if (frame == 0) first();
    World::Frame(1.0 / 60);
    longest = std::max(longest, now() - start);
  }
  return longest;
}

static void InTheLastLevel(benchmark::State& state, const std::function<double()>& measure) {
  const LogCapture quiet;
  const auto renderer = Renderer::Open({.width = 1080, .height = 1920, .hidden = true});
  World::Reset();
  Screen::Start();
  Content::Open();
  App::SetGame(WordGames::GameNames::Tilewhirl);
  MetaGame().SetPlayerLevel(300);
  LongestFrame(120, [] { Scenes::Load("Game"); });  // art and letters are loaded once
  double worst = 0;
  for (auto _ : state) {
    const double seconds = measure();
    state.SetIterationTime(seconds);
    worst = std::max(worst, seconds);
  }
  state.counters["worst_ms"] = worst * 1000;
  ZVTMainController::Instance()->ResetProgress();
  World::Reset();
}

static void TileBoardFrame(benchmark::State& state) {
  InTheLastLevel(state, [] { return LongestFrame(30, [] { Scenes::Load("Game"); }); });
}
BENCHMARK(TileBoardFrame)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(20);

static void TileHintFrame(benchmark::State& state) {
  InTheLastLevel(state, [] {
    return LongestFrame(10, [] { ZVTMainController::Instance()->HintClick(true); });
  });
}
BENCHMARK(TileHintFrame)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(30);
