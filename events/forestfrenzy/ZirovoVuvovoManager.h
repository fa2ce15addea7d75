#pragma once
// The rules of Forest Frenzy's island: what a tree costs, growing it, the prize for the last one,
// and the ways into its scene and out. The event's handler and its screen ask here.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"
#include "events/forestfrenzy/ZirovoVuvovoEcon.h"

namespace ForestMap {
class GVQForestContent;
}

class ZirovoVuvovoManager : public KestrelSingleton<ZirovoVuvovoManager> {
 public:
  static bool IsFeatureUnlocked();

  // ---- the forest ----
  int CurrentForestID() const;
  const ForestMap::GVQForestData& CurrentForestData() const;
  int CurrentForestLevel() const { return CurrentForestData().level; }
  std::string CurrentForestName() const;
  ForestMap::GVQBackgroundType CurrentBGType() const { return CurrentForestData().bgType; }
  bool IsAtLastForest() const;
  const ForestMap::GVQForestContent* GetForestLayout(int forestId) const;  // a template to copy
  const ForestMap::GVQForestContent* GetCurrentForestLayout() const {
    return GetForestLayout(CurrentForestLevel());
  }

  // ---- shovels and trees ----
  void AddCurrency(int amount);
  void DeductCurrency(int amount) { AddCurrency(-amount); }
  int CurrentMaxGrowth() const { return CurrentForestData().stages; }
  int CurrentForestGrowth() const;
  bool CurrentForestContainsDamagedTrees() const;
  bool IsAtMaxGrowth() const { return CurrentForestGrowth() >= CurrentMaxGrowth(); }
  int CurrentGrowthCost() const;
  // Regrows that tree, or with -1 grows the next. The callback hears only of a refusal.
  void AddGrowth(int damagedTreeIdToFix, Callback<void(bool)> onServerResponse = {});
  // Shows the prize that the last tree has paid, and pays it if that has not.
  void RewardForestComplete();

  // ---- the scene ----
  bool TryShowForestBeforeLevelComplete();  // counts the level
  void ShowForestScene();
  void CloseForestScene(bool playClicked);
  void OnPlayLevelButtonClicked();

  void Hack_SetForestGrowth(int) {}  // Nothing calls this yet.

 protected:
  void InitKestrelSingleton() override { object()->Survive(); }

 private:
  void PayPrize();

  bool prizeToShow_ = false;
  int levelsPlayedThisSession = 0;
  DateTime lastLevelCompleteShownTime;
};
