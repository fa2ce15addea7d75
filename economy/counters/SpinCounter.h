#pragma once
// Spins of the slot machine: their counter, their trail, and what puts both on a screen of a game
// that has them.

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"

class SpinsStatView : public CurrencyStatView {
 public:
  static constexpr std::string_view SPIN_STAT_UPDATE = "OnSpinAmountUpdate";

  void OnSpinAmountUpdate(Notification& notice) { FollowNotice(notice); }

 protected:
  std::string_view GetBalanceUpdateNotificationName() const override { return SPIN_STAT_UPDATE; }
  Decimal GetCountUpBalance() const override;
  CurrencyType getMyCurrency() const override { return CurrencyType::spins; }
};

class SpinsParticles : public CurrencyParticles {
 public:
  SpinsParticles() : CurrencyParticles(SpinsStatView::SPIN_STAT_UPDATE) {}
};

class SpinsCollectAnimationInstantiator : public CurrencyCollectAnimationInstantiator {
 public:
  SpinsCollectAnimationInstantiator()
      : CurrencyCollectAnimationInstantiator("StatView_Spins", "Anim_Spins_Particles") {}

 protected:
  SceneObject* GetMoldkitFromTheme() override { return Moldkit("StatView_Spins"); }
  bool ShouldCreate() override;
};
