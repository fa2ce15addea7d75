#pragma once
// Gems: their counter, their trail, and what puts both on a screen. There are none to see until
// the game has unlocked them.

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"

class GemsStatView : public CurrencyStatView {
 public:
  static constexpr std::string_view GEM_STAT_UPDATE = "GemStatViewUpdate";

  void GemStatViewUpdate(Notification& notice) { FollowNotice(notice); }

 protected:
  std::string_view GetBalanceUpdateNotificationName() const override { return GEM_STAT_UPDATE; }
  Decimal GetCountUpBalance() const override;
  CurrencyType getMyCurrency() const override { return CurrencyType::gems; }
};

class GemsParticles : public CurrencyParticles {
 public:
  GemsParticles() : CurrencyParticles(GemsStatView::GEM_STAT_UPDATE) {}
};

class GemsCollectAnimationInstantiator : public CurrencyCollectAnimationInstantiator {
 public:
  GemsCollectAnimationInstantiator();

 protected:
  bool ShouldCreate() override;
};
