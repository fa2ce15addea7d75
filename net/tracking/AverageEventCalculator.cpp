/*
 * Keeps a running average by storing just the average and the count, never the single values.
 */
#include "net/tracking/AverageEventCalculator.h"

#include "app/player/Prefs.h"
#include "engine/data/Json.h"

#include <limits>

AverageEventCalculator::AverageEventCalculator(std::string_view name)
    : name_(Concat("average_event_calculator_", name)) {
  const Json stored = Prefs::GetJson(name_);
  average_ = static_cast<float>(stored["average"].Double());
  total_ = stored["total"].Int();
}

float AverageEventCalculator::CalculateCurrent(float value) {
  // Also keeps the ++total_ in Calculate from overflowing; the old average then weighs as much as
  // one value.
  if (total_ == std::numeric_limits<int>::max()) total_ = 1;  // weigh new values again
  const auto total = static_cast<float>(total_);
  // An average of 4 over 3 values and a new 8 give (8 + 12) / 4 = 5.
  return (value + average_ * total) / (total + 1);
}

void AverageEventCalculator::Calculate(float value) {
  average_ = CalculateCurrent(value);
  ++total_;
  Prefs::SetJson(name_, Json().Set("name", name_).Set("average", average_).Set("total", total_));
}
