#include "social/contests/ReportedPoints.h"

#include "events/frame/EventProgression.h"

#include <algorithm>

static int InRange(int64_t points) {
  return static_cast<int>(std::clamp<int64_t>(points, 0, 999'999'999));
}

void ReportedPoints::Begin(int run) {
  Json kept = KeptProgress::ReadKey(key_);
  if (kept["run"].Int(-1) != run) kept = nullptr;
  run_ = run;
  total_ = InRange(kept["total"].Int());
  counted_ = InRange(kept["counted"].Int());
}

void ReportedPoints::Add(int points) {
  if (points == 0) return;
  total_ = InRange(int64_t{total_} + points);
  Save();
}

void ReportedPoints::ServerCounts(int points) {
  if (InRange(points) == counted_) return;
  counted_ = InRange(points);
  total_ = std::max(total_, counted_);
  Save();
}

Json ReportedPoints::Report(std::string_view name) const {
  return Json().Set(name, pending()).Set("total", total_);
}

void ReportedPoints::Save() const {
  KeptProgress::WriteKey(key_,
                         Json().Set("run", run_).Set("total", total_).Set("counted", counted_));
}
