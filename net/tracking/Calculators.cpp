/*
 * Keeps sums, averages and a once-a-day stamp in the preferences, each under its own prefix plus
 * the caller's name. The two daily classes combine these parts: the stamp decides when a value or
 * a finished sum enters the average.
 */
#include "net/tracking/Calculators.h"

#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "engine/data/Log.h"

#include <limits>

// name_ is declared before aggregate_ and so is ready when the stored sum is looked up by it.
AggregateEventCalculator::AggregateEventCalculator(std::string_view name)
    : name_(Concat("aggregate_event_calculator_", name)),
      aggregate_(Prefs::GetJson(name_)["aggregate"].Decimal()) {}

void AggregateEventCalculator::Store() const {
  Prefs::SetJson(name_, Json().Set("name", name_).Set("aggregate", aggregate_));
}

void AggregateEventCalculator::Calculate(const Decimal& value, bool autoFlush) {
  if (value > Decimal::Largest() - aggregate_) {
    if (!autoFlush)
      return Log::Error("Won't aggregate ", name_,
                        " any longer since it's reached max size. Did you forget to flush?");
    // The old sum is given up here and the value below becomes the first of the new one.
    Flush();
  }
  aggregate_ += value;
  Store();
}

AverageEventCalculator::AverageEventCalculator(std::string_view name)
    : name_(Concat("average_event_calculator_", name)) {
  const Json stored = Prefs::GetJson(name_);
  average_ = static_cast<float>(stored["average"].Double());
  total_ = stored["total"].Int();
}

float AverageEventCalculator::CalculateCurrent(float value) {
  if (total_ == std::numeric_limits<int>::max()) total_ = 1;  // weigh new values again
  const auto total = static_cast<float>(total_);
  return (value + average_ * total) / (total + 1);
}

void AverageEventCalculator::Calculate(float value) {
  average_ = CalculateCurrent(value);
  // Comes after CalculateCurrent, which needs the count without the new value.
  ++total_;
  Prefs::SetJson(name_, Json().Set("name", name_).Set("average", average_).Set("total", total_));
}

DailyEventComponent::DailyEventComponent(std::string_view name)
    : name_(Concat("daily_event_component_", name)) {
  if (const auto stored = Json::Parse(Prefs::GetString(name_)))
    updatedAt_ = KVQDateTime::Parse((*stored)["updatedAt"].Text(), DateTimeCheat::UtcNow());
  else
    Reset();
}

bool DailyEventComponent::IsTracked() const {
  // Measures elapsed time, not calendar days: done at 23:00, it still counts as done at 01:00 and
  // until 23:00.
  return (DateTimeCheat::UtcNow() - updatedAt_).totalDays() < 1;
}

void DailyEventComponent::Reset() {
  updatedAt_ = DateTimeCheat::UtcNow();
  Prefs::SetJson(name_, Json().Set("name", name_).Set("updatedAt", ToText(updatedAt_)));
}

void DailyAverageCalculator::Calculate(float value) {
  if (IsTracked()) return;
  averageCalculator_.Calculate(value);
  dailyComponent_.Reset();
}

void DailyAverageAggregateCalculator::Calculate(const Decimal& value) {
  if (!dailyComponent_.IsTracked()) {
    // Today() must be read before Flush sets it to zero. After 10 and 20 within a day, a late 5
    // sends 30 to the average and starts the new sum at 5.
    averageCalculator_.Calculate(Today());
    aggregateCalculator_.Flush();
    dailyComponent_.Reset();
  }
  aggregateCalculator_.Calculate(value);
}
