#pragma once
// What clubs cost and pay. The game is sent these values and charges by them, and the server holds
// each request against them. A clubs.json among the settings, such as clubs.Saywheel.json for a
// game that counts in gems, changes single ones.

#include "server/Route.h"

class ClubEconomy {
 public:
  explicit ClubEconomy(const ServerCall& call);

  const Json& ForGame() const { return values_; }

  int LevelAt(int64_t coins) const;  // from 1
  int TopLevel() const { return static_cast<int>(levels_.size()); }
  int SeatsAt(int64_t coins) const { return levels_[LevelAt(coins) - 1].seats; }
  int64_t CoinsFor(int seats) const;  // the least that buy so many

  bool IsGift(const Decimal& coins) const;
  bool IsRequirement(const Decimal& golden) const;
  // What the game charges for so much more of a multiplier; 0 for a step that is not on sale.
  static Decimal PriceOfStep(ServerCall& call, const Decimal& step, const Decimal& multiplier);
  int64_t Gift(int choice) const;  // any number chooses one
  int64_t secondsBetweenGifts() const;
  int64_t dailyReward() const { return values_["daily_reward"].Long(); }
  int64_t SeasonPrize(int tier, int rank) const;  // for each member; ranks count from 1

 private:
  struct Level {
    int seats;
    int64_t coins;  // with those of all levels before
  };
  Json values_;
  std::vector<Level> levels_;
};
