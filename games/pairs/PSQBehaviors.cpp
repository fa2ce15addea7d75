/*
 * Works out those answers of the picture-pair game that take more than a constant: its credit
 * packs and their prices, the lifetime counts sent with tracking, and the debug action that
 * completes a level. The counts come from the player's properties and the collections manager, and
 * are read afresh on each call.
 */
#include "games/pairs/PSQBehaviors.h"

#include "app/App.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/PlayerProperties.h"
#include "games/pairs/collections/PSQCollectionsManager.h"
#include "games/pairs/play/PSQGameplayController.h"

#include <algorithm>

namespace KVQ::Pairsnap {

std::shared_ptr<PackageDefinitions> PSQMetaGameBehavior::getDefinitions() const {
  // Each call builds a new object, so callers do not share one.
  return std::make_shared<PSQPackageDefinitions>();
}

bool PSQMetaGameBehavior::ListsCreditPackAt(float salePrice) const {
  // Prices are matched exactly as floats: 4.99f is found, 5.0f is not.
  constexpr float kPrices[] = {0.99f, 2.99f, 4.99f, 9.99f, 19.99f, 49.99f, 99.99f};
  return std::ranges::count(kPrices, salePrice) > 0;
}

// The power-ups count on the word games' counters of hints.
void PSQMetaGameBehavior::AppendUserProperties(std::string_view, Json& userProperties) const {
  const PlayerProperties& player = *App::Player()->properties;
  // Total usage is the sum of the three counters sent singly beside it: 5 hints, 2 pickers and 1
  // mega hint make 8.
  userProperties.Set("Lifetime Hint Powerups", player.LifetimeHints)
      .Set("Lifetime Powerup Usage",
           player.LifetimeHints + player.LifetimeHintPickers + player.LifetimeMegaHints)
      .Set("Lifetime Change Image Powerups", player.LifetimeHintPickers)
      .Set("Lifetime Shuffle Powerups", player.LifetimeMegaHints);
  // Without a collections manager the property is left out, not sent as zero.
  if (const auto* const collections = PSQCollectionsManager::Instance())
    userProperties.Set("Lifetime Collections Completed", collections->CompletedCollections());
}

void PSQHackBehavior::Hack_CompleteLevelBehavior() {
  if (auto* const game = PSQGameplayController::Instance()) game->OnLevelCompleted();
}

PackageDefinitions::Packages PSQPackageDefinitions::StandardCreditsScheme() const {
  // A tenth of the starter pack's coins in whole numbers, but at least 10: 259 gives 25, and 60
  // gives 10.
  const float withNoAds = float(std::max(10, App::getGameEcon()->NoAdsStarterPackCoinAmount / 10));
  return {
      Pack("id_removeAds1", "credits", withNoAds, 2.99f),
      Pack("id_credits1", "credits", 24, 0.99f),
      Pack("id_credits199", "credits", 48, 1.99f),
      Pack("id_credits2", "credits", 72, 2.99f),
      Pack("id_credits3", "credits", 134, 4.99f),
      Pack("id_credits4", "credits", 290, 9.99f),
      Pack("id_credits5", "credits", 630, 19.99f),
      Pack("id_credits6", "credits", 1700, 49.99f),
      Pack("id_credits9", "credits", 3600, 99.99f),
  };
}

}  // namespace KVQ::Pairsnap
