#pragma once
// Gives a screen the counter of a currency and shows a gain on it: what was won flies there, and it
// counts up. Credit the balance first, then let it be seen. Each currency has a subclass.

#include "common/resources/StatViewInstantiatior.h"
#include "engine/data/Decimal.h"
#include "engine/data/Geometry.h"

class CurrencyParticles;
class CurrencyStatView;
class MetaGameBehavior;

class CurrencyCollectAnimationInstantiator : public StatViewInstantiatior {
 public:
  bool disableOnComplete = false;                // the counter leaves at the end
  float delayBeforeAnimationConclusion = 0.25f;  // seconds after the count
  Vec2 tweenPointBeforePlay;           // the counter slides in from there and back; 0 0: stays
  Ref<SceneObject> particlesStartPos;  // none: this object
  Action OnCompleteCallback;

  // A negative delay keeps the one that was set. The trail flies from where it stands to the
  // counter's icon, unless other places are given.
  void Play(int fromValue, const Decimal& toValue, float delayBeforeComplete = -1,
            SceneObject* destinationObject = nullptr, SceneObject* originObject = nullptr);
  // Of what has just been added to the balance. Without a counter, `then` runs at once.
  void PlayGain(const Decimal& gain, Action then = {}, SceneObject* originObject = nullptr);
  CurrencyStatView* Counter() const;  // none where the game lacks the currency
  CurrencyParticles* GetParticles() const { return flyingParticles.get(); }
  ~CurrencyCollectAnimationInstantiator() override = 0;

 protected:
  using Place = void (MetaGameBehavior::*)(SceneObject* counter) const;
  // Two templates of the shelf "StatViews", and how the game places that counter.
  CurrencyCollectAnimationInstantiator(std::string_view counter, std::string_view trail,
                                       Place place = nullptr)
      : counter_(counter), trail_(trail), place_(place) {}

  void SetupAnimatedElements() override;
  SceneObject* GetMoldkitFromTheme() override;  // the anchored one, if that is wanted
  SceneObject* GetParticleSystemMoldkitFromTheme() { return Moldkit(trail_); }
  void OverrideStatViewPostion(SceneObject* rect) override;
  static SceneObject* Moldkit(std::string_view name);

 private:
  void ContinueCoinCollectAnimation(int gain, const SceneObject* destination,
                                    const SceneObject* origin);
  void ConcludeAnimation();
  void Leave();

  const std::string_view counter_, trail_;
  const Place place_;
  Ref<CurrencyParticles> flyingParticles;
  bool playing_ = false;
};
