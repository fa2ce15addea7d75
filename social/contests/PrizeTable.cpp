/*
 * Keeps threshold and amount pairs in the order they were appended, and finds the row that a pool
 * of crowns has reached. Thresholds stay text and are turned into numbers only for that
 * comparison.
 */
#include "social/contests/PrizeTable.h"

#include "engine/data/Json.h"

#include <algorithm>

std::optional<int> PrizeTable::Row::crowns() const {
  int number = 0;
  return FromText(threshold, number) ? std::optional(number) : std::nullopt;
}

// The first row of a threshold wins, so a second table can only add rows, not change them.
void PrizeTable::Append(const Json& amounts) {
  for (const auto& [threshold, value] : amounts.Members())
    if (int amount = 0; FromText(value.Text(), amount) && !Find(threshold))
      rows.push_back({threshold, amount});
}

const PrizeTable::Row* PrizeTable::Find(std::string_view threshold) const {
  const auto row = std::ranges::find(rows, threshold, &Row::threshold);
  return row == rows.end() ? nullptr : &*row;
}

int PrizeTable::AmountAt(std::string_view threshold) const {
  const Row* const row = Find(threshold);
  return row ? row->amount : 0;
}

int PrizeTable::Largest() const {
  return rows.empty() ? 0 : std::ranges::max(rows, {}, &Row::amount).amount;
}

bool PrizeTable::IsLast(std::string_view threshold) const {
  return !rows.empty() && rows.back().threshold == threshold;
}

// With rows 100, 300, 200 and a pool of 250 the result is "200", or "100" with stopAtGap. Rows
// without a number are passed over and don't count as a gap.
std::string PrizeTable::Reached(int64_t pool, int64_t times, bool stopAtGap) const {
  std::string reached(kBase);
  for (const Row& row : rows) {
    const std::optional<int> crowns = row.crowns();
    if (!crowns) continue;
    if (pool >= *crowns * times)
      reached = row.threshold;
    else if (stopAtGap)
      break;
  }
  return reached;
}
