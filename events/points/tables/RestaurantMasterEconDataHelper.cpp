/*
 * Loads a table that maps a level to two rewards and answers lookups in it. ParseCSV picks the
 * table of the running game, and Read turns its rows into a map by level, which Find and AmountOf
 * then search. A missing file leaves the map empty, so lookups find nothing and amounts are 0.
 */
#include "events/points/tables/RestaurantMasterEconDataHelper.h"

#include <algorithm>

using enum LDQEventRewardType;

const RewardList* RestaurantMasterRewardData::Find(int level) const {
  // rbegin() needs at least one row, hence the early return. In a table of levels 1, 2 and 4,
  // level 9 gets row 4, while 3 and 0 get none.
  if (rewardList.empty()) return nullptr;
  const auto row = rewardList.find(std::min(level, rewardList.rbegin()->first));
  return row == rewardList.end() ? nullptr : &row->second;
}

Decimal RestaurantMasterRewardData::AmountOf(LDQEventRewardType type, int level) const {
  if (const RewardList* const rewards = Find(level))
    for (const LDQEventRewardData& reward : *rewards)
      if (reward.rewardType == type) return reward.rewardQty;
  return 0;
}

static RestaurantMasterRewardData Read(std::string_view path, LDQEventRewardType firstType,
                                       LDQEventRewardType secondType) {
  constexpr size_t kFirstRow = 6;
  RestaurantMasterRewardData table;
  const std::vector<std::string> lines = CommonEventEconDataHelper::ReadLines(path);
  for (size_t row = kFirstRow; row < lines.size(); ++row) {
    const std::vector<std::string> cells = Split(lines[row], "\t");
    int level = -1;
    if (cells.size() < 3 || !FromText(cells[0], level) || level < 0) continue;
    const Decimal first = CommonEventEconDataHelper::ParseNumber(cells[1]).value_or(-1);
    const Decimal second = CommonEventEconDataHelper::ParseNumber(cells[2]).value_or(-1);
    // One unreadable or negative amount drops the whole row, which leaves a gap for Find; 0 is
    // accepted. A level listed twice keeps its later row.
    if (first >= 0 && second >= 0)
      table.rewardList[level] = {{firstType, first, 0, {}}, {secondType, second, 0, {}}};
  }
  return table;
}

RestaurantMasterRewardData RestaurantMasterEconDataHelper::ParseCSV() {
  return CommonEventEconDataHelper::OfForest() ? ParseCSV_GVQ() : ParseCSV_LDQ();
}

RestaurantMasterRewardData RestaurantMasterEconDataHelper::ParseCSV_LDQ() {
  return Read("GameEvents/RestaurantMaster/RestaurantMasterEcon", Coins, Spins);
}

RestaurantMasterRewardData RestaurantMasterEconDataHelper::ParseCSV_GVQ() {
  return Read("GameEvents/ForestMaster/ForestMasterEcon", GoldenCurrency, Coins);
}
