#include "app/Rewards.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"

#include <map>
#include <string>

static std::map<std::string, Rewards::Grant, std::less<>>& Grants() {
  static auto& grants = *new std::map<std::string, Rewards::Grant, std::less<>>;
  return grants;
}

Rewards::Kind::Kind(std::string_view type, Grant grant) {
  Grants()[std::string(type)] = grant;
}

bool Rewards::Give(std::string_view type, const Decimal& amount, std::string_view source) {
  const auto grant = Grants().find(type);
  if (grant == Grants().end()) return false;
  grant->second(amount, source);
  return true;
}

void Rewards::RemoveAds() {
  App::Player()->SetRemovedAds(true);
}

Steps<int>& Rewards::GoldenCurrencyBought() {
  static auto& steps = *new Steps<int>;
  return steps;
}

void Rewards::TellEventsOfGoldenCurrency(const Decimal& amount) {
  if (amount > Decimal() && MetaGame().supportsEvents()) GoldenCurrencyBought().Run(amount.ToInt());
}

static const Rewards::Kind credits("credits", [](const Decimal& amount, std::string_view source) {
  App::Player()->AddCredits(amount, source);
});
static const Rewards::Kind gems("gems", [](const Decimal& amount, std::string_view source) {
  App::Player()->AddGems(amount.ToInt(), source);
});
static const Rewards::Kind petsFood("pets_food",
                                    [](const Decimal& amount, std::string_view source) {
                                      App::Player()->AddPetsFood(amount.ToInt(), source);
                                    });
static const Rewards::Kind golden("golden_currency", [](const Decimal& amount, std::string_view) {
  ::Player* const player = App::Player();
  player->SetStars(player->stars() + amount.ToInt());
});
