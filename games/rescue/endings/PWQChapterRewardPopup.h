#pragma once
// After the last level of a chapter the player picks one of three gifts. It is owed from the moment
// that level is won, so after a kill it comes in the lobby, or with the next level.

#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;

class PWQChapterRewardPopup : public Component {
 public:
  static void Owe();
  static PWQChapterRewardPopup* ShowIfOwed();  // else none

  Ref<Button> buttonReward1, buttonReward2, buttonReward3, buttonClose;
  Ref<SceneObject> containerRewardDisplay;
  Ref<Label> labelRewardAmount, labelCallToAction;
  Ref<GridCoinCollectAnimationInstantiator> coinCollector;

  void SetOnCloseCallback(Action callback) { onPopupClosed.push_back(std::move(callback)); }
  void OpenReward(int buttonIndex, Button* buttonClicked);  // from 1
  void OnCloseClicked();

  void OnCreated() override;

 private:
  std::vector<Action> onPopupClosed;
};
