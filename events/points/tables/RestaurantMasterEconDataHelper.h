#pragma once
// Reads the table of a master event, which pays for each restaurant or forest that is completed:
// from its seventh line on, a level and two amounts.

#include "events/points/tables/CommonEventEconDataHelper.h"

#include <map>

struct RestaurantMasterRewardData {
  std::map<int, RewardList> rewardList;  // by level

  // Levels beyond the table get its last row. None for a gap.
  const RewardList* Find(int level) const;
  Decimal AmountOf(LDQEventRewardType type, int level) const;  // 0 when there is none
};

class RestaurantMasterEconDataHelper {
 public:
  static RestaurantMasterRewardData ParseCSV();      // of the running game
  static RestaurantMasterRewardData ParseCSV_LDQ();  // coins, spins
  static RestaurantMasterRewardData ParseCSV_GVQ();  // acorns, coins
};
