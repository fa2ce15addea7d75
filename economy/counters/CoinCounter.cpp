#include "economy/counters/CoinCounter.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"

static const auto describedTrail =
    Describe<CoinCurrencyParticles, CurrencyParticles>("CoinCurrencyParticles");
static const auto describedCollect =
    Describe<CoinCurrencyCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator>(
        "CoinCurrencyCollectAnimationInstantiator");
static const auto describedMarker =
    Describe<CurrencyBalance, CoinCurrencyStatView>("CurrencyBalance");

void CoinCurrencyCollectAnimationInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  MetaGame().SetToCreditsStatViewPos(rect);
}
