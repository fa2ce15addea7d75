#pragma once
// What drawing costs the processor. Only the time of this thread in the calls themselves counts:
// neither other programs nor the painting threads of the graphics driver.

#include "engine/draw/Renderer.h"

#include <benchmark/benchmark.h>
#include <ctime>

inline double ProcessorSeconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

template <class Frame>
void TimeDrawing(benchmark::State& state, Renderer& renderer, Frame frame) {
  for (auto _ : state) {
    renderer.Begin();
    const double start = ProcessorSeconds();
    frame();
    state.SetIterationTime(ProcessorSeconds() - start);
    renderer.Present();
  }
  state.counters["calls"] = renderer.drawCalls();
  state.counters["triangles"] = renderer.triangles();
}

// The measure to hold against: as many triangles as the last frame had, handed to SDL at once.
void TimeSdlAlone(benchmark::State& state, Renderer& renderer);
