#pragma once
// Lets what a particle system throws out fly to a point, such as a counter that grows with each
// piece, and tells when one and when all of them are there.

#include "engine/scene/Component.h"

class ParticleAttraction : public Component {
 public:
  Ref<Particles> PS;            // none: on the same object
  Ref<SceneObject> endPoint;    // none: this object
  float attractionSpeed = 100;  // units a second; 0: on the way as long as the particles live

  // So many, one after the other within `seconds`. Each of them arrives, also while nobody sees it.
  void Throw(int count, float seconds);
  void Stop();  // those that are still on their way no longer count

  Event<> OnParticleHitCallback;
  Event<> OnParticleHitsCompleteCallback;

 private:
  void ThrowNow(int count);
  void Arrive(int);

  int onTheirWay_ = 0;
};
