#include "app/Rewards.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "engine/data/Clock.h"

#include <algorithm>
#include <map>
#include <string>

static Plugs<Rewards::Grant>& Grants() {
  static auto& grants = *new Plugs<Rewards::Grant>("kind of reward");
  return grants;
}

Rewards::Kind::Kind(Games games, std::string_view type, Grant grant, std::source_location from) {
  Grants().Add({games, 0, std::string(type), from}, grant);
}

bool Rewards::Give(std::string_view type, const Decimal& amount, std::string_view source) {
  const Grant* const grant = Grants().Find(type);
  if (grant) (*grant)(amount, source);
  return grant;
}

bool Rewards::CanGive(std::string_view type) {
  return Grants().Find(type);
}

static Plugs<Rewards::Play>& GamesForRewards() {
  static auto& games = *new Plugs<Rewards::Play>("game for a reward");
  return games;
}

Rewards::Game::Game(Games games, std::string_view type, Play play, std::source_location from) {
  GamesForRewards().Add({games, 0, std::string(type), from}, play);
}

bool Rewards::IsPlayedFor(std::string_view type) {
  return GamesForRewards().Find(type);
}

bool Rewards::PlayFor(std::string_view type, std::string_view source, Action paid) {
  const Play* const play = GamesForRewards().Find(type);
  return play && (*play)(source, paid);
}

void Rewards::RemoveAds() {
  App::Player()->SetRemovedAds(true);
}

void Rewards::ExtendNoAdsPeriod(int months) {
  PlayerProperties& player = *App::Player()->properties;
  player.NoAdsEndTime = std::max(player.NoAdsEndTime, Clock::serverNow()).AddMonths(months);
  player.Save(true);
}

Steps<int>& Rewards::GoldenCurrencyBought() {
  static auto& steps = *new Steps<int>;
  return steps;
}

void Rewards::TellEventsOfGoldenCurrency(const Decimal& amount) {
  if (amount > Decimal() && MetaGame().supportsEvents()) GoldenCurrencyBought().Run(amount.ToInt());
}

static const Rewards::Kind credits(kAllGames, "credits",
                                   [](const Decimal& amount, std::string_view source) {
                                     App::Player()->AddCredits(amount, source);
                                   });
static const Rewards::Kind gems(kAllGames, "gems",
                                [](const Decimal& amount, std::string_view source) {
                                  App::Player()->AddGems(amount.ToInt(), source);
                                });
static const Rewards::Kind petsFood(kAllGames, "pets_food",
                                    [](const Decimal& amount, std::string_view source) {
                                      App::Player()->AddPetsFood(amount.ToInt(), source);
                                    });
static const Rewards::Kind golden(kAllGames, "golden_currency",
                                  [](const Decimal& amount, std::string_view) {
                                    ::Player* const player = App::Player();
                                    player->SetStars(player->stars() + amount.ToInt());
                                  });
