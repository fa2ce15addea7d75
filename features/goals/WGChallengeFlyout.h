#pragma once
// A few seconds about the goals, in a level: either the goal that is closest, or that a reward
// waits. It gives way to any other window, and a touch on it opens the goals.

#include "engine/scene/Component.h"
#include "engine/ui/touch/Pointer.h"
#include "features/goals/ChallengeTask.h"

class WGChallengeFlyout : public Component, public PressHandler {
 public:
  Ref<SceneObject> progressFlyout, completeFlyout;
  Ref<Label> progressText, completeText;
  Ref<Image> progressPicture, progressBar;

  // One of these, once it is queued. What has begun is not changed any more.
  void PlayCompleteFlyout();
  void PlayProgressFlyout() { onStartAction = &WGChallengeFlyout::ProgressAnim; }
  static std::string goalName(ChallengeType type);

  void OnStart() override;
  void OnUpdate() override;
  void OnPointerDown(const Pointer&) override;

 private:
  void ShowClosestGoal();
  Routine ProgressAnim();
  Routine DoCompleteFlyout();
  void OnBeforeLevelComplete() { OnDisplayComplete(); }
  void OnDisplayComplete();

  Routine (WGChallengeFlyout::*onStartAction)() = nullptr;
  Ref<SceneObject> uiButton;  // that completeFlyout follows
};
