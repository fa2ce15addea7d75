#pragma once
// Gives the player a letter of the alphabet collection for a video. It stands in the game scene,
// switched off, beside the button that opens it; both are there once the collection offers letters
// (see HintHooks).

#include "engine/scene/Component.h"

class Button;
class PanelryNetworkedButton;
struct Notification;

class WGFreeTilePopup : public Component {
 public:
  Ref<PanelryNetworkedButton> Button_Entry;  // off while the popup is open
  Ref<SceneObject> group_success;
  Ref<Button> Button_CollectHint;
  Ref<SceneObject> currentAlphabetTileObject;  // what flies away
  Ref<SceneObject> group_sorry;                // the video was broken off
  Ref<PanelryNetworkedButton> Button_WatchAnother;

  void Open();
  void OnFreeHintClick(bool connected);  // starts a video
  void OnVideoResponse(Notification& notification);
  void OnCollectClicked();
  void Close();

  void OnCreated() override;
  void OnEnabled() override;
  void OnPause(bool paused) override;
  void OnDisabled() override;

 private:
  void Show(bool success, bool sorry);

  bool awaitsVideo_ = false;  // one that this popup started
};
