#pragma once
// Some whole days in which bundles are sold, by the device's local clock.

#include "engine/data/DateTime.h"

#include <string>
#include <string_view>

struct LimitedTimeframe {
  DateTime startDate;
  int durationDays = 0;

  LimitedTimeframe(DateTime start, int days) : startDate(start), durationDays(days) {}
  // As the knobs write it. One that cannot be read is never current.
  LimitedTimeframe(std::string_view start, std::string_view days);

  DateTime GetEndDate() const { return startDate.AddDays(durationDays); }
  bool IsWithinTimeFrame(DateTime time) const { return time > startDate && time <= GetEndDate(); }
  std::string ToString() const;  // "12/20/2026-7d"; purchases are counted under it
};
