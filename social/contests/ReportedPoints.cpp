/*
 * Counts the points of one run and saves after each change. Begin picks the run, Add raises the
 * total, ServerCounts notes what has arrived, and Report sends the difference with the total.
 */
#include "social/contests/ReportedPoints.h"

#include "app/player/JoinedSetting.h"
#include "app/player/Tally.h"

#include <algorithm>

DESCRIBE(PointsOfRun) {
  Field("run", &Described::run).Mark("run");
  Field("total", &Described::total).Mark("least", "0");
  Field("counted", &Described::counted).Mark("least", "0");
  Field("by_device", &Described::byDevice).Mark("if any");
}

static int InRange(int64_t points) {
  return static_cast<int>(std::clamp<int64_t>(points, 0, 999'999'999));
}

void ReportedPoints::Begin(const RunId& run) {
  // Starts from fresh fields, so nothing of the former run is left if none is saved for the new
  // one.
  kept_ = PointsOfRun(kept_.key);
  kept_.LoadFor(run);
}

void ReportedPoints::Add(int points) {
  if (points == 0) return;
  // Added in 64 bits, so the sum can't overflow before it is clamped.
  kept_.total = InRange(int64_t{kept_.total} + points);
  Tally::Add(kept_.byDevice, points);
  kept_.SaveToJSON();
}

void ReportedPoints::ServerCounts(int points) {
  if (InRange(points) == kept_.counted) return;
  kept_.counted = InRange(points);
  // With a total of 40, a server count of 50 lifts the total to 50 and leaves nothing pending.
  kept_.total = std::max(kept_.total, kept_.counted);
  kept_.SaveToJSON();
}

// Of two different runs the higher number wins whole. Within one run the total is at least what
// the devices' tally comes to.
Json ReportedPoints::Join(const Json& own, const Json& other) {
  if (own["run"] != other["run"]) return own["run"].Int() > other["run"].Int() ? own : other;
  Json both = JoinedSetting::Fuller(own, other);
  return both.Set("total", std::max(both["total"].Int(), Tally::Left(both["by_device"])));
}

Json ReportedPoints::Report(std::string_view name) const {
  return Json().Set(name, pending()).Set("total", total());
}
