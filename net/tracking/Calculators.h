#pragma once
// Sums and averages that outlive the game, for reports that cover more than one session. Make one
// whenever you need it; all of the same name share what is stored, so do not keep two at a time.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"

#include <string>
#include <string_view>

class AggregateEventCalculator {
 public:
  explicit AggregateEventCalculator(std::string_view name);

  const Decimal& Aggregate() const { return aggregate_; }
  // A sum too large to be kept stays as it is, or starts anew with `autoFlush`.
  void Calculate(const Decimal& value, bool autoFlush = false);
  void Flush() { aggregate_ = 0, Store(); }  // after the report

 private:
  void Store() const;

  std::string name_;
  Decimal aggregate_;
};

class AverageEventCalculator {
 public:
  explicit AverageEventCalculator(std::string_view name);

  float Average() const { return average_; }  // Nothing calls this yet.
  void Calculate(float value);
  float CalculateCurrent(float value);  // the average with one more value, which is not kept

 private:
  std::string name_;
  float average_ = 0;
  int total_ = 0;  // values so far
};

// Whether something was done within the last 24 hours. A new one counts as done.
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
  explicit DailyAverageCalculator(std::string_view name)
      : dailyComponent_(name), averageCalculator_(name) {}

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
  explicit DailyAverageAggregateCalculator(std::string_view name)
      : dailyComponent_(name), averageCalculator_(name), aggregateCalculator_(name) {}

  // Today counts with what it has so far.
  float Average() { return averageCalculator_.CalculateCurrent(Today()); }
  void Calculate(const Decimal& value);

 private:
  float Today() const { return static_cast<float>(aggregateCalculator_.Aggregate().ToDouble()); }

  DailyEventComponent dailyComponent_;
  AverageEventCalculator averageCalculator_;
  AggregateEventCalculator aggregateCalculator_;
};
