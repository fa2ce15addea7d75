#pragma once
// The hours in which the invented rival of a crown clash scores: drawn once, kept as JSON, and read
// by the clock.

#include "engine/data/DateTime.h"
#include "engine/data/Json.h"

struct RivalDays {
  // A list of {"crn": the day's crowns, "frg": those of its 24 hours}, with `total` in all.
  static Json Draw(int total, int days);
  // Of a run from `start` to `end`. Hours that began before the player `joined` bring nothing.
  static int CrownsAt(const Json& days, DateTime start, DateTime end, DateTime joined,
                      DateTime time);
};
