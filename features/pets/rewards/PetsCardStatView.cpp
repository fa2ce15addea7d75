#include "features/pets/rewards/PetsCardStatView.h"

#include "app/NotificationCenter.h"
#include "engine/ui/graphics/Label.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/GiftRewardItems.h"
#include "features/pets/LXQPet.h"
#include "features/pets/rewards/PetCardAnimationInstantiator.h"

using This = PetsCardStatView;
static const auto described =
    Describe<This, CurrencyStatView>("PetsCardStatView")
        .Required("card", &This::card)
        .Function(This::PETS_CARD_STAT_UPDATE, &This::PetsCardStatViewUpdate);
static const auto describedTrail =
    Describe<PetsCardParticles, CurrencyParticles>("PetsCardParticles");
static const auto describedCollect =
    Describe<LXQPetCardAnimationInstantiator, CurrencyCollectAnimationInstantiator>(
        "LXQPetCardAnimationInstantiator");

void This::Setup(const LXQPet& pet, const Decimal& progressStartBalance) {
  pet_ = &pet;
  const PetCardInfo info = CardOf(pet);
  card->Setup(info, progressStartBalance);
  card->upgradeProgress->SetText(info.maxLevel ? "MAX"
                                               : Format("{0}/{1}", info.cards, info.cardsRequired));
  card->upgradeArrow->SetActive(pet.HasCardsForUpgrade());
}

void This::OnPetCardRewardAction(const LXQPet& pet, float endProgressValue) {
  card->OnPetCardRewardAction(CardOf(pet), endProgressValue);
  Tween::Delay(this, 1.5f, {this, [this] { OnAnimateComplete(); }}).InRealTime();
}

Decimal This::GetCountUpBalance() const {
  return pet_ ? pet_->Cards : 0;
}
