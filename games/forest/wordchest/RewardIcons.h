#pragma once
// A reward of a chest as the player sees it: as an icon while the chest opens, or as a row.

#include "engine/scene/Component.h"
#include "games/forest/model/GVQRewardData.h"

#include <deque>

namespace Groveline {

// In the template "games/forest/RewardIcon".
class GVQWordChestItemIcon : public Component {
 public:
  Ref<FadeGroup> canvasGroup;
  Ref<Image> iconImage;
  Ref<Label> iconLabel;
  GVQRewardData itemData;
  std::deque<GVQRewardData> multiplierAnimQueue;  // those that are flying to this item
  Decimal multiplierSuffix;                       // the sum of those that have arrived

  // Nothing calls these yet.
  const GVQRewardData& ItemData() const { return itemData; }
  GVQRewardType ItemType() const { return itemData.rewardType; }
  const Decimal& ItemAmount() const { return itemData.amount; }

  void Initialize(const GVQRewardData& rewardData);
  void UpdateLabel();
  void FadeOff(float duration);  // Nothing calls this yet.
  void OnAcornMultiplierTrailParticleCompleted();
};

// Nothing uses this yet. In the template "games/forest/RewardRow".
class GVQChestRewardItem : public Component {
 public:
  Ref<Image> rewardIcon;
  Ref<Label> rewardLabel, progressText;
  Ref<FadeGroup> rootCanvasGroup;
  Ref<SceneObject> groupUnlocked, groupLocked;
  Ref<Slider> progressBar;
  GVQRewardData rewardData;

  void Initialize(const GVQRewardData& reward);
  void SetLockStatus();
  void SetProgress(int currentAmount, int targetAmount);
};

}  // namespace Groveline
