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
#include <utility>

using KVQ::Tilewhirl::ZVTMainController;

static double ThreadSeconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// Each of the frames after `action` counts with its median over all rounds, so that a busy machine
// does not decide which is the longest.
static void FramesAfter(benchmark::State& state, void (*action)()) {
  const LogCapture quiet;
  const auto renderer = Renderer::Open({.width = 1080, .height = 1920, .hidden = true});
  World::Reset();
  Screen::Start();
  Content::Open();
  App::SetGame(WordGames::GameNames::Tilewhirl);
  MetaGame().SetPlayerLevel(300);
  Scenes::Load("Game");
  for (int i = 0; i < 120; ++i) World::Frame(1.0 / 60);  // art and letters are loaded once

  std::vector<std::vector<double>> frames(15);
  for (auto _ : state) {
    double start = ThreadSeconds();
    action();
    for (std::vector<double>& times : frames) {
      World::Frame(1.0 / 60);
      const double end = ThreadSeconds();
      times.push_back(end - std::exchange(start, end));
    }
  }
  double longest = 0;
  for (std::vector<double>& times : frames) {
    std::ranges::sort(times);
    longest = std::max(longest, times[times.size() / 2]);
  }
  state.counters["longest_frame_ms"] = longest * 1000;
  World::Reset();
}

static void TileBoard(benchmark::State& state) {
  FramesAfter(state, [] { Scenes::Load("Game"); });
}
BENCHMARK(TileBoard)->Unit(benchmark::kMillisecond)->Iterations(21);

static void TileHint(benchmark::State& state) {
  FramesAfter(state, [] { ZVTMainController::Instance()->HintClick(true); });
}
BENCHMARK(TileHint)->Unit(benchmark::kMillisecond)->Iterations(21);
