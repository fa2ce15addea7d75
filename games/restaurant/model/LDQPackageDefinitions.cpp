/*
 * Builds the lists of coin packs, spin packs and special offers, each entry with an id, a
 * currency, an amount and a price. Ids and prices are fixed here, while all but two of the amounts
 * come from the definition of the player's level. That level is looked up on each call, so a list
 * made before a level change still holds the old amounts.
 */
#include "games/restaurant/model/LDQPackageDefinitions.h"

#include "app/behavior/MetaGameBehavior.h"
#include "games/restaurant/model/LDQGameEconHelper.h"

namespace Larderlux {

static const LDQLevelDef& SoldLevel() {
  return LDQGameEconHelper::GetLDQLevelDef(MetaGame().PlayerLevel());
}

// The first is in the catalogue only: the store lists no pack at its price.
LDQPackageDefinitions::Packages LDQPackageDefinitions::StandardCreditsScheme() const {
  // Numbers in the ids are not prices: id_credits3 costs 4.99 and id_credits4 costs 9.99.
  const LDQLevelDef& level = SoldLevel();
  return {Pack("id_credits1", "credits", 1, 0.99f),
          Pack("id_credits199", "credits", level.getCoin199Pack(), 1.99f),
          Pack("id_credits3", "credits", level.getCoin499Pack(), 4.99f),
          Pack("id_credits4", "credits", level.getCoin999Pack(), 9.99f),
          Pack("id_credits5", "credits", level.getCoin1999Pack(), 19.99f),
          Pack("id_credits6", "credits", level.getCoin4999Pack(), 49.99f),
          Pack("id_credits9", "credits", level.getCoin9999Pack(), 99.99f)};
}

LDQPackageDefinitions::Packages LDQPackageDefinitions::SpinPackages() const {
  const LDQLevelDef& level = SoldLevel();
  // The first pack gives the same number of spins at every level; the other six follow the level.
  return {Pack("id_removeAds1", "spins", LDQGameEcon::NoAdsSpinQuantity, 2.99f),
          Pack("id_spins1", "spins", level.spins199Pack(), 1.99f),
          Pack("id_spins2", "spins", level.spins499Pack(), 4.99f),
          Pack("id_spins3", "spins", level.spins1199Pack(), 11.99f),
          Pack("id_spins4", "spins", level.spins1999Pack(), 19.99f),
          Pack("id_spins5", "spins", level.spins4999Pack(), 49.99f),
          Pack("id_spins6", "spins", level.spins9999Pack(), 99.99f)};
}

LDQPackageDefinitions::Packages LDQPackageDefinitions::SpecialPackages() const {
  const LDQLevelDef& level = SoldLevel();
  // Both free-user packs hold the same number of spins at different prices, 4.99 and 3.99, so only
  // the id and the price tell them apart.
  return {Pack("larder_lux_ooc_bundle", "credits", level.coinsOOCBundle, 3.99f),
          Pack("larder_lux_oos_free1", "spins", level.spinsOOSBundle_FreeUser(), 4.99f),
          Pack("larder_lux_oos_free2", "spins", level.spinsOOSBundle_FreeUser(), 3.99f),
          Pack("larder_lux_oos_paid1", "spins", level.spinsOOSBundle_PaidUser099Pack(), 0.99f),
          Pack("larder_lux_oos_paid2", "spins", level.spinsOOSBundle_PaidUser199Pack(), 1.99f),
          Pack("larder_lux_oos_paid3", "spins", level.spinsOOSBundle_PaidUser399Pack(), 3.99f)};
}

}  // namespace Larderlux
