#pragma once
// The rules of the forest: what the next tree costs, growing it, the chest of a new forest and the
// way on to the next. It keeps nothing itself; all progress is in the player's record.

#include "app/KestrelSingleton.h"
#include "games/forest/Groveline.h"
#include "games/forest/model/GVQGameEcon.h"

namespace Groveline {

class GVQForestManager : public KestrelSingleton<GVQForestManager> {
 public:
  static bool IsFeatureUnlocked();

  int CurrentForestID() const;
  const std::vector<GVQForestData>& ForestDataList() const;
  const GVQForestData& CurrentForestData() const;
  int CurrentForestLevel() const { return CurrentForestData().level; }
  const std::string& CurrentForestName() const { return CurrentForestData().forestName; }
  GVQBackgroundType CurrentBGType() const { return CurrentForestData().bgType; }
  bool IsAtLastForest() const;

  // ---- trees ----
  int CurrentMaxGrowth() const { return CurrentForestData().stages; }
  int CurrentForestGrowth() const;  // without the damaged ones
  bool CurrentForestContainsDamagedTrees() const;
  bool HasEverPlanted() const;
  bool IsAtMaxGrowth() const { return CurrentForestGrowth() >= CurrentMaxGrowth(); }
  int GetGrowOrFixCost(int growthLevel) const;  // half, while any tree is damaged
  int CurrentGrowthCost() const { return GetGrowOrFixCost(CurrentForestGrowth()); }
  int AffordableGrowthStages() const;
  // Regrows that tree, or with -1 grows the next. The callback hears only of a refusal.
  void AddGrowth(int damagedTreeIdToFix, Callback<void(bool)> onServerResponse = {});
  void AddFTUXAcorn();  // Nothing calls this yet. The price of two trees.

  // ---- from forest to forest ----
  bool ContinueNextForest();
  bool IsForestChestCollected() const;
  const GVQForestChestData& GetCurrentChestData() const;
  bool CollectForestChest();  // false, and nothing paid, when it is collected already
  bool WantsAVisit() const;   // a tree to grow, a chest to open or a forest to move on to

  // ---- templates to copy ----
  const GVQForestContent* GetForestLayout(int forestId) const;
  const GVQForestContent* GetCurrentForestLayout() const {
    return GetForestLayout(CurrentForestLevel());
  }

  void Hack_SetForestLevel(int level);
  void Hack_SetForestGrowth(int) {}  // Nothing calls this yet.
};

}  // namespace Groveline
