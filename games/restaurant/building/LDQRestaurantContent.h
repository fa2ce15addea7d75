#pragma once
// The picture of one restaurant: its objects in the order of building, a customer for every five of
// them, and the spots for raids. The restaurant screen shows the player's, raid and attack a
// rival's. It fills its parent, which should be as large as the screen:
//
//   auto* shown = SceneObject::Copy(layout->object(), parent)->Get<LDQRestaurantContent>();
//   shown->Initialize(map);

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

#include <deque>

namespace Larderlux {

class LDQRestaurantObject;
class Map;
class RaidXSpotButton;

class LDQRestaurantContent : public Component {
 public:
  int levelId = 0;
  std::vector<Ref<LDQRestaurantObject>> objects;
  std::vector<Ref<FadeGroup>> customers;
  std::vector<std::string> laterPeople;  // whose rooms they come from, the second time and on
  std::vector<Color> laterLights;        // all rooms have the same, in turn
  Ref<SceneObject> ceiling;
  Ref<FadeGroup> graphicRaycaster;  // SetBlocksInput(false): the spots take no taps
  Ref<SceneObject> room;            // all objects and customers, from far to near
  Ref<SceneObject> damageLayer;     // in front of them, and placed as the room is
  int NumObjectsActive = 0;         // built so far, damaged ones too
  int NumCustomerStagesActive = 0;

  int ForestId() const { return levelId; }  // Nothing calls this yet.
  const std::vector<Ref<LDQRestaurantObject>>& Objects() const { return objects; }
  // Before all else: the room has been shown so many times, and now has other people and light.
  void ComeAgain(int times, const Color& light);
  // Drops what a smaller restaurant lacks, and shows the map's state at once.
  void Initialize(const Map& restaurantMap);
  void ShowItems(bool show);
  void StartlePeople(const LDQRestaurantObject* broken);  // those beside it, until all is repaired
  void ToggleNextItemSilhouette(bool isOn);
  int TotalObjectsToGetCustomer(int customerIndex) const;  // customers count from 1

  // ---- building; these give the places that effects should fly to ----
  std::vector<SceneObject*> AddGrowth(int addGrowth);
  SceneObject* FixTree(int treeIndex);

  // ---- animations play one at a time, in the order in which they were added ----
  Sequence PlayGrowTreeAnimation(int treeID, bool delayGrowth);
  Sequence PlayNewForestItemSequence(int itemID);
  void AddAnimationSequence(Sequence nextSequence);
  void PlayNextSequence();
  bool animating() const { return animationInProgress; }

  // ---- raids ----
  FadeGroup* RaidRaycaster() const;
  void ToggleRaidXSpots(bool isVisible);
  std::vector<RaidXSpotButton*> PickRaidSpotButtons() const;  // four, each in a place of its own

 private:
  int CustomersFor(int builtObjects) const;
  void CalmPeople();

  std::vector<Ref<RaidXSpotButton>> raidXButtons;
  std::deque<Sequence> animationQueue;
  bool animationInProgress = false;
};

}  // namespace Larderlux
