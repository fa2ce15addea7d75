#pragma once
// Gives a screen the counter of the golden currency and shows a gain on it.

#include "economy/counters/CurrencyCollectAnimationInstantiator.h"

class GoldenCurrencyCollectAnimationInstantiator : public CurrencyCollectAnimationInstantiator {
 protected:
  SceneObject* GetMoldkitFromTheme() override;
  SceneObject* GetParticleSystemMoldkitFromTheme() override;
  void OverrideStatViewPostion(SceneObject* rect) override;
};
