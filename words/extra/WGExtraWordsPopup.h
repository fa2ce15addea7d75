#pragma once
// Shows how many extra words are still missing for the next reward, and pays it. For games that do
// not pay golden apples for extra words, of which there is none so far.

#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

#include <vector>

class ExtraProgress;
class ExtraWordsAnimationControl;
class GridCoinCollectAnimationInstantiator;

class WGExtraWordsPopup : public Component {
 public:
  Ref<Button> button_info, button_close, button_collect;
  Ref<Label> rewardAmount, text_progress;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;
  Ref<ExtraProgress> progress;
  std::vector<Ref<SceneObject>> collectable_objects, uncollectable_objects;
  Ref<SceneObject> idleAnimation;
  Ref<ExtraWordsAnimationControl> collectAnimation;

  virtual void UpdateUI();
  virtual void OnClick_Collect();

  void OnCreated() override;
  void OnEnabled() override { UpdateUI(); }

 protected:
  Decimal curr_reward;

 private:
  void OnClick_Info();
};
