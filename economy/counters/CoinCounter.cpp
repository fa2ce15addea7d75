/*
 * Ties coins to the shared counter and trail: the instantiator names the two coin templates and
 * has the running game place the counter through SetToCreditsStatViewPos.
 */
#include "economy/counters/CoinCounter.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"

DESCRIBE(CoinCurrencyParticles, CurrencyParticles) {}
DESCRIBE(CoinCurrencyCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}
DESCRIBE(CurrencyBalance, CoinCurrencyStatView) {}

CoinCurrencyCollectAnimationInstantiator::CoinCurrencyCollectAnimationInstantiator()
    : CurrencyCollectAnimationInstantiator("StatView_Coins_Particles", "Anim_Coins_Particles",
                                           &MetaGameBehavior::SetToCreditsStatViewPos) {}
