#pragma once
// The rules of mystery chests: how many a level hides, where they sit from one run to the next, and
// what is in them. Opening pays acorns, coins and shields at once; raids and attacks are left to
// the screen that shows the chests.

#include "app/KestrelSingleton.h"
#include "common/RandomSet.h"
#include "games/forest/chests/ChestLocData.h"
#include "games/forest/model/GVQGameEcon.h"
#include "words/levels/GameplayMode.h"

namespace Groveline {

using ChestRewards = std::vector<GVQRewardData>;  // of one chest, in the order they are dealt

class GVQMysteryChestManager : public KestrelSingleton<GVQMysteryChestManager> {
 public:
  static constexpr std::string_view MysteryChestFTUXKey = "GVQMysteryChestFTUX";
  static constexpr std::string_view ON_MYSTERY_CHEST_COLLECTED = "OnMysteryChestCollected";

  static bool IsFeatureUnlocked();
  bool IsFTUXCompleted() const;
  void CompleteFTUX();
  int GetRandomChestCount();
  int LastMysteryChestCollectedPlayerLvel() const;
  void SetLastMysteryChestCollectedPlayerLvel(int level);

  // ---- where they sit ----
  const ChestLocData* GetCurrentChestPlacementData(GameplayMode mode);  // or none
  const ChestLocData* PlacementInPlay();  // of this mode and this very level, or none
  void SetCurrentChestLocData(GameplayMode mode, int gameLevel, int lineWordIndex, int cellIndex,
                              bool collected, int chestIndex);
  void ClearChestLocData(GameplayMode mode);

  // ---- the same, of the normal progression ----
  int GetCollectedChestCount() { return Normal().CollectedCount(); }
  // Nothing calls these yet.
  std::vector<int> GetChestsWordIndexes() { return Normal().WordIndexes(); }
  int GetLevelIndex() { return Normal().GameLevel; }
  int GetChestCount() { return static_cast<int>(Normal().ChestsData.size()); }
  int GetWordIndex(int chestIndex) { return NormalChest(chestIndex).WordIndex; }
  int GetCellIndex(int chestIndex) { return NormalChest(chestIndex).CellIndex; }

  // ---- drawing and paying; a list for each chest, and none while the feature is locked ----
  std::vector<ChestRewards> OpenMysteryChest(int chestCount,
                                             std::vector<GVQWordChestType>& chestTypeSet);
  std::vector<ChestRewards> GetRandomRewardForChest(
      const std::vector<GVQWordChestType>& chestTypeSet, bool isMystery);

  // ---- raids and attacks that were dealt and not played yet: a level's end deals them again ----
  static ChestRewards CardsLeft();
  static bool CardPlayed(GVQRewardType type);  // whether events still have to hear of it
  // Those dealt during a run. It may end before they are played, but what they bring it is certain.
  static int CardsOf(std::string_view run, GVQRewardType type);
  static void CountCardsOf(std::string_view run, GVQRewardType type);

  // ---- for the debug page ----
  void Hack_ForceRewardAttack() { hack_isForcedRewardAttack = true; }
  void Hack_ForceRewardRaid() { hack_isForcedRewardRaid = true; }
  int Hack_IslandParadiseSymbolCount() const { return hack_islandParadiseSymbolCount; }
  void Hack_ForceIslandParadiseSymbolCount(int value);
  void Hack_ClearForcedReward();
  std::string Hack_ChestRewardHackStatus() const;

 private:
  void InitKestrelSingleton() override;
  void Load();
  void Store() const;
  ChestLocData Normal();
  ChestData NormalChest(int chestIndex);
  ChestRewards Draw(int count, int shieldsWon) const;  // by the chests before it
  bool Force(ChestRewards& rewards) const;             // false: the debug page wants nothing

  RandomSet chestCountRandomSet;
  std::map<std::string, ChestLocData> currentChestLocData;  // by mode
  bool hack_isForcedRewardAttack = false, hack_isForcedRewardRaid = false;
  int hack_islandParadiseSymbolCount = -1;
};

int AmountIn(const ChestRewards& rewards, GVQRewardType type);
bool HasReward(const ChestRewards& rewards, GVQRewardType type);

}  // namespace Groveline
