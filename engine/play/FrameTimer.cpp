/*
 * Adds up how much processor time each FrameTimer lived through, in a table shared by all of them,
 * which a script command reports and empties. A timer must end on the thread it began on, because
 * the clock belongs to the thread.
 */
#include "engine/play/FrameTimer.h"

#include "engine/data/Text.h"
#include "engine/play/Driver.h"

#include <cmath>
#include <ctime>
#include <map>
#include <utility>

namespace {

constexpr double kLate = 8;  // milliseconds: half a frame

// Counted by tenths of a millisecond, so that they take no more room however long nobody asks.
std::map<long, int> framesByTenths;

double ThreadMilliseconds() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

DriverAnswer Tell(Driver&, const std::string&) {
  const std::map<long, int> told = std::exchange(framesByTenths, {});
  int frames = 0, late = 0, passed = 0;
  for (const auto& [tenths, count] : told) frames += count;
  double median = 0, longest = 0;
  Json counts = Json::EmptyObject();
  for (const auto& [tenths, count] : told) {
    longest = double(tenths) / 10;
    // Times come in rising order. With three frames of 2 ms and two of 9, the median is set at 2
    // and stays, since 2 * 3 is not below 5; the longest ends as 9.
    if (2 * passed < frames) median = longest;
    if (longest > kLate) late += count;
    passed += count;
    counts.Set(ToText(longest), count);
  }
  return DriverAnswer::Ok(Concat(frames, " frames, median ", median, " ms, longest ", longest,
                                 " ms, ", late, " over ", kLate, " ms"))
      .Add(counts);
}

const DriverCommand frames("frames", "", "how many frames took how many ms since last asked", Tell);

}  // namespace

FrameTimer::FrameTimer() : began_(ThreadMilliseconds()) {}

FrameTimer::~FrameTimer() {
  // 3.14 ms counts under 31.
  ++framesByTenths[std::lround((ThreadMilliseconds() - began_) * 10)];
}
