/*
 * Sends a trail of particles to a counter and tells that counter, after a delay, to show its new
 * amount. PlayParticles places the destination, starts the trail and burst, and starts
 * UpdateStatView, which waits and then posts the notice. If the object is not active, the call is
 * kept in onAwake and OnStart makes it later.
 */
#include "economy/counters/CurrencyParticles.h"

#include "app/NotificationCenter.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Particles.h"

#include <algorithm>
#include <cstdlib>

DESCRIBE(CurrencyParticles, Component) {
  REQUIRED(trailParticles, trailDestination);
  FIELDS(burstParticles, offSetVector, statViewDelay);
}

void CurrencyParticles::OnStart() {
  // onAwake is emptied before the stored call runs, so a call that stores itself again is not
  // wiped afterwards.
  if (onAwake) std::exchange(onAwake, {})();
}

void CurrencyParticles::PlayParticles(Vec2 destination, int particleCount, bool animateStatView) {
  constexpr int kMost = 30;  // more would only cover one another
  if (!object()->activeInTree()) {
    // The arguments are captured by value because the call outlives this one. A second call while
    // inactive replaces the first, so just the latest is played.
    onAwake = {this, [=, this] { PlayParticles(destination, particleCount, animateStatView); }};
    return;
  }
  trailDestination->SetWorldPosition(destination + offSetVector);
  // The sign is dropped and the number capped: -5 sends 5 particles, 200 sends 30.
  trailParticles->FlyTo(trailDestination, std::min(std::abs(particleCount), kMost), statViewDelay);
  if (burstParticles) burstParticles->Play();
  if (!GetBalanceUpdateNotifiicationName().empty())
    StartRoutine(UpdateStatView(statViewDelay, animateStatView));
}

void CurrencyParticles::PlayParticles(int particleCount, bool animateStatView) {
  PlayParticles(object()->worldPosition(), particleCount, animateStatView);
}

void CurrencyParticles::SetOrigin(const SceneObject* origin) {
  trailParticles->object()->SetWorldPosition(origin->worldPosition());
  if (burstParticles) burstParticles->object()->SetWorldPosition(origin->worldPosition());
}

Routine CurrencyParticles::UpdateStatView(float delaySeconds, bool animate) {
  co_await Seconds(delaySeconds);
  NotificationCenter::DefaultCenter()->PostNotification(this, GetBalanceUpdateNotifiicationName(),
                                                        CurrencyStatView::GetAnimHT(animate));
}
