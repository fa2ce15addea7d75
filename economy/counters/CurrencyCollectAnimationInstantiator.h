#pragma once
// Gives a screen the counter of a currency and shows a gain on it: what was won flies there, and it
// counts up. Credit the balance first, then let it be seen. Each currency has a subclass.

#include "common/resources/StatViewInstantiatior.h"
#include "engine/data/Decimal.h"
#include "engine/data/Geometry.h"

class CurrencyParticles;
class CurrencyStatView;

class CurrencyCollectAnimationInstantiator : public StatViewInstantiatior {
 public:
  bool disableOnComplete = false;                // the counter leaves at the end
  float delayBeforeAnimationConclusion = 0.25f;  // seconds after the count
  Vec2 tweenPointBeforePlay;           // the counter slides in from there and back; 0 0: stays
  Ref<SceneObject> particlesStartPos;  // none: this object
  Action OnCompleteCallback;

  // A negative delay keeps the one that was set.
  void Play(int fromValue, const Decimal& toValue, float delayBeforeComplete = -1);
  CurrencyParticles* GetParticles() const { return flyingParticles.get(); }

 protected:
  void SetupAnimatedElements() override;
  virtual SceneObject* GetParticleSystemMoldkitFromTheme() = 0;

 private:
  CurrencyStatView* Counter() const;
  void ConcludeAnimation();
  void Leave();

  Ref<CurrencyParticles> flyingParticles;
};
