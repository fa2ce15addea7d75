/*
 * Turns the name of a reward into the function that grants it, or into the game that is played for
 * it. Two registries hold such a function and its wording under each type: Give reads the first,
 * PlayFor the second, and WordsFor both. Lookups go by the running game, so a type may be known in
 * one game and refused in another. The basic kinds at the end register through the same
 * constructor that features use, and their functions change the player's balances.
 */
#include "app/Rewards.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"

#include <algorithm>
#include <string>

static constexpr std::string_view kCoins = "credits";

// One shape serves both registries: the function is a Grant in the first and a Play in the second.
template <class Give>
struct Known {
  Give give;
  Rewards::Words words;
};
static Lasting<Plugs<Known<Rewards::Grant>>> Grants("kind of reward");
static Lasting<Plugs<Known<Rewards::Play>>> GamesForRewards("game for a reward");

Rewards::Kind::Kind(Games games, std::string_view type, Grant grant, Words words,
                    std::source_location from) {
  Grants().Add({games, 0, std::string(type), from}, {grant, words});
}

Rewards::Words Rewards::WordsFor(std::string_view type) {
  // A type that is in both registries takes its words from the grant.
  if (const auto* const kind = Grants().Find(type)) return kind->words;
  const auto* const game = GamesForRewards().Find(type);
  return game ? game->words : Words();
}

bool Rewards::Give(std::string_view type, const Decimal& amount, const Reason& reason,
                   Arrival arrival) {
  // Logged before the lookup result matters, so a negative amount of an unknown type is reported
  // too. An unknown type with a valid amount only returns false.
  if (amount < 0) Log::Error("A gain of ", amount, " ", type, " is refused: ", reason.source);
  const auto* const kind = Grants().Find(type);
  if (!kind || amount < 0) return false;
  kind->give(amount, reason);
  if (type == kCoins && arrival == kAtOnce)
    CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  return true;
}

bool Rewards::CanGive(std::string_view type) {
  return Grants().Find(type);
}

Rewards::Game::Game(Games games, std::string_view type, Play play, Words words,
                    std::source_location from) {
  GamesForRewards().Add({games, 0, std::string(type), from}, {play, words});
}

bool Rewards::IsPlayedFor(std::string_view type) {
  return GamesForRewards().Find(type);
}

bool Rewards::PlayFor(std::string_view type, std::string_view source, const std::string& once,
                      Action paid) {
  const auto* const game = GamesForRewards().Find(type);
  // False either because no game is registered for the type or because its own function returned
  // false.
  return game && game->give(source, once, paid);
}

void Rewards::RemoveAds() {
  App::Player()->SetRemovedAds(true);
}

void Rewards::ExtendNoAdsPeriod(int months) {
  PlayerProperties& player = *App::Player()->properties;
  // Counts from the later of the stored end and now. An end ten days ahead moves one month beyond
  // itself, while an end ten days ago gives one month from now, so no remaining time is lost.
  player.NoAdsEndTime = std::max(player.NoAdsEndTime, Clock::utcNow()).AddMonths(months);
  player.Save(true);
}

void Rewards::TellEventsOfGoldenCurrency(const Decimal& amount) {
  if (amount > Decimal() && MetaGame().supportsEvents()) GoldenCurrencyBought().Run(amount.ToInt());
}

// Passes on the source alone; "gems_won" hands the other parts of the reason to tracking itself.
static void GiveGems(const Decimal& amount, const Rewards::Reason& reason) {
  App::Player()->AddGems(amount.ToInt(), reason.source);
}

// Registered for all games, the widest scope, so a game or a family can replace one of these by
// registering the same type for itself.
static const Rewards::Kind kinds[] = {
    {kAllGames,
     kCoins,
     [](const Decimal& amount, const Rewards::Reason& reason) {
       App::Player()->AddCredits(amount, reason.source, reason.subSource, reason.facts);
     },
     {"won_coins", "{0} coins", "{0} coin"}},
    {kAllGames, "gems", &GiveGems, {"won_gems", "{0} gems", "{0} gem"}},
    {kAllGames,
     "gems_won",  // which tracking hears of, unlike what is bought
     [](const Decimal& amount, const Rewards::Reason& reason) {
       GiveGems(amount, reason);
       App::Player()->TrackNonCoinReward(reason.source, reason.subSource, "Gems", ToText(amount),
                                         reason.facts);
     },
     {"won_gems", "{0} gems", "{0} gem"}},
    {kAllGames,
     "pets_food",
     [](const Decimal& amount, const Rewards::Reason& reason) {
       App::Player()->AddPetsFood(amount.ToInt(), reason.source, reason.subSource, nullptr,
                                  reason.facts);
     },
     {"won_food", "{0} pet supplies", "{0} pet supply"}},
    {kAllGames,
     "golden_currency",
     [](const Decimal& amount, const Rewards::Reason&) {
       ::Player* const player = App::Player();
       // Golden currency is held as the player's stars. The new total is set, not a gain added,
       // and the reason is not passed on.
       player->SetStars(player->stars() + amount.ToInt());
     },
     {"won_golden", "{0} #currency", "{0} #currency_s"}},
};
