#include "common/ClockText.h"

#include "common/AmountText.h"
#include "engine/data/Text.h"

#include <algorithm>

std::string ClockText::Hours(TimeSpan left) {
  left = std::max(left, TimeSpan());
  return Concat(TwoDigits(left.days() * 24 + left.hours()), ":", left.Format("mm:ss"));
}

std::string ClockText::Days(TimeSpan left) {
  left = std::max(left, TimeSpan());
  return Concat(TwoDigits(left.days()), ":", left.Format("hh:mm:ss"));
}
