#pragma once
// Golden apples on their way to their counter.

#include "economy/counters/CurrencyParticles.h"

class GoldenApplesParticles : public CurrencyParticles {
 public:
  std::string_view GetBalanceUpdateNotifiicationName() const override;
};
