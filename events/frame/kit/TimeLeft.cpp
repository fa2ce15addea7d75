/*
 * Turns the time left into texts of several lengths. They build on each other: Full extends
 * ToMinutes, Brief uses Full from one day on, and EndsIn wraps Ticking, so a change to one shows
 * in the others.
 */
#include "events/frame/kit/TimeLeft.h"

#include "app/support/DateTimeCheat.h"
#include "common/ClockText.h"
#include "common/Localization.h"
#include "engine/data/Text.h"

#include <algorithm>

static TimeSpan Clamped(TimeSpan left) {
  return std::max(left, TimeSpan());
}

// A moment that has passed gives zero.
TimeSpan TimeLeft::Until(DateTime utc) {
  return Clamped(utc - DateTimeCheat::UtcNow());
}

std::string TimeLeft::Full(TimeSpan left) {
  return Format("{0} {1}s", ToMinutes(left), Clamped(left).seconds());
}

std::string TimeLeft::ToMinutes(TimeSpan left) {
  left = Clamped(left);
  const std::string hours =
      Format(Localization::Localize("days_hours_#", "{0}d {1}h"), left.days(), left.hours());
  return Format("{0} {1}m", hours, left.minutes());
}

// In English 26 hours read "1d 2h 0m 0s", but 2 hours "2h 0m 0s".
std::string TimeLeft::Brief(TimeSpan left) {
  left = Clamped(left);
  if (left.days() > 0) return Full(left);
  return Format("{0}h {1}m {2}s", left.hours(), left.minutes(), left.seconds());
}

std::string TimeLeft::Digits(TimeSpan left) {
  return left.days() > 0 ? ClockText::Days(left) : ClockText::Hours(left);
}

std::string TimeLeft::Ticking(TimeSpan left) {
  left = Clamped(left);
  // Whole days stand in front, as the hours start again after 23: 26 hours give "1:02:00:00".
  return Concat(left.days(), ":", left.Format("hh:mm:ss"));
}

std::string TimeLeft::EndsIn(TimeSpan left) {
  return Format(Localization::Localize("event_ends_in_#", "Ends in {0}"), Ticking(left));
}
