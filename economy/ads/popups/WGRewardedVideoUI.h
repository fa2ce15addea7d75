#pragma once
// Nothing uses this yet. Coins for a video as a panel inside another screen: the template
// "economy/ads/RewardedVideoUI". It tells of failures in a message of its own, so it needs no
// window manager.

#include "economy/ads/RewardedVideo.h"
#include "economy/ads/popups/VideoRewardView.h"

class PanelryNetworkedButton;

class WGRewardedVideoUI : public VideoRewardView {
 public:
  Ref<SceneObject> group_start, group_sorry;
  Ref<Label> desc_text;
  Ref<PanelryNetworkedButton> Button_FreeHint, Button_WatchAnother;
  Ref<Button> Button_Close_Sorry;
  Ref<WGMessagePopup> localPopup;  // comes and goes with its parent

  Action completeCallback;  // after each collecting

  void InitWithTag(HeyZapAdTag tag, std::string_view source);
  void SetUp();
  void OnFreeHintClick(bool connected);
  void OnVideoResponse(VideoOutcome outcome);
  void OnCollectClicked();
  void CloseSorry();
  void DoCompleteCallback();

  void OnCreated() override;
  void OnEnabled() override { SetUp(); }

 private:
  void ShowView(const SceneObject* view);
  WGMessagePopup& ShowMessage();

  HeyZapAdTag initTag = HeyZapAdTag::unknown;
  std::string freeCoinEventName = "Default:WGRewardedVideoUI";
};
