#pragma once
// What a clash pays of one currency, by the crowns that both sides have earned together. The rows
// keep the order in which the server lists them, and that order decides.

#include <optional>
#include <string>
#include <vector>

class Json;

struct PrizeTable {
  static constexpr std::string_view kBase = "0";
  struct Row {
    std::string threshold;
    int amount = 0;

    std::optional<int> crowns() const;  // none when the threshold is no number
  };
  std::vector<Row> rows;

  // From {"100": 25, ...}, but for thresholds that are there already and amounts that are none.
  void Append(const Json& amounts);

  const Row* Find(std::string_view threshold) const;
  int AmountAt(std::string_view threshold) const;  // 0 without such a row
  int Largest() const;
  bool IsLast(std::string_view threshold) const;
  // The threshold of the last row that the pool reaches, each counted `times`; else that of the
  // base. With `stopAtGap` no row behind one that it misses counts.
  std::string Reached(int64_t pool, int64_t times = 1, bool stopAtGap = false) const;
};
