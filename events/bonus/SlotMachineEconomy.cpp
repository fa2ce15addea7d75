/*
 * Draws a prize by weight: the constructor spreads the table over parallel vectors, and Reward
 * walks one column of chances to find a value.
 */
#include "events/bonus/SlotMachineEconomy.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"

#include <numeric>

// Chances are out of 50, so 5 means one in ten; changing one calls for an opposite change in the
// same column.
static constexpr struct {
  float coinChance, starChance;
  int value;
} kTiers[] = {
    {0.5f, 0.25f, 10},    {1.25f, 0.5f, 20},    {3.75f, 1.75f, 30},   {6.25f, 3.75f, 40},
    {10.625f, 7.5f, 50},  {12.5f, 8.5f, 60},    {7.5f, 9.5f, 70},     {5, 8.5f, 80},
    {2.5f, 7.5f, 90},     {0.05f, 0.45f, 100},  {0.025f, 0.4f, 200},  {0.0125f, 0.35f, 300},
    {0.0075f, 0.3f, 400}, {0.007f, 0.25f, 500}, {0.0065f, 0.2f, 600}, {0.006f, 0.15f, 700},
    {0.0055f, 0.1f, 800}, {0.005f, 0.05f, 900},
};

SlotMachineEconomy::SlotMachineEconomy() {
  for (const auto& tier : kTiers) {
    coinChance.push_back(tier.coinChance);
    starChance.push_back(tier.starChance);
    coinValue.push_back(tier.value);
  }
  starValue = coinValue;
}

int SlotMachineEconomy::GetCoinReward() const {
  return Reward(coinChance, coinValue, Random().FloatFromTo(0, kAllChances));
}

int SlotMachineEconomy::GetStarReward() const {
  return Reward(starChance, starValue, Random().FloatFromTo(0, kAllChances));
}

int SlotMachineEconomy::Reward(const std::vector<float>& chances, const std::vector<int>& values,
                               float draw) {
  // A coin draw of 2 passes 0.5 and 1.25, leaves 0.25 and stops at the tier of 30.
  size_t tier = 0;
  // The last tier also takes what rounding leaves over.
  while (tier + 1 < chances.size() && draw > chances[tier]) draw -= chances[tier++];
  // Tiers below 100 spread over their ten, 30 giving 30 to 39; hundreds stay whole, because the
  // reels can show nothing but 00 after them.
  return values[tier] < 100 ? values[tier] + Random().Below(10) : values[tier];
}

void SlotMachineEconomy::CheckEconomy() const {
  Log::Error("total coin chance: ", std::accumulate(coinChance.begin(), coinChance.end(), 0.f));
  Log::Error("total star chance: ", std::accumulate(starChance.begin(), starChance.end(), 0.f));
}
