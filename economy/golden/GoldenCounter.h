#pragma once
// What flies to the counter of the golden currency, and what puts both on a screen.

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"

class GoldenApplesParticles : public CurrencyParticles {
 public:
  GoldenApplesParticles();
};

class GoldenCurrencyCollectAnimationInstantiator : public CurrencyCollectAnimationInstantiator {
 public:
  GoldenCurrencyCollectAnimationInstantiator();
};
