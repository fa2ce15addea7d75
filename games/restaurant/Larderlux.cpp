// The slot restaurant game, and what the shared floors ask of it.

#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "app/Rewards.h"
#include "app/player/PlayerHooks.h"
#include "economy/ads/AdsHooks.h"
#include "economy/counters/CounterHooks.h"
#include "economy/store/StoreHooks.h"
#include "features/gifts/GiftHooks.h"
#include "games/restaurant/LDQBehaviors.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"

namespace Larderlux {

// Each maker names a shared base type and this game's own type for it, so code that asks by game
// id gets the restaurant's classes through the bases it knows.
static const GameTypes::Entry larderlux({
    .id = GameId::Larderlux,
    .player = GameTypes::Make<Player, LDQPlayer>,
    .econ = GameTypes::Make<GameEcon, LDQGameEcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, LDQGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, LDQMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, LDQHackBehavior>,
    .configure =
        [](AppConfigs& configs) {
          configs.appConfig->Free_Android.appName = "Larder Lux";
          // The game's config is built from the shared one and then takes its place. The new
          // object is complete before the pointer lets go of the old one, and the price below is
          // written to the new one.
          configs.econConfig = std::make_shared<LDQEconConfig>(*configs.econConfig);
          configs.econConfig->DefaultNoAdsPackagePrice = 2.99f;
        },
});

static const Rewards::Kind spins(kRestaurantGame, "spins",
                                 [](const Decimal& amount, const Rewards::Reason& reason) {
                                   // Spins are whole numbers, so the decimal amount becomes an int
                                   // here. Of the reason only the source goes along.
                                   LDQManager::GiveSpins(amount.ToInt(), reason.source);
                                 },
                                 {"won_spins", "{0} spins", "{0} spin"});
// The player is looked up inside the lambda, when the question is asked, so building this static
// object needs no player.
static const Answer spinBalance(kRestaurantGame, CounterHooks::Get().spins,
                                [] { return LDQPlayer::Instance()->spins; });
static const Answer videos(kRestaurantGame, AdsHooks::Get().videosNeedNoLevel, [] { return true; });
// The pack's size follows the player's level, so the answer can change between two calls.
static const Answer smallestSpinPack(kRestaurantGame, StoreHooks::Get().spinsOf199Pack, [] {
  return LDQGameEconHelper::Get199SpinPackAmount(MetaGame().PlayerLevel());
});
// Stars are never told lower than the player's own count: with 12 of his own, a told 9 becomes 12,
// while a told 15 stays 15.
static const Answer stars(kRestaurantGame, PlayerHooks::Get().starsTold, [](int told) {
  return std::optional(std::max(LDQPlayer::Instance()->stars(), told));
});
static const Answer giftCoins(kRestaurantGame, GiftHooks::Get().coins,
                              LDQGameEconHelper::GetDailyBonusRewardAmount);

}  // namespace Larderlux
