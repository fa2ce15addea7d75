/*
 * Shows one pet's cards as a counter that others fly into. Setup remembers the pet and fills the
 * card; OnPetCardRewardAction later grows the bar and reports the end after a delay. Setup has to
 * come first, since the balance to count up to is read from the remembered pet.
 */
#include "features/pets/rewards/PetsCardStatView.h"

#include "app/NotificationCenter.h"
#include "engine/ui/graphics/Label.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/GiftRewardItems.h"
#include "features/pets/rewards/PetCardAnimationInstantiator.h"

DESCRIBE(PetsCardStatView, CurrencyStatView) {
  REQUIRED(card);
  Function(PetsCardStatView::PETS_CARD_STAT_UPDATE, &PetsCardStatView::PetsCardStatViewUpdate);
}
DESCRIBE(PetsCardParticles, CurrencyParticles) {}
DESCRIBE(LXQPetCardAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}

void PetsCardStatView::Setup(const LXQPet& pet, const Decimal& progressStartBalance) {
  pet_ = &pet;
  const PetCardInfo info = CardOf(pet);
  card->Setup(info, progressStartBalance);
  // Written after the card's own Setup, so this text is the one that stays. It shows the present
  // count, whatever balance the bar starts from.
  card->upgradeProgress->SetText(info.maxLevel ? "MAX"
                                               : Format("{0}/{1}", info.cards, info.cardsRequired));
  card->upgradeArrow->SetActive(pet.HasCardsForUpgrade());
}

void PetsCardStatView::OnPetCardRewardAction(const LXQPet& pet, float endProgressValue) {
  card->OnPetCardRewardAction(CardOf(pet), endProgressValue);
  // Runs in real time, so the end does not depend on the speed of the game's clock.
  Tween::Delay(this, 1.5f, {this, [this] { OnAnimateComplete(); }}).InRealTime();
}

Decimal PetsCardStatView::GetCountUpBalance() const {
  // Zero until Setup has named a pet.
  return pet_ ? pet_->Cards : 0;
}
