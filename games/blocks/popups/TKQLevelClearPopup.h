#pragma once
// After a won level: how far the chapter has come, and the way on. A complete chapter is a feast:
// its chest comes forward, and opens when the player collects its coins. Who touches the screen
// need not wait for it.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"

class ExtraProgress;
class GridCoinCollectAnimationInstantiator;

namespace Tessarock {

class TKQLevelClearPopup : public Component {
 public:
  Ref<Graphic> background, rainbowProgressOutline;
  Ref<FadeGroup> contentGroup, continueCanvasGroup;
  Ref<Label> progressPercentText, chapterIndexText, rewardAmountText, chapterProgressBarText,
      cheerText;
  Ref<ExtraProgress> chapterProgressBar;
  Ref<SceneObject> levelClearContent, chapterClearContent, freeCoinGroup;
  Ref<Button> freeCoinsButton, continueButton;
  Ref<GridCoinCollectAnimationInstantiator> coinAnimation;
  Ref<ClipPlayer> chest, lid;

  // In the frame in which the window is asked for.
  void Setup(bool isChapterComplete, int chapterId, int chapterPlayerLevel, int chapterMinLevel,
             int chapterMaxLevel);
  void OnCollectPressed();
  void OnContinuePressed();

  void OnStart() override;
  void OnUpdate() override;

 private:
  void ShowProgress(float levelsDone);
  Routine OpenChest(Decimal reward);
  void OnFreeCoinsButtonClicked();

  Tween entrance_;
  bool chapterComplete = false;
  int levelsDone_ = 1, levelsInChapter_ = 1;
};

}  // namespace Tessarock
