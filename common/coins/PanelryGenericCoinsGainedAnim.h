#pragma once
// Coins that were won on the board: they stream from where they were won to the counter, which
// grows with each of them. OnClosedCallback always comes, also when the screen closes before the
// end; some features credit their coins then.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

class ParticleAttraction;
class TweenCoinsText;

class PanelryGenericCoinsGainedAnim : public Component {
 public:
  Ref<TweenCoinsText> textTween;
  Ref<SceneObject> ParticleStartPos;          // none: this object
  Ref<ParticleAttraction> particleAttractor;  // none: straight to this object
  bool stopOnDisable = true;                  // ends at once when it is hidden
  bool disableWhenComplete = false;
  // The counter grows with each coin that arrives, or (the first off, the second on) by the clock.
  bool useParticleCounter = true, useTweenCounter = false;
  float burstsTime = 1;  // how long coins stream out, in seconds
  // By the clock: when it begins and would end to count, as parts of the whole time.
  float firstCoinPercent = 0.5f, lastCoinPercent = 1.5f;
  float totalTime = 4;
  Event<> OnClosedCallback;

  void Set(const Decimal& instantValue);
  // `forceTextTween`: what is missing at the end is counted, not just shown.
  void Play(const Decimal& startCoins, const Decimal& finalCoins,
            SceneObject* particleStart = nullptr, bool forceTextTween = false);
  float countUpDuration() const { return totalTime * (lastCoinPercent - firstCoinPercent); }

  void OnDisabled() override;

 protected:
  struct Shower {
    int coins;
    float seconds;
  };
  virtual SceneObject* particlesMoldkit() const;
  virtual void Create(SceneObject* contents);  // a copy of that
  virtual Shower shower() const;               // how many coins fly, and for how long they come

  Ref<Particles> coinFlyParticles_;

 private:
  void CreateOnce();
  bool countsParticles() const { return useParticleCounter && !useTweenCounter; }
  void FollowBalance();
  void CountParticle();
  void AllParticlesHome() {
    if (playing_ && countsParticles()) ConcludeAnimation();
  }
  void StartCountingUp();
  void ConcludeAnimation();

  Decimal startCoins_, finalCoins_, balance_;
  int particlesLeft_ = 0;
  bool playing_ = false, forceTextTweenOnAnimFinished_ = false;
};

// Nothing uses this yet. The same with a counter of its own, which comes with the coins and leaves
// after them. It always counts by the clock.
class PanelryGenericCoinsGainedParticleAnim : public PanelryGenericCoinsGainedAnim {
 public:
  PanelryGenericCoinsGainedParticleAnim();
  bool disableStatViewWhenComplete = true;

 protected:
  SceneObject* particlesMoldkit() const override;
  void Create(SceneObject* contents) override;
  Shower shower() const override;
};
