/*
 * Turns tab-separated text tables into reward ladders whose amounts fit the player's current
 * level. ReadTable drives the work: it fetches the lines, parses the reward rows and level groups
 * of each tier, swaps column ids for amounts, and only then drops unusable rows. Until that swap,
 * an amount of -1 marks a reward whose real amount still sits in the coin lists. Warnings pass
 * through one shared set, so a repeated fault is logged once.
 */
#include "events/points/tables/CommonEventEconDataHelper.h"

#include "app/App.h"
#include "app/Games.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/resources/WGResources.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "events/points/PointEventHooks.h"

#include <algorithm>
#include <climits>
#include <set>

static constexpr int kFromCoinList = -1;
// Cells 0 and 1 of a group row hold its lowest and highest level; cell 2 is not read.
static constexpr int kFirstValueCell = 3;

static std::set<std::string>& warned = PerWorld();

void CommonEventEconDataHelper::WarnOnce(const std::string& fault) {
  if (warned.insert(fault).second) Log::Warning(fault);
}

// ---- lines and cells ----

std::vector<std::string> CommonEventEconDataHelper::ReadLines(std::string_view path) {
  if (const std::optional<std::string> text = WGResources::Find<std::string>(path))
    return Split(*text, "\n");
  WarnOnce(Concat("WordGameResources: Could not load ", path));
  return {};
}

// Commas go before the parse, so "1,500" gives 1500, while an id such as "C3" gives no number.
// ParseRewardTierList tells the two apart by that.
std::optional<Decimal> CommonEventEconDataHelper::ParseNumber(std::string_view cell) {
  Decimal number;
  if (!FromText(Replace(Trim(cell), ",", ""), number)) return {};
  return number;
}

// A short row reads as if it ended in empty cells. Only the upper bound is checked, so the index
// must not be negative.
static std::string Cell(const std::vector<std::string>& cells, int index) {
  return index < std::ssize(cells) ? cells[index] : "";
}

static int Whole(std::string_view cell) {
  int number = 0;
  FromText(Replace(cell, ",", ""), number);
  return number;
}

static LDQEventRewardType TypeOf(std::string_view cell) {
  using enum LDQEventRewardType;
  const std::string word = ToLower(Trim(cell));
  if (word == "coins") return Coins;
  if (word == "acorns") return GoldenCurrency;
  return word == "food" ? Food : Spins;
}

void CommonEventEconDataHelper::ParseRewardTierList(std::string_view line, int pointsReqColIndex,
                                                    int rewQtyColIndex, int rewTypeColIndex, int,
                                                    RewardList& tierList) {
  const std::vector<std::string> cells = Split(line, "\t");
  const std::optional<Decimal> quantity = ParseNumber(Cell(cells, rewQtyColIndex));
  LDQEventRewardData& reward = tierList.emplace_back();
  reward.pointsReq = Whole(Cell(cells, pointsReqColIndex));
  reward.rewardType = TypeOf(Cell(cells, rewTypeColIndex));
  reward.rewardQty = quantity.value_or(kFromCoinList);
  if (!quantity) reward.metaData.Set("coinListId", Cell(cells, rewQtyColIndex));
}

void CommonEventEconDataHelper::ParseCoinValueTierList(std::string_view line, int tierStartColumn,
                                                       int tierLastColumn, int,
                                                       CoinLists& tierList) {
  const std::vector<std::string> cells = Split(line, "\t");
  // Each row adds one group to each column in the range. With 12 coin lists, cells 3 to 14 land in
  // columns 0 to 11; at() throws if the caller made tierList too short. An amount that is no
  // number becomes 0.
  for (int cell = tierStartColumn; cell <= tierLastColumn; ++cell)
    tierList.at(cell - tierStartColumn)
        .push_back({Whole(Cell(cells, 0)), Whole(Cell(cells, 1)),
                    ParseNumber(Cell(cells, cell)).value_or(0)});
}

// ---- amounts by level ----

