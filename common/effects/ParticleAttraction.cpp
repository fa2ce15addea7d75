/*
 * Spreads particles over a time, sends them to a target and reports each arrival and the last one.
 * Throw, Arrive and Stop share the count onTheirWay_; after Stop it is zero, and late arrivals are
 * ignored.
 */
#include "common/effects/ParticleAttraction.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Particles.h"

DESCRIBE(ParticleAttraction, Component) {
  FIELDS(PS, endPoint, attractionSpeed);
}

void ParticleAttraction::Throw(int count, float seconds) {
  if (!PS) PS = Get<Particles>();
  if (!PS || count <= 0) return OnParticleHitsCompleteCallback();
  PS->arrived.AddOnce(this, &ParticleAttraction::Arrive);
  // All at once, before the first flies: an early arrival must not pass for the last.
  onTheirWay_ += count;
  const auto throwDue = [this, left = count](float later) mutable {
    // The tween falls from count to 0, and each whole number passed is a particle: with 10 left,
    // 7.4 throws 3 and leaves 7.
    const int due = left - static_cast<int>(later);
    left -= due;
    if (due > 0) ThrowNow(due);
  };
  Tween::Number(this, static_cast<float>(count), 0, seconds, throwDue).SetEase(Ease::kLinear);
}

void ParticleAttraction::ThrowNow(int count) {
  SceneObject* const target = endPoint ? endPoint.get() : object();
  const float way = target->worldPosition().DistanceTo(PS->object()->worldPosition());
  // At a speed of 300 a way of 600 takes 2 seconds.
  PS->FlyTo(target, count, attractionSpeed > 0 ? way / attractionSpeed : PS->life);
}

void ParticleAttraction::Arrive(int) {
  if (onTheirWay_ == 0) return;
  --onTheirWay_;
  OnParticleHitCallback();
  if (onTheirWay_ == 0) OnParticleHitsCompleteCallback();
}

void ParticleAttraction::Stop() {
  Tween::KillAll(this);
  onTheirWay_ = 0;
}
