#pragma once
// Gives the player a letter of the alphabet collection for a video. It lies over the card after a
// level, whose offer switches it on, and starts the video at once.

#include "economy/ads/RewardedVideo.h"
#include "engine/scene/Component.h"

class PanelryNetworkedButton;

class WGFreeTilePopup : public Component {
 public:
  Ref<PanelryNetworkedButton> Button_Entry;  // off while the popup is open
  Ref<SceneObject> group_success;
  Ref<Button> Button_CollectHint;
  Ref<SceneObject> tilePlace;
  Ref<SceneObject> currentAlphabetTileObject;  // made there; it flies away
  Ref<SceneObject> group_sorry;                // the video was broken off
  Ref<PanelryNetworkedButton> Button_WatchAnother;
  HeyZapAdTag currTag = HeyZapAdTag::rewarded_level_complete;

  void OnFreeHintClick(bool connected);  // starts a video
  void OnVideoResponse(VideoOutcome outcome);
  void OnCollectClicked();
  void Close();

  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void Show(bool success, bool sorry);
};
