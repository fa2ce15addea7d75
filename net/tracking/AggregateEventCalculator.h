#pragma once
// A sum that outlives the game, for reports that cover more than one session. Make one whenever you
// need it; all of the same name share one stored sum, so do not keep two at a time.

#include "engine/data/Decimal.h"

#include <string>
#include <string_view>

class AggregateEventCalculator {
 public:
  explicit AggregateEventCalculator(std::string_view name);

  const Decimal& Aggregate() const { return aggregate_; }
  // A sum too large to be kept stays as it is, or starts anew with `autoFlush`.
  void Calculate(const Decimal& value, bool autoFlush = false);
  void Flush();  // after the report

 private:
  void Store() const;

  std::string name_;
  Decimal aggregate_;
};
