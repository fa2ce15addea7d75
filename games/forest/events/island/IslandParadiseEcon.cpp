// The ladder of Island Paradise, and what the server may change of the event.

#include "events/frame/kit/EventData.h"
#include "games/forest/events/island/IslandParadiseEventHandler.h"

#include <algorithm>

using Econ = IslandParadiseEventHandler::Econ;

// The first forest of each column below.
static constexpr int AcornLevelThresholds[] = {1,  9,  12, 15, 18, 21, 24, 27,
                                               30, 33, 36, 39, 42, 45, 48, 51};
// A row is an acorn tier, in the order of RewardTier, and a column is a range of forests. A row
// longer than the thresholds won't compile, but a shorter one would be filled up with zeros. Tiers
// needn't rise: the fourth row starts at 400, below the third's 900.
static constexpr int AcornTierEcon[][std::size(AcornLevelThresholds)] = {
    {300, 360, 420, 480, 540, 600, 660, 720, 780, 840, 900, 960, 1020, 1080, 1140, 1200},
    {550, 630, 735, 840, 945, 1050, 1150, 1250, 1350, 1450, 1600, 1700, 1800, 1900, 2000, 2100},
    {900, 1100, 1250, 1450, 1600, 1800, 2000, 2150, 2350, 2500, 2700, 2900, 3050, 3250, 3400, 3600},
    {400, 485, 565, 650, 730, 810, 890, 970, 1050, 1150, 1200, 1300, 1400, 1450, 1550, 1600},
    {1500, 1800, 2100, 2400, 2700, 3000, 3300, 3600, 3900, 4200, 4500, 4800, 5100, 5400, 5700,
     6000},
    {2000, 2650, 3100, 3550, 4000, 4450, 4900, 5350, 5750, 6200, 6650, 7100, 7550, 8000, 8450,
     8900},
    {3500, 4400, 5150, 5900, 6600, 7350, 8100, 8800, 9550, 10500, 11000, 12000, 12500, 13000, 14000,
     14500},
    {6500, 7900, 9250, 10500, 12000, 13000, 14500, 16000, 17000, 18500, 20000, 21000, 22500, 24000,
     25000, 26500},
    {4000, 4700, 5450, 6250, 7000, 7800, 8600, 9350, 10000, 11000, 11500, 12500, 13500, 14000,
     15000, 15500},
    {4500, 5400, 6300, 7200, 8100, 9000, 9900, 11000, 11500, 12500, 13500, 14500, 15500, 16000,
     17000, 18000},
    {9000, 11000, 12500, 14500, 16000, 18000, 20000, 21500, 23500, 25000, 27000, 29000, 30500,
     32500, 34000, 36000}};

static LDQEventRewardData CoinStep(int amount, int points) {
  return {LDQEventRewardType::Coins, amount, points, {}};
}

// The amount stays 0 because it depends on the player's forest. RewardAt reads the tier back from
// the metadata and fills it in.
static LDQEventRewardData AcornStep(Econ::RewardTier tier, int points) {
  return {LDQEventRewardType::GoldenCurrency, 0, points,
          Json().Set("tier", static_cast<int>(tier))};
}

// The second number is the price of that step alone, not a running total: the first step costs 2
// and the next another 5, so both take 7 points. Progress is saved as an index into this list, so
// inserting or reordering steps would move players who are in the middle of a run.
const std::vector<LDQEventRewardData>& Econ::rewards() {
  static const std::vector ladder{
      CoinStep(5, 2),      CoinStep(10, 5),   AcornStep(A1, 7),   CoinStep(15, 10),
      AcornStep(A2, 20),   CoinStep(20, 15),  AcornStep(A3, 30),  CoinStep(25, 20),
      AcornStep(A4, 40),   CoinStep(30, 25),  CoinStep(35, 50),   AcornStep(A5, 30),
      CoinStep(40, 20),    CoinStep(45, 35),  AcornStep(A6, 60),  CoinStep(50, 40),
      AcornStep(A7, 70),   CoinStep(55, 45),  AcornStep(A8, 80),  CoinStep(60, 50),
      CoinStep(65, 50),    AcornStep(A9, 55), CoinStep(70, 90),   CoinStep(75, 60),
      AcornStep(A10, 100), CoinStep(80, 100), AcornStep(A11, 150)};
  return ladder;
}

int Econ::GetAcornTierReward(int forest, RewardTier tier) {
  // This finds the first threshold above the forest, and the column is the one before it. Forest
  // 10 stops at 12, so A1 pays 360; forest 60 runs to the end and gets the last column, 1200.
  // Forests below 1 are raised to 1, or the index would be -1.
  const int* const next = std::ranges::upper_bound(AcornLevelThresholds, std::max(forest, 1));
  return AcornTierEcon[tier][next - AcornLevelThresholds - 1];
}

Econ IslandParadiseEventHandler::ParseEventEcon(const Json& data) {
  // The server sets only the unlock forest and the worth of one, two or three symbols; the ladder
  // and its acorns are fixed above. The limit keeps the points of a level, which are added up as
  // plain ints, far from overflowing.
  constexpr int kMostPoints = 1'000'000;
  const EventData economy = EventData(data)["economy"];
  Econ read;
  economy.Read("unlock_lvl", read.unlockForestLevel);
  economy["pc"].Read("1s", read.points1Symbol, 0, kMostPoints);
  economy["pc"].Read("2s", read.points2Symbol, 0, kMostPoints);
  economy["pc"].Read("3s", read.points3Symbol, 0, kMostPoints);
  return read;
}
