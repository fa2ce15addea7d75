#include "economy/golden/GoldenCurrencyCollectAnimationInstantiator.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/resources/MoldkitLoader.h"

static const auto described =
    Describe<GoldenCurrencyCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator>(
        "GoldenCurrencyCollectAnimationInstantiator");

SceneObject* GoldenCurrencyCollectAnimationInstantiator::GetMoldkitFromTheme() {
  return MoldkitLoader::LoadMoldkit("StatViews", useNewAnchorsAndStatViews
                                                     ? "StatView_GoldCurrency_anchored"
                                                     : "StatView_GoldCurrency");
}

SceneObject* GoldenCurrencyCollectAnimationInstantiator::GetParticleSystemMoldkitFromTheme() {
  return MoldkitLoader::LoadMoldkit("StatViews", "Anim_GoldCurrency_Particles");
}

// At the top left stand the buttons of lobby and level: it goes beside them.
void GoldenCurrencyCollectAnimationInstantiator::SetupAnimatedElements() {
  CurrencyCollectAnimationInstantiator::SetupAnimatedElements();
  if (!useNewAnchorsAndStatViews || anchorOverride != Anchor::topLeft) return;
  statViewObject->SetAnchored({256, 0});
  statViewObject->SetSize({290, statViewObject->height()});
}

void GoldenCurrencyCollectAnimationInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  MetaGame().SetToGoldenStatViewPos(rect);
}
