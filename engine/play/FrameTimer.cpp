#include "engine/play/FrameTimer.h"

#include "engine/data/Text.h"
#include "engine/play/Driver.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <utility>

namespace {

constexpr double kLate = 8;  // milliseconds: half a frame

struct Times {
  int frames = 0, late = 0;
  double sum = 0, longest = 0;
} times;

double ThreadMilliseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

DriverAnswer Tell(Driver&, const std::string&) {
  const Times told = std::exchange(times, {});
  const auto tenths = [](double value) { return std::round(value * 10) / 10; };
  return DriverAnswer::Ok(Concat(told.frames, " frames, mean ",
                                 tenths(told.sum / std::max(told.frames, 1)), " ms, longest ",
                                 tenths(told.longest), " ms, ", told.late, " over ", kLate, " ms"));
}

const DriverCommand frames("frames", "", "processor time of the frames since last asked", Tell);

}  // namespace

FrameTimer::FrameTimer() : began_(ThreadMilliseconds()) {}

FrameTimer::~FrameTimer() {
  const double took = ThreadMilliseconds() - began_;
  ++times.frames;
  times.late += took > kLate;
  times.sum += took;
  times.longest = std::max(times.longest, took);
}
