/*
 * Holds the prices, levels and prizes of clubs and answers questions about them. The built-in
 * values are made once, copied for each ClubEconomy and overlaid with the settings of the call.
 * The constructor then adds up the costs of the levels, and the methods on seats and levels search
 * that list. Amounts from requests are checked against the offered options.
 */
#include "server/clubs/ClubEconomy.h"

#include "engine/data/Decimal.h"
#include "server/SettingsFolder.h"
#include "server/knobs/Knobs.h"

#include <algorithm>

namespace {

// From the best tier to the lowest: tier 1 is the first entry and tier 15 the last.
constexpr std::string_view kTiers[] = {"Master I",   "Diamond I", "Platinum I", "Gold I",
                                       "Gold II",    "Gold III",  "Silver I",   "Silver II",
                                       "Silver III", "Bronze I",  "Bronze II",  "Bronze III",
                                       "Bronze IV",  "Bronze V",  "Bronze VI"};

// Seats, and the coins that it takes to get there from the level before.
constexpr std::pair<int, int> kLevels[] = {
    {10, 0},     {15, 1000},  {20, 1250},  {25, 1500},  {30, 2000},  {35, 2500},  {40, 3000},
    {45, 4000},  {50, 5000},  {55, 7500},  {60, 10000}, {65, 12500}, {70, 15000}, {75, 17500},
    {80, 20000}, {85, 22500}, {90, 25000}, {95, 27500}, {97, 30000}, {100, 35000}};

Json Usual() {
  Json economy = *Json::Parse(R"({
    "cost_of_club": 120,
    "daily_reward": 15,
    "requirement_opts": {"definition": [0, 500, 1000, 2500, 5000, 10000, 25000]},
    "contribution_opts": {"definition": [50, 150, 250], "cooldown_min": 1440}})");
  for (const auto& [seats, coins] : kLevels)
    economy.Edit("club_members_coins")
        .Edit("definition")
        .Add(Json().Set("max_members", seats).Set("coin_support", coins));
  // The first tier pays 800, 480, 320 and 160 for its four bands; each tier below starts 50 lower,
  // so the last pays 100, 60, 40 and 20.
  int prize = 800;
  for (const std::string_view tier : kTiers) {
    economy.Edit("season_rewards")
        .Set(tier, Json()
                       .Set("1_2", ToText(prize))
                       .Set("3_5", ToText(prize * 3 / 5))
                       .Set("6_11", ToText(prize * 2 / 5))
                       .Set("12", ToText(prize / 5)));
    prize -= 50;
  }
  return economy;
}

bool Offers(const Json& options, const Decimal& amount) {
  return std::ranges::any_of(options["definition"],
                             [&](const Json& option) { return option.Decimal(-1) == amount; });
}

}  // namespace

ClubEconomy::ClubEconomy(const ServerCall& call) {
  static const Json usual = Usual();
  values_ = usual;
  Merge(values_, call.Settings("clubs"));
  // A running sum turns the cost of each step into the total for its level: 0, 1000, 1250 and 1500
  // become 0, 1000, 2250 and 3750.
  int64_t coins = 0;
  for (const Json& level : values_["club_members_coins"]["definition"])
    levels_.push_back({level["max_members"].Int(), coins += level["coin_support"].Long()});
  // SeatsAt and CoinsFor read an entry without asking whether there is one.
  if (levels_.empty()) levels_.push_back({kLevels[0].first, 0});
}

// Counts the levels whose total is reached: with the usual values 2249 coins give level 2 and 2250
// give level 3. The totals have to ascend for this search.
int ClubEconomy::LevelAt(int64_t coins) const {
  const auto reached =
      std::ranges::upper_bound(levels_, coins, {}, &Level::coins) - levels_.begin();
  return std::max<int>(reached, 1);
}

// 22 seats take the level with 25, thus 3750 coins; more seats than the top level has give the top
// level's total.
int64_t ClubEconomy::CoinsFor(int seats) const {
  for (const Level& level : levels_)
    if (level.seats >= seats) return level.coins;
  return levels_.back().coins;
}

bool ClubEconomy::IsGift(const Decimal& coins) const {
  return coins > 0 && Offers(values_["contribution_opts"], coins);
}

bool ClubEconomy::IsRequirement(const Decimal& golden) const {
  return golden == 0 || (golden > 0 && Offers(values_["requirement_opts"], golden));
}

// The price grows with the square of the multiplier: at c_s 100, a step of 0.1 from 1.1 is 12.1,
// rounded up to 13.
Decimal ClubEconomy::PriceOfStep(ServerCall& call, const Decimal& step, const Decimal& multiplier) {
  const Json knobs = KnobsInForce(call)["gameplay"]["c_m"];
  const Json steps =
      knobs["m_io"].IsArray() ? knobs["m_io"] : Json::Parse("[0.1, 0.2, 0.5, 1.0]").value();
  const bool onSale = std::ranges::any_of(
      steps, [&](const Json& one) { return one.Decimal() > 0 && one.Decimal() == step; });
  return onSale ? (step * multiplier * multiplier * std::max(knobs["c_s"].Int(100), 1)).Ceiling()
                : Decimal();
}

int64_t ClubEconomy::Gift(int choice) const {
  const Json& options = values_["contribution_opts"]["definition"];
  return options.empty() ? 0 : options[choice % options.size()].Long();
}

int64_t ClubEconomy::secondsBetweenGifts() const {
  return values_["contribution_opts"]["cooldown_min"].Long() * 60;
}

// `tier` has to be 1 to 15. By the usual values, rank 4 in tier 4 gets three fifths of 650, which
// is 390.
int64_t ClubEconomy::SeasonPrize(int tier, int rank) const {
  const char* const band = rank <= 2 ? "1_2" : rank <= 5 ? "3_5" : rank <= 11 ? "6_11" : "12";
  return values_["season_rewards"][kTiers[tier - 1]][band].Long();
}
