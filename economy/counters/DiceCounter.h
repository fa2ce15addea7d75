#pragma once
// Rolls of the dice in the board event: their counter, their trail, and what puts both on a screen.

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"

class DiceRollStatView : public CurrencyStatView {
 public:
  static constexpr std::string_view ON_DICE_ROLLS_BALANCE_UPDATE = "OnDiceRollsBalanceUpdated";

  void OnDiceRollsBalanceUpdated(Notification& notice) { FollowNotice(notice); }

 protected:
  std::string_view GetBalanceUpdateNotificationName() const override {
    return ON_DICE_ROLLS_BALANCE_UPDATE;
  }
  Decimal GetCountUpBalance() const override;
};

class DiceRollParticles : public CurrencyParticles {
 public:
  DiceRollParticles() : CurrencyParticles(DiceRollStatView::ON_DICE_ROLLS_BALANCE_UPDATE) {}
};

class DiceRollAnimationInstantiator : public CurrencyCollectAnimationInstantiator {
 public:
  DiceRollAnimationInstantiator()
      : CurrencyCollectAnimationInstantiator("StatView_DiceRoll", "Anim_DiceRoll_Particles") {}
};
