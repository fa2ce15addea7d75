#pragma once
// What follows from the economy: the definition of a level, new maps for the player and for rivals,
// what raids and the daily bonus pay, and how large sums are written.

#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/Map.h"

namespace Larderlux {

class LDQGameEconHelper {
 public:
  // ---- levels; one without a definition gets the last ----
  static const LDQLevelDef& GetLDQLevelDef(int level);
  static Decimal Get199CoinPackAmount(int level) { return GetLDQLevelDef(level).getCoin199Pack(); }
  static int Get199SpinPackAmount(int level) { return GetLDQLevelDef(level).spins199Pack(); }
  static LDQLevelChestData GetCurrentLevelChestData();
  static const LDQFTUXLevel* GetScriptedSpin(int totalSpinned);   // none outside the script
  static const LDQFTUXLevel* GetNextRaidLevel(int totalSpinned);  // that spin or a later one

  // ---- maps ----
  static Map CreateStartingMap() { return CreateMap(1, false); }
  static Map CreateMap(int level, bool randomProgress);
  static Map CreateCompletedMap(int level);
  static Map CreateFTUXDummyMap(int level, int progress);
  // A rival's, with some damage; one for an attack has more than his room, and something to hit.
  static Map CreateDummyMap(int level, int minObjects, bool forAttack);
  static Map ProgressMapForAttack(int level, const Map& map);  // of a rival who is met again

  // ---- raids ----
  static Decimal GetBaseRaidCoinsValue(int level);
  // A limit above 0 gives a small treasure, as when the player is the one who is raided.
  static Decimal GetRaidTreasureAmount(int level, const Decimal& maxValueLimit);
  // The three prizes, in the order of the taps.
  static std::vector<Decimal> GeneratePickerOptions(const Decimal& treasureAmount);
  static std::vector<Decimal> GenerateRiggedPickerOptions(const Decimal& treasureAmount,
                                                          std::string_view result);
  static Decimal GetPotentialRaidValue(int level, const Decimal& playerCredits);

  static Decimal GetDailyBonusRewardAmount();

  // ---- numbers ----
  static int GetDigits(int64_t value);
  static double RoundToSignificantDigits(double d, int digits);
  static std::string GetAbbreviatedFormat(const Decimal& num);  // "1.23M"
  static std::string GetNumberFormatInt(const Decimal& num);
  static std::string FormatNumberWithLimit(const Decimal& num, const Decimal& numLimit);
};

}  // namespace Larderlux
