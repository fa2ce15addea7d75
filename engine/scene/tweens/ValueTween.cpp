/*
 * Turns a tween's progress into values: Begin settles both ends, then Show eases the progress, At
 * places it between them and Write passes it on.
 */
#include "engine/scene/tweens/ValueTween.h"

Values operator+(Values a, const Values& b) {
  for (size_t i = 0; i < a.v.size(); ++i) a.v[i] += b.v[i];
  return a;
}

Values Lerp(Values a, const Values& b, float t) {
  for (size_t i = 0; i < a.v.size(); ++i) a.v[i] = Lerp(a.v[i], b.v[i], t);
  return a;
}

void ValueTween::Begin() {
  if (!from) from = Read();
  // Needs `from`, and must precede the course, which is given the final end.
  if (relative) to = *from + to;
  if (course) course->Begin(*from, to);
}

void ValueTween::Show(double part) {
  const auto t = static_cast<float>(part);
  Write(At(curve.points().empty() ? Apply(ease, t) : curve.At(t)));
}

Values ValueTween::At(float t) const {
  if (t == 0) return *from;
  if (t == 1) return to;
  Values now = course ? course->At(*from, to, t) : Lerp(*from, to, t);
  // Rounds the distance, not the value: from 0.5, 2.8 becomes 2.5.
  for (size_t i = 0; snapped && i < now.v.size(); ++i)
    now.v[i] = from->v[i] + std::round(now.v[i] - from->v[i]);
  return now;
}
