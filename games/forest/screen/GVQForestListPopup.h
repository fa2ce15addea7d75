#pragma once
// All forests as a trail of pictures, from the first at the bottom: finished ones in colour, the
// current one glowing, later ones locked. To be browsed, or to show how the next one opens.

#include "engine/scene/Component.h"
#include "engine/scene/tweens/Tween.h"
#include "games/forest/Groveline.h"

namespace Groveline {

class GVQForestListItem : public Component {
 public:
  Ref<SceneObject> contentTransform, dotsTransform, currentForestGlow, lockImage, land;
  Ref<Button> button;
  Ref<Label> forestTitleText;
  Ref<Image> forestTexture;
  Ref<Particles> particleSystem;
  std::vector<Ref<Image>> dots;  // from the forest before

  void SetForestInfo(int forestIndex, const GVQForestData& forestData, Action onItemClicked);
  void SetLocked() { Show(false, false); }
  void SetCompleted() { Show(true, false); }
  void SetCurrent() { Show(true, true); }
  void ToggleDots(bool active);
  Tween DoUnlockSequence();

 private:
  void Show(bool reached, bool current);
};

class GVQForestListPopup : public Component {
 public:
  Ref<SceneObject> mainContentGroup, backgroundGroup, forestItemParent;
  Ref<Button> closeButton;
  Ref<ScrollView> scrollView;
  SceneObject* forestItemMoldkit = nullptr;
  // The second comes once after the first, however the window goes.
  Event<> TweenInCompleteCallback, TweenOutBeginCallback;

  void SetUnlockNewForest() { unlockingNewForest = true; }
  void OnCloseButtonClicked();

  void OnStart() override;
  void OnDisabled() override;

 private:
  void GenerateForestList();
  GVQForestListItem* ForestAt(int index);
  void TweenIn();
  void OnTweenInComplete();
  Routine DoUnlockNewForestSequence();
  void BeginLeaving();
  void ScrollToForest(int index, bool instant);
  bool OnAndroidBackButtonPressed(const KeyPress& press);

  std::vector<SceneObject*> forestPlaces;  // most are empty: a forest comes when it is in sight
  bool unlockingNewForest = false;
  bool open_ = false;       // it has slid in, and is not leaving
  int currentForestID = 0;  // from 0
};

}  // namespace Groveline
