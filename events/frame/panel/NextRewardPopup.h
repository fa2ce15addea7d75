#pragma once
// A fly-out that announces the next reward of an event of points, and lets it fly onto the event's
// button. The handler opens it, and waits for the sequence; it then closes by itself, or at a tap.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

#include <optional>

class RewardView;
class WGEventButtonV2;
class WGEventHandler;

class NextRewardPopup : public Component {
 public:
  Ref<SceneObject> titleTransform, glow;
  Ref<RewardView> rewardGroup;
  Ref<WGEventHandler> eventHandler;

  void SetUp(WGEventHandler& handler);
  void UpdateReward();
  Routine PlayNextRewardSequence(Ref<WGEventButtonV2> eventButton);

  void OnStart() override { UpdateReward(); }
  void OnUpdate() override;

 private:
  std::optional<Vec2> initialPos;
  Tween over_;
};
