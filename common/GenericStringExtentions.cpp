/*
 * Writes a time span raw or as a countdown, whose hours include the days and are left out at zero.
 */
#include "common/GenericStringExtentions.h"

#include "common/AmountText.h"
#include "engine/data/Text.h"

#include <algorithm>

std::string GenericStringExtentions::ToString(TimeSpan span, bool formatted) {
  if (!formatted) return ToText(span);
  span = std::max(span, TimeSpan());
  const int hours = span.days() * 24 + span.hours();
  const std::string rest = span.Format("mm:ss");
  return hours == 0 ? rest : Concat(TwoDigits(hours), ":", rest);
}
