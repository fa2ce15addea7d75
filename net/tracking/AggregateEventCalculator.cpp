/*
 * Reads a named sum from the preferences, adds to it and writes it back after each change.
 */
#include "net/tracking/AggregateEventCalculator.h"

#include "app/player/Prefs.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"

AggregateEventCalculator::AggregateEventCalculator(std::string_view name)
    : name_(Concat("aggregate_event_calculator_", name)),
      aggregate_(Prefs::GetJson(name_)["aggregate"].Decimal()) {}

void AggregateEventCalculator::Store() const {
  Prefs::SetJson(name_, Json().Set("name", name_).Set("aggregate", aggregate_));
}

void AggregateEventCalculator::Calculate(const Decimal& value, bool autoFlush) {
  // Compares with the room that is left, because adding first could already overflow. If the
  // largest were 100 and the sum 95, 6 would exceed the remaining 5.
  if (value > Decimal::Largest() - aggregate_) {
    if (!autoFlush) {
      Log::Error("Won't aggregate ", name_,
                 " any longer since it's reached max size. Did you forget to flush?");
      return;
    }
    Flush();
  }
  aggregate_ += value;
  Store();
}

void AggregateEventCalculator::Flush() {
  aggregate_ = 0;
  Store();
}
