#include "engine/scene/tweens/ValueTween.h"

float Values::DistanceTo(const Values& o) const {
  float squares = 0;
  for (size_t i = 0; i < v.size(); ++i) squares += (v[i] - o.v[i]) * (v[i] - o.v[i]);
  return std::sqrt(squares);
}

Values operator+(Values a, const Values& b) {
  for (size_t i = 0; i < a.v.size(); ++i) a.v[i] += b.v[i];
  return a;
}

Values Lerp(Values a, const Values& b, float t) {
  for (size_t i = 0; i < a.v.size(); ++i) a.v[i] = Lerp(a.v[i], b.v[i], t);
  return a;
}

double ValueTween::Length() const {
  if (!bySpeed || gone()) return seconds;
  // Before it begins, a guess from where the value stands now.
  const Values start = from ? *from : const_cast<ValueTween*>(this)->Read();
  return SecondsFor(start.DistanceTo(relative ? start + to : to));
}

void ValueTween::Begin() {
  if (!from) from = Read();
  if (relative) to = *from + to;
  if (course) course->Begin(*from, to);
  if (!std::exchange(bySpeed, false)) return;

  constexpr int kSteps = 64;
  double way = 0;
  for (int i = 1; i <= kSteps; ++i) {
    const auto part = [](int step) { return static_cast<float>(step) / kSteps; };
    way += At(part(i - 1)).DistanceTo(At(part(i)));
  }
  seconds = SecondsFor(way);
}

void ValueTween::Show(double part) {
  const auto t = static_cast<float>(part);
  Write(At(curve.points().empty() ? Apply(ease, t) : curve.At(t)));
}

Values ValueTween::At(float t) const {
  if (t == 0) return *from;
  if (t == 1) return to;
  Values now = course ? course->At(*from, to, t) : Lerp(*from, to, t);
  for (size_t i = 0; snapped && i < now.v.size(); ++i)
    now.v[i] = from->v[i] + std::round(now.v[i] - from->v[i]);
  return now;
}
