#include "economy/counters/PetFoodCounter.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

static const auto describedView =
    Describe<LXQPetsFoodStatView, CurrencyStatView>("LXQPetsFoodStatView")
        .Function("OnPetsFoodUpdated", &LXQPetsFoodStatView::OnPetsFoodUpdated);
static const auto describedTrail =
    Describe<LXQPetsFoodParticles, CurrencyParticles>("LXQPetsFoodParticles");
static const auto describedCollect =
    Describe<LXQPetFoodAnimationInstantiator, CurrencyCollectAnimationInstantiator>(
        "LXQPetFoodAnimationInstantiator");

Decimal LXQPetsFoodStatView::GetCountUpBalance() const {
  return App::Player()->food();
}

void LXQPetsFoodStatView::OnTouchAreaClicked() {
  if (storeButton && storeButton->answers()) storeButton->clicked();
}
