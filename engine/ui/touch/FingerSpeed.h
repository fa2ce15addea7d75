#pragma once
// How fast a finger moved just before it was lifted, for scroll views and pagers. A finger that
// rested first has no speed.

#include "engine/data/Geometry.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <vector>

class FingerSpeed {
 public:
  void Begin(Vec2 at) {
    places_.clear();
    Add(at);
  }
  void Add(Vec2 at) { places_.push_back({at, Time::realNow()}); }

  // A long frame brings several places at once, and tells no more than that it saw them all.
  Vec2 UnitsPerSecond() {
    constexpr double kSpan = 0.1, kLeast = 0.005;
    const double now = Time::realNow(), frame = Time::realDelta();
    if (places_.empty() || now - places_.back().time > kSpan + kTimeSlack) return {};
    const double span = std::max(kSpan, frame) + kTimeSlack;
    std::erase_if(places_, [&](const Place& place) { return now - place.time > span; });
    const double seconds = std::max(now - places_.front().time, std::clamp(frame, kLeast, kSpan));
    return (places_.back().at - places_.front().at) / static_cast<float>(seconds);
  }

 private:
  struct Place {
    Vec2 at;
    double time;
  };
  std::vector<Place> places_;
};
