#pragma once
// Makes a hint button shine or jump when the player has not touched the screen for a while.

#include "engine/scene/Component.h"

class HintReminderAnimation : public Component {
 public:
  float idleTriggerTime = 13;  // seconds
  bool startHidden = true;
  bool doShakeInstead = false;  // jumps instead of shining
  Ref<Image> shineImage;

  void SetNextTime();  // waits from now on

  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine Shine();

  Vec2 startPosition_;
  double nextTriggerTime_ = 0;  // game time
};
