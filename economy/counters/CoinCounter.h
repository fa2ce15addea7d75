#pragma once
// Coins that fly to their counter as a trail, like the other currencies. For rows of large coins
// there is GridCoinCollectAnimationInstantiator.

#include "economy/counters/CoinCurrencyStatView.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"

class CoinCurrencyParticles : public CurrencyParticles {
 public:
  CoinCurrencyParticles() : CurrencyParticles(CoinCurrencyStatView::COINS_STAT_UPDATE) {}
};

class CoinCurrencyCollectAnimationInstantiator : public CurrencyCollectAnimationInstantiator {
 public:
  CoinCurrencyCollectAnimationInstantiator();
};

// A coin counter that never follows anything. The rows of large coins take it off their counter.
class CurrencyBalance : public CoinCurrencyStatView {
 public:
  void OnCreated() override { SetEnabled(false); }
};
