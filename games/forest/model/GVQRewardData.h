/*
 * Pairs a kind of reward with its amount; the two-argument constructor leaves id and transformToId
 * at -1, as for the entries of the mystery chest's pool.
 */
#pragma once
// One thing that a chest of the forest game can hold.

#include "engine/data/Decimal.h"

namespace Groveline {

enum class GVQRewardType {
  None = 0,
  Acorn = 1,
  Coin = 2,
  AcornMultiplier = 3,
  Shield = 4,
  Raid = 5,
  Attack = 6,
  IslandParadiseSymbol = 7,
};

struct GVQRewardData {
  GVQRewardData() = default;
  GVQRewardData(GVQRewardType rewardType, int amount) : rewardType(rewardType), amount(amount) {}
  GVQRewardData(int id, GVQRewardType rewardType, int amount, int transformToId)
      : id(id), rewardType(rewardType), amount(amount), transformToId(transformToId) {}

  int id = -1;
  GVQRewardType rewardType = GVQRewardType::None;
  Decimal amount;
  int transformToId = -1;
};

}  // namespace Groveline
