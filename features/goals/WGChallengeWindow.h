#pragma once
// All goals, a row each, and the coins for those that are reached.

#include "engine/scene/Component.h"
#include "features/goals/ChallengeTask.h"

#include <map>

class GridCoinCollectAnimationInstantiator;
class Label;
class WGChallengeProgressDisplay;

class WGChallengeWindow : public Component {
 public:
  SceneObject* _progressDisplayMoldkit = nullptr;  // none: the one on the shelf
  Ref<SceneObject> progressDisplayParent;
  Ref<SceneObject> checkLaterMessage;  // while a social goal is closed
  Ref<GridCoinCollectAnimationInstantiator> gridCoinAnimator;
  Ref<Label> coinRewardText;

  void SetupUI();
  void OnClickCollect(ChallengeType type);
  void OnCollectComplete();
  void Close();

  void OnEnabled() override;

 private:
  SceneObject* ProgressDisplayMoldkit();
  WGChallengeProgressDisplay& RowOf(ChallengeType type);

  std::map<ChallengeType, Ref<WGChallengeProgressDisplay>> progressDisplays;
  bool waitForAnimation = false;
};
