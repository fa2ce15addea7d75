#pragma once
// All goals, a row each, and the coins for those that are reached.

#include "features/goals/ChallengeTask.h"
#include "ui/windows/Popup.h"

#include <map>

class WGChallengeProgressDisplay;

class WGChallengeWindow : public Popup {
 public:
  SceneObject* _progressDisplayMoldkit = nullptr;  // none: the one on the shelf
  Ref<SceneObject> progressDisplayParent;
  Ref<SceneObject> checkLaterMessage;  // while a social goal is closed
  Ref<GridCoinCollectAnimationInstantiator> gridCoinAnimator;
  Ref<Label> coinRewardText;

  void SetupUI();
  void OnClickCollect(ChallengeType type);
  void OnCollectComplete();

  void OnEnabled() override { SetupUI(); }

 private:
  SceneObject* ProgressDisplayMoldkit();
  WGChallengeProgressDisplay& RowOf(ChallengeType type);

  std::map<ChallengeType, Ref<WGChallengeProgressDisplay>> progressDisplays;
  bool waitForAnimation = false;
};
