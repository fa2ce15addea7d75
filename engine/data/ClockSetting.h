#pragma once
// How the clock of the world stands against that of this machine. The game and its local server
// each remember one and tell it to each other in a header of every request and answer. Both keep
// the greater, so time that has passed stays passed, and whoever set the clock last is right.

#include "engine/data/DateTime.h"

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

struct ClockSetting {
  static constexpr const char* kHeader = "X-World-Clock";

  int64_t setAt = 0;  // when somebody last named a time, in the machine's Unix milliseconds
  int64_t ahead = 0;  // of the machine, in milliseconds

  DateTime now() const;
  // After time has passed until then; an earlier time changes nothing.
  ClockSetting PassedTo(DateTime time) const;
  // After somebody named that time, which may lie in the past.
  ClockSetting SetTo(DateTime time) const;

  auto operator<=>(const ClockSetting&) const = default;
  friend std::string ToText(const ClockSetting& setting);
  // False also for one that nobody can have set yet: it would win over all others for ever.
  friend bool FromText(std::string_view text, ClockSetting& setting);
};
