#pragma once
// Golden apples on their way to their counter.

#include "words/rewards/CurrencyParticles.h"

class GoldenApplesParticles : public CurrencyParticles {
 public:
  std::string_view GetBalanceUpdateNotifiicationName() const override;
};
