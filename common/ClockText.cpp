/*
 * Writes a remaining time as text, raising a negative span to zero first, so that no field shows a
 * minus sign.
 */
#include "common/ClockText.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/data/Text.h"

#include <algorithm>

std::string ClockText::Hours(TimeSpan left) {
  left = std::max(left, TimeSpan());
  // Days are folded into the hours, which may pass 24: 1 day and 2 hours give 26.
  return Concat(TwoDigits(left.days() * 24 + left.hours()), ":", left.Format("mm:ss"));
}

std::string ClockText::Days(TimeSpan left) {
  left = std::max(left, TimeSpan());
  return Concat(TwoDigits(left.days()), ":", left.Format("hh:mm:ss"));
}

std::string ClockText::Short(TimeSpan left) {
  left = std::max(left, TimeSpan());
  if (left.days() > 0)
    return Format(Localization::Localize("days_hours_#", "{0}d {1}h"), left.days(), left.hours());
  if (left.hours() > 0) return Format("{0}h {1}m", left.hours(), left.minutes());
  return Format("{0}m {1}s", left.minutes(), left.seconds());
}
