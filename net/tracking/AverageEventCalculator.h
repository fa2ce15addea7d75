#pragma once
// An average that outlives the game; see AggregateEventCalculator.

#include <string>
#include <string_view>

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
