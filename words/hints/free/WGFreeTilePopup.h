#pragma once
// Gives the player a letter of the alphabet collection for a video. It stands in the game scene,
// switched off, beside the button that opens it; both are there once the collection offers letters
// (see HintHooks).

#include "economy/ads/RewardedVideo.h"
#include "engine/scene/Component.h"

class Button;
class PanelryNetworkedButton;

class WGFreeTilePopup : public Component {
 public:
  Ref<PanelryNetworkedButton> Button_Entry;  // off while the popup is open
  Ref<SceneObject> group_success;
  Ref<Button> Button_CollectHint;
  Ref<SceneObject> currentAlphabetTileObject;  // what flies away
  Ref<SceneObject> group_sorry;                // the video was broken off
  Ref<PanelryNetworkedButton> Button_WatchAnother;
  HeyZapAdTag currTag = HeyZapAdTag::rewarded_level_complete;

  void Open();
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
