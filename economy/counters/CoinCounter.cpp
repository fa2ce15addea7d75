#include "economy/counters/CoinCounter.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"

DESCRIBE(CoinCurrencyParticles, CurrencyParticles) {}
DESCRIBE(CoinCurrencyCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}
DESCRIBE(CurrencyBalance, CoinCurrencyStatView) {}

void CoinCurrencyCollectAnimationInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  MetaGame().SetToCreditsStatViewPos(rect);
}
