/*
 * Picks a counter's template and its place on the screen from one table, kCounters. Both overrides
 * use currencyType as the index, so a new CounterCurrency value needs a row at the same position;
 * without one the lookup would read past the end.
 */
#include "economy/counters/CurrencyStatViewInstantiator.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/data/Text.h"

DESCRIBE(CurrencyStatViewInstantiator, StatViewInstantiatior) {
  FIELDS(currencyType);
}

// In the order of CounterCurrency.
static constexpr struct {
  std::string_view moldkit;
  // Called on MetaGame() with the counter's object. Golden and streak share one place.
  void (MetaGameBehavior::*place)(SceneObject*) const;
} kCounters[] = {
    {"StatView_Coins_Particles", &MetaGameBehavior::SetToCreditsStatViewPos},
    {"StatView_Gems", &MetaGameBehavior::SetToGemsStatViewPos},
    {"StatView_GoldCurrency", &MetaGameBehavior::SetToGoldenStatViewPos},
    {"StatView_Streak", &MetaGameBehavior::SetToGoldenStatViewPos},
    {"StatView_Spins", &MetaGameBehavior::SetToSpinsStatViewPos},
};

SceneObject* CurrencyStatViewInstantiator::GetMoldkitFromTheme() {
  // For gems the index is 1, which gives "StatView_Gems", or "StatView_Gems_anchored" when
  // useNewAnchorsAndStatViews is set.
  const std::string_view name = kCounters[static_cast<size_t>(currencyType)].moldkit;
  return MoldkitLoader::LoadMoldkit("StatViews",
                                    Concat(name, useNewAnchorsAndStatViews ? "_anchored" : ""));
}

void CurrencyStatViewInstantiator::OverrideStatViewPostion(SceneObject* rect) {
  (MetaGame().*kCounters[static_cast<size_t>(currencyType)].place)(rect);
}
