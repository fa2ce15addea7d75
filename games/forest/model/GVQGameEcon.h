#pragma once
// All that the forest game counts with: its forests and their chests, what mystery chests, raids
// and attacks pay, and when each of them begins. The knobs change a few values, and so does the
// raid server, whose last word is kept for the next start.

#include "app/econ/GameEcon.h"
#include "features/forestmap/GVQForestData.h"
#include "games/forest/Groveline.h"
#include "games/forest/model/FtuxId.h"
#include "games/forest/model/GVQRewardData.h"

#include <map>
#include <vector>

class Json;

namespace Groveline {

enum class GVQWordChestType { None = 0, Bronze = 1, Silver = 2, Gold = 3 };

// Waits for the player on arrival in the forest `forestLevel`.
struct GVQForestChestData {
  int forestLevel = 0;
  Decimal coins;
  int acorns = 0;
  std::vector<int> newRewardTypes;
};

struct AcornRange {
  int x = 0, y = 0;  // least and most
  bool operator==(const AcornRange&) const = default;
};

class GVQGameEcon : public GameEcon {
  using enum GVQWordChestType;

 public:
  static constexpr std::string_view ECON_JSON_KNOBS = "gvq_econ_json_knobs";
  static constexpr int MaxShields = 3;

  GVQGameEcon();
  static GVQGameEcon* Instance();  // throws std::bad_cast in another game

  void ReadFromKnobs() override;
  KnobTable Knobs() override;
  void ParseServerJsonKnobs(const Json& jsonDict);
  void CacheServerJsonKnobs(const Json& jsonDict);

  int InitialPlayerGoldenCurrency = 10;
  // ---- player levels ----
  int grovelineUnlockLevel = 5;
  int grovelinePopupLevel = 15;
  int wordStreakTutorialLevel = 7;
  bool ss_enabled = false;  // streak saver
  int ss_min_offer = 3;
  int ss_cost_multiplier = 10;
  // ---- forest levels ----
  int rewardWordChestUnlockLevel = 2;
  int mysteryChestUnlockLevel = 4;
  int wordStreakUnlockLevel = 1;

  int rewardFuseCount = 5;
  std::map<GVQWordChestType, int> wordChestWeight{{Bronze, 50}, {Silver, 30}, {Gold, 20}};
  std::map<GVQWordChestType, int> wordChestRequiredWords{{Bronze, 15}, {Silver, 20}, {Gold, 25}};
  std::map<GVQWordChestType, int> wordChestRewardAmount{{Bronze, 3}, {Silver, 5}, {Gold, 7}};
  std::map<int, int> initialPlayerChestRewardInventory{{0, 4},  {1, 4},  {2, 4},  {3, 4},  {4, 3},
                                                       {5, 3},  {6, 3},  {7, 2},  {8, 2},  {9, 2},
                                                       {10, 1}, {11, 1}, {24, 1}, {25, 1}, {27, 1}};

  // ---- by forest level ----
  std::map<int, std::vector<GVQRewardData>> mysteryRewards;
  std::map<int, AcornRange> raidEligibleAcornsMinMax, attackRewardAcorns;
  std::vector<GVQForestData> forests;
  std::vector<GVQForestChestData> forestChests;

  // ---- the rivals' forests in lessons ----
  std::map<FtuxId, float> ftuxForestGrowthPercent{
      {FtuxId::Attack, 0.74f}, {FtuxId::AttackBlocked, 0.94f}, {FtuxId::Raid, 0.9f}};
  std::map<FtuxId, int> ftuxForestInitDestroyedTrees{
      {FtuxId::Attack, 1}, {FtuxId::AttackBlocked, 3}, {FtuxId::Raid, 4}};

  int mysteryGiftReward = 100;
  int offensiveActionsPerDay = 6;
  int daysOfOffensiveActionsPostSession = 2;
  float attackSuccessRate = 50;  // percent, against made-up rivals
  int maxUnblockAttacksReceived = 3;
  int maxRaidsReceived = 3;
};

}  // namespace Groveline
