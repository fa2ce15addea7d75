#pragma once
// What the player has paid for a daily challenge and not had yet. A retry stays paid until it is
// finished; but no month's days outlast it. The hints of a level go with it: a missed one is lost
// when it is left, today's when its window ends. What can no longer be had comes back as coins.

#include "engine/data/Decimal.h"

#include <string>
#include <string_view>

struct DailyChallengeCosts {
  // The challenges of a year's month begin alike.
  static std::string RetryOf(int month, int day, bool morning);
  static constexpr std::string_view kTodaysHints = "todays hints", kMissedHints = "missed hints";

  static void Add(std::string_view what, const Decimal& coins);
  static void Had(std::string_view what);
  static void GiveBack(std::string_view what);
  static void GiveBackRetriesOfOtherMonths();
};
