/*
 * Names a weekday in the player's language, and rounds an end to the nearest local minute.
 */
#include "events/frame/kit/Weekday.h"

#include "common/Localization.h"
#include "engine/data/Clock.h"

std::string Weekday(DateTime day) {
  const std::string names[] = {Localization::Localize("sunday", "Sunday"),
                               Localization::Localize("monday", "Monday"),
                               Localization::Localize("tuesday", "Tuesday"),
                               Localization::Localize("wednesday", "Wednesday"),
                               Localization::Localize("thursday", "Thursday"),
                               Localization::Localize("friday", "Friday"),
                               Localization::Localize("saturday", "Saturday")};
  // The day's number is the index, with Sunday as 0, so the names must keep this order.
  return names[static_cast<int>(day.dayOfWeek())];
}

DateTime LocalDeadline(DateTime end) {
  const int64_t minute = TimeSpan::FromMinutes(1).ticks();
  // Half a minute is added before the whole division: 23:59:59 becomes 00:00 of the next day, and
  // 00:00:01 becomes 00:00.
  return DateTime::FromTicks((Clock::ToLocal(end).ticks() + minute / 2) / minute * minute);
}
