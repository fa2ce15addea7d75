/*
 * Ties the food counter and its trail together through one notice name. The particles post it
 * after their delay, and the counter receives it in OnPetsFoodUpdated and updates its amount.
 */
#pragma once
// Food for the pets: its counter, its trail, and what puts both on a screen.

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"

class LXQPetsFoodStatView : public CurrencyStatView {
 public:
  // Shared by the counter and LXQPetsFoodParticles, so that both use the same notice. It is
  // spelled like the method below.
  static constexpr std::string_view ON_FOOD_BALANCE_UPDATE = "OnPetsFoodUpdated";

  void OnPetsFoodUpdated(Notification& notice) { FollowNotice(notice); }

 protected:
  void OnTouchAreaClicked() override;
  std::string_view GetBalanceUpdateNotificationName() const override {
    return ON_FOOD_BALANCE_UPDATE;
  }
  Decimal GetCountUpBalance() const override;
  // Without this override the base class would listen for changes to credits.
  CurrencyType getMyCurrency() const override { return CurrencyType::none; }
};

class LXQPetsFoodParticles : public CurrencyParticles {
 public:
  LXQPetsFoodParticles() : CurrencyParticles(LXQPetsFoodStatView::ON_FOOD_BALANCE_UPDATE) {}
};

class LXQPetFoodAnimationInstantiator : public CurrencyCollectAnimationInstantiator {
 public:
  LXQPetFoodAnimationInstantiator()
      : CurrencyCollectAnimationInstantiator("StatView_PetFood", "Anim_PetFood_Particles") {}
};
