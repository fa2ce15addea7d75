/*
 * Lays the data of one run over the raid's default numbers; a bad price, capacity or weight leaves
 * the default of its level standing.
 */
#include "events/piggyraid/PiggyBankRaidEcon.h"

#include "events/frame/kit/EventData.h"

static constexpr int kMostCoins = 1'000'000'000;

PiggyBankRaidEcon PiggyBankRaidEcon::Read(const EventData& economy) {
  const EventData levels = economy["levels"], multipliers = economy["r_o_m"],
                  weights = economy["r_o_w"];
  PiggyBankRaidEcon econ;
  int level = 0;
  for (const Json& entry : levels.json()) {
    // Counted before the check, so a broken entry still uses up its level: if the second is bad,
    // level 2 keeps 1200 coins and the third still sets level 3.
    ++level;
    if (!entry.IsArray() || entry.size() < 2) continue;
    if (Decimal price; FromText(entry[0].Text(), price)) econ.bankPriceTier[level] = price;
    // A bank that holds nothing would be sold empty.
    if (const Decimal coins = entry[1].Decimal(); coins >= 1 && coins <= kMostCoins)
      econ.bankMaxCoins[level] = coins;
  }
  economy.Read("m_r_c", econ.minimumRaidableCoins, 0, kMostCoins);

  std::vector<float> shares;
  for (const Json& entry : multipliers.json())
    if (float share = 0; FromText(entry.Text(), share) && share >= 0) shares.push_back(share);
  // Replaces the whole list, but never with an empty one: GeneratePickerOptionsFromCoins takes an
  // index modulo its size.
  if (!shares.empty()) econ.raidOptionMultiplier = shares;

  level = 0;
  for (const Json& entry : weights.json()) {
    ++level;
    if (const int weight = entry.Int(-1); weight >= 0)
      econ.fakeOpponentBankLevelWeights[level] = weight;
  }
  return econ;
}
