#pragma once
// The way to the goals, beside the level's menu. It sparkles at progress, and shakes for the first
// goal reached in a level.

#include "common/controls/MyButton.h"
#include "features/goals/ChallengeTask.h"

class WGChallengeButton : public MyButton {
 public:
  Ref<Particles> challengeProgressParticle;

  void OnButtonClick() override;
  void OnCreated() override;

 private:
  void OnProgressGained(bool completed, ChallengeType type);

  bool hasShownCompletedThisScene = false;  // each scene has a button of its own
};
