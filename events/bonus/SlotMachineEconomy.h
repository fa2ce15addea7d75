#pragma once
// What the bonus slot machine pays, and how often. Every amount fits its two reels of digits: 10 to
// 99, or whole hundreds up to 900.

#include <vector>

class SlotMachineEconomy {
 public:
  static constexpr float kAllChances = 50;  // the sum of each column
  std::vector<float> coinChance, starChance;
  std::vector<int> coinValue, starValue;

  SlotMachineEconomy();
  int GetCoinReward() const;
  int GetStarReward() const;  // golden currency
  // The prize for a draw from 0 to kAllChances.
  static int Reward(const std::vector<float>& chances, const std::vector<int>& values, float draw);
  // Nothing calls this yet. Logs the sums, as errors, for whoever changes the table.
  void CheckEconomy() const;
};
