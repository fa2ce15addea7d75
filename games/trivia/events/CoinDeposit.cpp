/*
 * Plays the sound and the particle trail of a deposit, holds touch input for 1.25 seconds, then
 * runs the callback.
 */
#include "games/trivia/events/CoinDeposit.h"

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/ui/touch/Input.h"
#include "ui/audio/Play.h"

Routine CoinDeposit(CurrencyCollectAnimationInstantiator* counter, int coins, SceneObject* to,
                    Action then) {
  constexpr int kCoinsAParticle = 10;
  PlaySound("CoinDeposit");
  if (CurrencyParticles* const trail = counter->GetParticles()) {
    trail->SetOrigin(counter->Counter()->AppleIcon());
    // Whole tens only: 25 coins send 2 particles.
    trail->PlayParticles(to->worldPosition(), coins / kCoinsAParticle, true);
  }
  // Locked and waited for even when there is no trail, so the callback still comes.
  Input::SwitchOff(counter);
  co_await Seconds(1.25);
  Input::SwitchOn(counter);
  then();
}
