/*
 * Hands the golden currency's notice, template names and place to the base classes, which do the
 * rest. The particles use the notice name of VazezeZudozaZuvivir, which is also the one the golden
 * apple counter follows.
 */
#include "economy/golden/GoldenCounter.h"

#include "app/behavior/MetaGameBehavior.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/scene/Type.h"

DESCRIBE(GoldenApplesParticles, CurrencyParticles) {}
DESCRIBE(GoldenCurrencyCollectAnimationInstantiator, CurrencyCollectAnimationInstantiator) {}

GoldenApplesParticles::GoldenApplesParticles()
    : CurrencyParticles(VazezeZudozaZuvivir::ON_BALANCE_UPDATE) {}

GoldenCurrencyCollectAnimationInstantiator::GoldenCurrencyCollectAnimationInstantiator()
    : CurrencyCollectAnimationInstantiator("StatView_GoldCurrency", "Anim_GoldCurrency_Particles",
                                           &MetaGameBehavior::SetToGoldenStatViewPos) {}
