#pragma once
// The numbers of one run of the piggy bank raid: defaults, and what its data say instead.

#include "engine/data/Decimal.h"

#include <map>
#include <vector>

class EventData;

struct PiggyBankRaidEcon {
  static constexpr int MAX_BANK_LEVEL = 5;
  static PiggyBankRaidEcon Read(const EventData& economy);

  int levelBuffer = 2;  // player levels from one tile to the next
  // By the level of the bank. Players see the store's price, not this one.
  std::map<int, Decimal> bankMaxCoins = {{1, 600}, {2, 1200}, {3, 2400}, {4, 4500}, {5, 9000}};
  std::map<int, Decimal> bankPriceTier = {{1, 199}, {2, 399}, {3, 799}, {4, 1499}, {5, 2999}};
  std::vector<float> raidOptionMultiplier = {0.05f, 0.1f, 0.2f};  // shares of an opponent's coins
  Decimal minimumRaidableCoins = 20;
  std::map<int, int> fakeOpponentBankLevelWeights = {{1, 25}, {2, 25}, {3, 20}, {4, 15}, {5, 15}};
};
