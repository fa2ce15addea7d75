#pragma once
// The picture of one forest: its landscape, a tree for each stage, and the animals and things that
// come as it fills. It shows any map, the player's or a rival's, and plays one animation at a time.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

#include <deque>

namespace ForestMap {

class GVQTree;
class Map;

class GVQForestContent : public Component {
 public:
  // The template of that forest, to be copied; without one the last, with an error in the log.
  static const GVQForestContent* Layout(int forestId);

  int forestId = 0;
  std::string forestName;
  Ref<SceneObject> darkOverlay;
  std::vector<Ref<GVQTree>> trees;             // by their id on the map
  std::vector<Ref<SceneObject>> forestItems;   // in the order in which they come
  std::vector<Ref<SceneObject>> raidXButtons;  // open places on the ground; raids fill them

  void Initialize(const Map& forestMap);
  void ToggleRaidXSpots(bool isVisible);
  // These give where the trees come up.
  std::vector<SceneObject*> AddGrowth(int addGrowth);
  SceneObject* FixTree(int treeIndex);

  void AddAnimationSequence(Tween nextSequence);  // takes over its OnComplete
  bool animating() const { return animationInProgress; }

 private:
  int ShareOf(size_t count, int growth) const;
  Tween PlayGrowTreeAnimation(int treeID, bool delayGrowth);
  Tween PlayNewForestItemSequence(int itemID);
  void PlayNextSequence();

  int currentGrowth = 0, maxGrowth = 1;
  int numTreesActive = 0, numItemsActive = 0;
  Ref<SceneObject> cloneItem, shadowParent;
  std::deque<Tween> animationQueue;
  bool animationInProgress = false;
};

}  // namespace ForestMap
