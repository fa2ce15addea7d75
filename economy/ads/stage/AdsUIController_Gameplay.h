#pragma once
// The buttons of a level that have to do with ads: free coins for a video, and the way out of ads.
// It also knows where the hints stand, for tutorials. All references are optional.

#include "engine/scene/Component.h"

class AdsUIController_Gameplay : public Component {
 public:
  Ref<SceneObject> incentivizedButton, petIcon;
  Ref<SceneObject> incentivizedPlaceholder;  // goes when the button is decided on
  Ref<SceneObject> howToPlayButton;          // in its place until there are videos
  Ref<SceneObject> removeAdsButton;
  Ref<SceneObject> removeAdsButtonOpposer;  // while this is active, that is not
  Ref<SceneObject> hintButtonGroup, megaHintButtonGroup, pickerHintButtonGroup, shuffleButtonGroup;

  void ToggleIncentivizedButton() const;
  // Nothing calls this yet. Unless set, "Shuffle" below this object.
  SceneObject* ShuffleButtonGroup() const;

  void OnCreated() override;

 private:
  void ToggleVideoButton() const;
};
