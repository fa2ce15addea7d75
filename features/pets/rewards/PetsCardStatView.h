#pragma once
// One pet's cards as a counter that others fly into, for a screen where they are won again and
// again: the counter, its trail, and what puts both on the screen.

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "features/pets/LXQPet.h"

class GiftRewardUI_PetCard;

class PetsCardStatView : public CurrencyStatView {
 public:
  static constexpr std::string_view PETS_CARD_STAT_UPDATE = "PetsCardStatViewUpdate";

  Ref<GiftRewardUI_PetCard> card;

  void Setup(const LXQPet& pet, const Decimal& progressStartBalance);
  // The bar grows to that, from 0 to 1. OnAnimateComplete follows a second after it.
  void OnPetCardRewardAction(const LXQPet& pet, float endProgressValue);
  void PetsCardStatViewUpdate(Notification& notice) { FollowNotice(notice); }

 protected:
  std::string_view GetBalanceUpdateNotificationName() const override {
    return PETS_CARD_STAT_UPDATE;
  }
  Decimal GetCountUpBalance() const override;
  CurrencyType getMyCurrency() const override { return CurrencyType::none; }

 private:
  const LXQPet* pet_ = nullptr;
};

// It tells no counter: whoever plays it lets the bar grow.
class PetsCardParticles : public CurrencyParticles {};

class LXQPetCardAnimationInstantiator : public CurrencyCollectAnimationInstantiator {
 public:
  LXQPetCardAnimationInstantiator()
      : CurrencyCollectAnimationInstantiator("StatView_PetsCard", "Anim_PetsCard_Particles") {}

 protected:
  SceneObject* GetMoldkitFromTheme() override { return Moldkit("StatView_PetsCard"); }
};
