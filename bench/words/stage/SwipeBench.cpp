// What a frame costs the processor in mid-level, while the finger goes round the wheel.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "engine/data/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/play/Content.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/Screen.h"
#include "engine/ui/touch/Input.h"
#include "words/input/Pan.h"

#include <algorithm>
#include <benchmark/benchmark.h>
#include <ctime>

// Processor time of the calling thread alone: waiting, and work done on other threads, do not
// count.
static double ThreadSeconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

static void FrameWhileSwiping(benchmark::State& state) {
  const LogCapture quiet;
  const auto renderer = Renderer::Open({.width = 1080, .height = 1920, .hidden = true});
  World::Reset();
  Screen::Start();
  Content::Open();
  App::SetGame(WordGames::GameNames::Lexomire);
  MetaGame().SetPlayerLevel(60);  // past all tutorials
  Scenes::Load("Game");
  // Four seconds of game time pass before anything is measured, so that loading and opening moves
  // stay out of the result.
  for (int i = 0; i < 240; ++i) World::Frame(1.0 / 60);

  constexpr int kFramesToNext = 8, kRound = 60;  // the finger is lifted once a round
  const Pan& wheel = *Pan::instance();
  const int letters = wheel.numberOfLetters();
  std::vector<double> times;
  int frame = 0;
  for (auto _ : state) {
    // Eight frames lead from one letter to the next. Frame 75 is step 15 of its round, so the
    // finger is seven eighths of the way from letter 1 to letter 2. The remainder by `letters`
    // below closes the circle.
    const int step = frame % kRound, from = step / kFramesToNext;
    const Vec2 finger =
        Lerp(wheel.LetterPosition(from % letters), wheel.LetterPosition((from + 1) % letters),
             float(step % kFramesToNext) / kFramesToNext);
    // The touch is fed before the clock starts; what is timed is the frame that follows it. Step
    // 59 lifts the finger and step 0 of the next round puts it down again.
    Input::Feed({.kind = step == 0            ? RawInput::kDown
                         : step == kRound - 1 ? RawInput::kUp
                                              : RawInput::kMove,
                 .finger = 1,
                 .at = Input::ToWindow(finger)});
    const double start = ThreadSeconds();
    World::Frame(1.0 / 60);
    times.push_back(ThreadSeconds() - start);
    state.SetIterationTime(times.back());
    ++frame;
  }
  // Sorting comes after the loop, because until then back() must be the latest frame. Afterwards
  // it is the slowest.
  std::sort(times.begin(), times.end());
  state.counters["median_ms"] = times[times.size() / 2] * 1000;
  state.counters["worst_ms"] = times.back() * 1000;
  World::Reset();
}
BENCHMARK(FrameWhileSwiping)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(600);
