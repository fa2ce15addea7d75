#pragma once
// The rules of building: objects are bought in order, damage is repaired first and at half the
// price, each earns a star, and a finished restaurant opens the next with a chest of spins.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "games/restaurant/model/LDQLevelDef.h"
#include "games/restaurant/model/LDQPlayer.h"

namespace Larderlux {

class LDQRestaurantContent;

class LDQRestaurantManager : public KestrelSingleton<LDQRestaurantManager> {
 public:
  // When the player last moved on; UTC, as KVQDateTime writes it.
  static constexpr std::string_view kLastLevelDateKey = "lrq_lastleveldate";

  static LDQPlayer* player() { return LDQPlayer::Instance(); }
  const std::vector<LDQLevelDef>& RestaurantDataList() const;

  // ---- the restaurant in hand ----
  int CurrentRestaurantID() const { return player()->level(); }
  const LDQLevelDef& CurrentRestaurantData() const;
  int CurrentRestaurantLevel() const { return CurrentRestaurantData().levelNumber; }
  // Nothing calls this yet.
  const std::string& CurrentRestaurantName() const {
    return CurrentRestaurantData().restaurantName;
  }
  int CurrentMaxGrowth() const { return CurrentRestaurantData().stages(); }
  int CurrentRestaurantStage() const { return map().CurrentRestaurantStage(false); }  // intact ones
  bool CurrentForestContainsDamagedTrees() const { return map().ContainsDamagedObjects(); }
  int FirstDamagedItemId() const { return map().FirstBrokenItem(); }
  int GetCurrentNumOfDamagedRestaurantItems() const { return map().NumOfBrokenRestaurantItems(); }
  bool IsAtMaxGrowth() const { return CurrentRestaurantStage() >= CurrentMaxGrowth(); }
  bool IsAtLastLevel() const { return CurrentRestaurantID() >= std::ssize(RestaurantDataList()); }

  // ---- building ----
  Decimal CurrentGrowthCost() const;
  int GetNumOfCanBuyRestaurantItems() const;  // with coins to spare
  // -1: the first damaged object, else the next new one. False when nothing was built.
  bool AddGrowth(int damagedTreeIdToFix = -1);
  int LastBuiltObjectId = 0;
  bool ContinueNextRestaurant();

  bool IsForestChestCollected() const { return player()->currentChestID >= CurrentRestaurantID(); }
  bool CanCollectForestChest() const { return !IsForestChestCollected(); }
  void CollectForestChest();

  // Templates, which repeat by number. Defined beside the layouts.
  LDQRestaurantContent* GetRestaurantLayout(int forestId) const;
  Color LightOf(int level) const;  // in which its room stands
  // Below `parent`, as the restaurant of that level looks.
  LDQRestaurantContent* ShowRestaurant(int level, const Map& map, SceneObject* parent) const;
  // Nothing calls this yet.
  LDQRestaurantContent* GetCurrentRestaurantLayout() const {
    return GetRestaurantLayout(CurrentRestaurantLevel());
  }
  static SceneObject* ChoppedTreeSmokeEfxMoldkit();

  void TrackAndClearSessionStars();

  // ---- for the debug pages ----
  void Hack_SetForestLevel(int level);
  void Hack_SetRestaurantComplete();
  void Hack_SetForestGrowth(int) {}  // Nothing calls this yet.

 private:
  void InitKestrelSingleton() override;
  static Map& map() { return player()->restaurantMapData; }
  void OnSceneLoaded(SceneType sceneType);

  int starsEarnedInSession = 0;
};

}  // namespace Larderlux