// From 0; none for an id that is not of the reward's kind.
static std::optional<int> ColumnOf(const LDQEventRewardData& reward) {
  const bool golden = reward.rewardType == LDQEventRewardType::GoldenCurrency;
  if (!golden && reward.rewardType != LDQEventRewardType::Coins) return {};
  for (int column = 0; column < (golden ? 10 : 12); ++column)
    if (reward.metaData["coinListId"].Text() == Concat(golden ? 'A' : 'C', column + 1))
      return column;
  return {};
}

// Levels between the player and the group, 0 when inside. For a group of 10 to 20, level 25 gives
// 5 and level 7 gives 3. The 64-bit operands keep the subtractions from overflowing.
static int64_t Distance(const LDQEventCoinValue& group, int64_t level) {
  const int highest = group.levelGrpMax == 0 ? INT_MAX : group.levelGrpMax;
  return std::max({group.levelGrpMin - level, level - highest, int64_t{0}});
}

std::optional<LDQEventRewardData> CommonEventEconDataHelper::GetDynamicEventReward(
    const RewardList& tierList, const CoinLists& coinList, int rewardProgressLevel) {
  if (rewardProgressLevel < 0 || rewardProgressLevel >= std::ssize(tierList)) return {};
  LDQEventRewardData reward = tierList[rewardProgressLevel];
  if (reward.rewardQty != kFromCoinList) return reward;
  const std::optional<int> column = ColumnOf(reward);
  // The check for an empty column also guards the minimum below, which needs at least one group.
  if (!column || *column >= std::ssize(coinList) || coinList[*column].empty()) return reward;

  const int level = MetaGame().PlayerStructureLevel();
  // The first of equally near groups wins: with groups 1 to 10 and 20 to 29, level 15 is 5 from
  // both and takes the earlier row.
  reward.rewardQty = std::ranges::min(coinList[*column], {}, [level](const auto& group) {
                       return Distance(group, level);
                     }).coinValue;
  return reward;
}

RewardList CommonEventEconDataHelper::GetDynamicEventRewardList(const RewardList& tierList,
                                                                const CoinLists& coinList) {
  RewardList resolved;
  for (int i = 0; i < std::ssize(tierList); ++i)
    resolved.push_back(*GetDynamicEventReward(tierList, coinList, i));
  return resolved;
}

// ---- whole tables ----

TieredRewardData CommonEventEconDataHelper::ReadTable(std::string_view path,
                                                      std::span<const TierLayout> tiers) {
  const std::vector<std::string> lines = ReadLines(path);
  if (lines.empty()) return {};
  // Rows past the end of the file count as empty too, so lines[row] is reached only for rows that
  // exist.
  const auto isFilled = [&](int row) { return !Trim(Cell(lines, row)).empty(); };

  TieredRewardData table;
  for (const TierLayout& tier : tiers) {
    RewardList rewards;
    CoinLists coins(tier.coinLists);
    const int cell = tier.pointsCell, lastCell = kFirstValueCell + tier.coinLists - 1;
    for (int row = tier.firstReward; row <= tier.lastReward; ++row)
      if (isFilled(row)) ParseRewardTierList(lines[row], cell, cell + 1, cell + 2, row, rewards);
    for (int row = tier.firstGroup; row <= tier.lastGroup; ++row)
      if (isFilled(row)) ParseCoinValueTierList(lines[row], kFirstValueCell, lastCell, row, coins);

    // The swap must precede the filter, since rows with a column id still hold -1 and would be
    // dropped. An amount of 0 passes.
    rewards = GetDynamicEventRewardList(rewards, coins);
    const auto unusable = [](const auto& r) { return r.pointsReq <= 0 || r.rewardQty < 0; };
    if (std::erase_if(rewards, unusable) > 0)
      WarnOnce(Concat(path, ": rewards without points or without an amount are left out"));
    table.rewardListTier.push_back(std::move(rewards));
    table.coinValuesTiers.push_back(std::move(coins));
  }
  return table;
}

bool CommonEventEconDataHelper::OfForest() {
  return App::Game() == GameId::Groveline;
}

int CommonEventEconDataHelper::GetPlayerTier() {
  const int spins = PointEventHooks::Get().spinBalance();
  // 9,999 spins give tier 1, 10,000 give tier 2 and 25,000 give tier 3.
  return spins < 10'000 ? 1 : spins < 25'000 ? 2 : 3;
}
