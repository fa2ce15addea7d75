/*
 * Reads a time frame from a start date and a number of days, and writes it as a short label.
 */
#include "events/bundles/LimitedTimeframe.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"

LimitedTimeframe::LimitedTimeframe(std::string_view start, std::string_view days) {
  // If either fails, the frame gets zero days; as the start itself is excluded, no time lies
  // within.
  if (FromText(start, startDate) && FromText(days, durationDays)) return;
  Log::Error("LimitedTimeframe failed to parse ", start, " to valid date, or ", days,
             " to valid int. Defaulting to minimum time and minimal duration.");
  *this = {DateTime::Earliest(), 0};
}

std::string LimitedTimeframe::ToString() const {
  return Format("{0}/{1}/{2}-{3}d", startDate.month(), startDate.day(), startDate.year(),
                durationDays);
}
