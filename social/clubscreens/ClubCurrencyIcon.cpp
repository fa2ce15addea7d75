/*
 * Chooses once, at creation, between the picture already on the object and a gem, by asking the
 * game whether rewards, contributions or multipliers are in coins.
 */
#include "social/clubscreens/ClubCurrencyIcon.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"

namespace KVQ::Social::Leagues {

DESCRIBE(ClubCurrencyIcon, Component) {
  FIELDS(purpose);
}

void ClubCurrencyIcon::OnCreated() {
  const bool coins = purpose == Purpose::Rewards        ? MetaGame().leaguesRewardsCoins()
                     : purpose == Purpose::Contribution ? MetaGame().leaguesContributeCostCoins()
                                                        : MetaGame().leaguesMultiplierCostCoins();
  // With coins nothing is set, so the object must come with the coin picture.
  if (!coins) Get<Image>()->SetSprite("ui/currencies/gem");
}

}  // namespace KVQ::Social::Leagues
