#pragma once
// Slides in when a tile is won, takes it, and shows how full the box is. With a full box it stays,
// and opens the box at a tap or at the end of the level.

#include "app/SceneType.h"
#include "engine/scene/Component.h"

class WGAlphabetCollectionFlyout : public Component {
 public:
  Ref<SceneObject> panel;  // what slides
  Ref<SceneObject> progress, complete, flyToPos;
  Ref<Image> progressSlider;
  Ref<Label> sliderLabel;
  Ref<Button> completeButton;
  bool PlayAnimation = true;  // a tile flies in
  float delayBeforeClose = 4;

  void OnStart() override;

 private:
  Routine Arrive();
  Routine FetchTile();
  void UpdateUI();
  void ShowCount(int letters);
  void OpenBox();
  void CloseAfterDelay(float seconds);
  void onLevelComplete();
  void onAnotherSceneLoaded(SceneType scene);
};
