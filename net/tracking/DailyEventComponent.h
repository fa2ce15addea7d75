#pragma once
// Things that count once a day, over many sessions: a stamp that tells whether it was done within
// the last 24 hours, and two averages built on it. See AggregateEventCalculator. A new one counts
// as done.

#include "engine/data/DateTime.h"
#include "net/tracking/AggregateEventCalculator.h"
#include "net/tracking/AverageEventCalculator.h"

class DailyEventComponent {
 public:
  explicit DailyEventComponent(std::string_view name);

  bool IsTracked() const;
  void Reset();  // done now

 private:
  std::string name_;
  DateTime updatedAt_;
};

// Nothing uses this yet. Takes one value a day.
class DailyAverageCalculator {
 public:
  explicit DailyAverageCalculator(std::string_view name);

  float Average() const { return averageCalculator_.Average(); }
  bool IsTracked() const { return dailyComponent_.IsTracked(); }
  void Calculate(float value);

 private:
  DailyEventComponent dailyComponent_;
  AverageEventCalculator averageCalculator_;
};

// Nothing uses this yet. The average of what a day brings in total.
class DailyAverageAggregateCalculator {
 public:
  explicit DailyAverageAggregateCalculator(std::string_view name);

  float Average();  // today counts with what it has so far
  void Calculate(const Decimal& value);

 private:
  DailyEventComponent dailyComponent_;
  AverageEventCalculator averageCalculator_;
  AggregateEventCalculator aggregateCalculator_;
};
