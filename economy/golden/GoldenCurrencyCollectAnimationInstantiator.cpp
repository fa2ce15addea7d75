/*
 * Chooses the templates for the golden counter and its particles, and has the running game place
 * the counter.
 */
#include "economy/golden/GoldenCurrencyCollectAnimationInstantiator.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/resources/MoldkitLoader.h"

DESCRIBE(GoldenCurrencyCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}

SceneObject* GoldenCurrencyCollectAnimationInstantiator::GetMoldkitFromTheme() {
  // The whole name is chosen here, so both variants have to exist among the "StatViews" templates.
  return MoldkitLoader::LoadMoldkit("StatViews", useNewAnchorsAndStatViews
                                                     ? "StatView_GoldCurrency_anchored"
                                                     : "StatView_GoldCurrency");
}

SceneObject* GoldenCurrencyCollectAnimationInstantiator::GetParticleSystemMoldkitFromTheme() {
  // The particles have one template, whichever variant of the counter is in use.
  return MoldkitLoader::LoadMoldkit("StatViews", "Anim_GoldCurrency_Particles");
}

void GoldenCurrencyCollectAnimationInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  MetaGame().SetToGoldenStatViewPos(rect);
}
