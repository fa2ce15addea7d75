/*
 * Turns a share of time, 0 to 1, into a share of the way. Apply serves the named eases: one table
 * holds a slow-start function for each family, and the fast-start and two-sided forms are made by
 * mirroring and halving it. Curve::At serves drawn curves: it finds the two points around a time
 * and joins them with a cubic whose slopes come from the neighbouring pieces. Neither keeps any
 * state between calls.
 */
#include "engine/scene/tweens/Ease.h"

#include <numbers>

namespace {

constexpr float kEasePi = std::numbers::pi_v<float>;

float Bounce(float t) {  // a ball that comes to rest at 1
  constexpr float kFall = 7.5625f;
  if (t < 1 / 2.75f) return kFall * t * t;
  if (t < 2 / 2.75f) return kFall * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + 0.75f;
  if (t < 2.5f / 2.75f) return kFall * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + 0.9375f;
  return kFall * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f;
}

// The slow-start form of each family, in the order of Ease.
float (*const kIn[])(float) = {
    [](float t) { return 1 - std::cos(t * kEasePi / 2); },
    [](float t) { return t * t; },
    [](float t) { return t * t * t; },
    [](float t) { return t * t * t * t; },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return std::exp2(10 * (t - 1)); },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return t * t * (2.70158f * t - 1.70158f); },
    [](float t) { return -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * kEasePi / 0.3f); },
    [](float t) { return 1 - Bounce(1 - t); },
};

}  // namespace

float Apply(Ease ease, float t) {
  if (t <= 0) return 0;
  if (t >= 1) return 1;
  if (ease == Ease::kLinear) return t;
  // Relies on Ease listing In, Out, InOut for each family in the order of kIn. kOutBack is 23, so
  // index is 22: family 22 / 3 = 7, form 22 % 3 = 1.
  const int index = static_cast<int>(ease) - 1;
  const auto in = kIn[index / 3];
  switch (index % 3) {
    case 0:
      return in(t);
    case 1:
      return 1 - in(1 - t);
    default:
      return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
  }
}

Curve Curve::Flash(int flashes) {
  flashes = std::max(flashes, 1);
  std::vector<Vec2> points;
  for (int i = 0; i <= flashes; ++i) points.push_back({float(i) / float(flashes), float(i % 2)});
  return points;
}

float Curve::At(float t) const {
  if (points_.empty()) return t;
  if (t <= points_.front().x) return points_.front().y;
  if (t >= points_.back().x) return points_.back().y;

  const auto later = [](float time, Vec2 point) { return time < point.x; };
  // The first point strictly later than t. The checks above leave a point on each side, and of two
  // points at the same time the later one becomes `a`, so `width` is never 0.
  const size_t next = static_cast<size_t>(
      std::upper_bound(points_.begin(), points_.end(), t, later) - points_.begin());
  const auto steepness = [&](size_t end) {  // of the piece that ends in this point
    const Vec2 piece = points_[end] - points_[end - 1];
    return piece.x > 0 ? piece.y / piece.x : 0;
  };
  // Flat at each top and bottom, so that the curve never swings past a point.
  const auto slope = [&](size_t point) {
    if (point == 0) return steepness(1);
    if (point + 1 == points_.size()) return steepness(point);
    const float before = steepness(point), after = steepness(point + 1);
    // The harmonic mean leans to the flatter side: slopes 1 and 3 give 1.5. Opposite signs or a
    // flat piece give 0.
    return before * after > 0 ? 2 * before * after / (before + after) : 0;
  };

  const Vec2 a = points_[next - 1], b = points_[next];
  const float width = b.x - a.x, u = (t - a.x) / width;
  const float rest = 1 - u;
  return a.y * rest * rest * (1 + 2 * u) + b.y * u * u * (3 - 2 * u) +
         width * u * rest * (slope(next - 1) * rest - slope(next) * u);
}
