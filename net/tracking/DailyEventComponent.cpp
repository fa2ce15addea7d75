/*
 * Remembers when something was last done and builds two daily averages on that stamp. Both check
 * the stamp first and renew it only when they have fed the average.
 */
#include "net/tracking/DailyEventComponent.h"

#include "app/player/Prefs.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "engine/data/Json.h"

// Without a readable record the stamp is set to now, so a new name has to wait a day before its
// first average value.
DailyEventComponent::DailyEventComponent(std::string_view name)
    : name_(Concat("daily_event_component_", name)) {
  if (const auto stored = Json::Parse(Prefs::GetString(name_)))
    updatedAt_ = KVQDateTime::Parse((*stored)["updatedAt"].Text(), DateTimeCheat::UtcNow());
  else
    Reset();
}

bool DailyEventComponent::IsTracked() const {
  return (DateTimeCheat::UtcNow() - updatedAt_).totalDays() < 1;
}

void DailyEventComponent::Reset() {
  updatedAt_ = DateTimeCheat::UtcNow();
  Prefs::SetJson(name_, Json().Set("name", name_).Set("updatedAt", ToText(updatedAt_)));
}

DailyAverageCalculator::DailyAverageCalculator(std::string_view name)
    : dailyComponent_(name), averageCalculator_(name) {}

void DailyAverageCalculator::Calculate(float value) {
  // Further values within the 24 hours are dropped, not summed.
  if (IsTracked()) return;
  averageCalculator_.Calculate(value);
  dailyComponent_.Reset();
}

DailyAverageAggregateCalculator::DailyAverageAggregateCalculator(std::string_view name)
    : dailyComponent_(name), averageCalculator_(name), aggregateCalculator_(name) {}

float DailyAverageAggregateCalculator::Average() {
  // Only a preview: one finished day of 30 and 10 so far today show (10 + 30) / 2 = 20.
  return averageCalculator_.CalculateCurrent(
      static_cast<float>(aggregateCalculator_.Aggregate().ToDouble()));
}

void DailyAverageAggregateCalculator::Calculate(const Decimal& value) {
  if (!dailyComponent_.IsTracked()) {
    averageCalculator_.Calculate(static_cast<float>(aggregateCalculator_.Aggregate().ToDouble()));
    aggregateCalculator_.Flush();
    // The next 24 hours run from this call, not from the end of the last ones.
    dailyComponent_.Reset();
  }
  // Outside the condition, so the value that opens a new period is counted in it.
  aggregateCalculator_.Calculate(value);
}
