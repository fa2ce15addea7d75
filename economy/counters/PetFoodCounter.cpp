/*
 * Reads the food balance from the player and lets a tap on the counter act as a press of the store
 * button.
 */
#include "economy/counters/PetFoodCounter.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/player/Player.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"

DESCRIBE(LXQPetsFoodStatView, CurrencyStatView) {
  FUNCTIONS(OnPetsFoodUpdated);
}
DESCRIBE(LXQPetsFoodParticles, CurrencyParticles) {}
DESCRIBE(LXQPetFoodAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}

Decimal LXQPetsFoodStatView::GetCountUpBalance() const {
  return App::Player()->food();
}

void LXQPetsFoodStatView::OnTouchAreaClicked() {
  // storeButton may be missing, and one that does not answer is left alone. Otherwise its own
  // click handlers run, so the tap does whatever the button does.
  if (storeButton && storeButton->answers()) storeButton->clicked();
}
