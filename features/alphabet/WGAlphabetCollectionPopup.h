#pragma once
// The collection as it stands, with the box and the reward. Its other pages explain the alphabet,
// and pay for a collection that is complete.

#include "engine/data/Decimal.h"
#include "ui/windows/Popup.h"

class AlphabetWordRegion;

class WGAlphabetCollectionPopup : public Popup {
 public:
  Ref<SceneObject> collection;                      // words and reward, and below them one of
  Ref<SceneObject> progressWindow, completeWindow;  // these
  Ref<SceneObject> infoWindow;                      // in place of all that
  Ref<AlphabetWordRegion> wordRegion;
  Ref<Image> progressSlider;
  Ref<Label> sliderLabel, boxText, rewardAmount;
  Ref<Button> infoButton, closeInfoButton, closeButton, collectButton;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;

  void SetupWithInfo() { startInfo = true; }
  void Setup();
  void onClick_Collect();

  void OnStart() override;

 private:
  Routine PlayCelebrationAnimation(Decimal amount);
  void ShowInfo(bool shown);

  bool startInfo = false;
};
