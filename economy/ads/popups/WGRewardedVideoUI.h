#pragma once
// Nothing uses this yet. Coins for a video as a panel inside another screen: the template
// "economy/ads/RewardedVideoUI". It tells of failures in a message of its own, so it needs no
// window manager.

#include "economy/ads/RewardedVideo.h"
#include "engine/data/Decimal.h"
#include "engine/scene/Component.h"

class GridCoinCollectAnimationInstantiator;
class PanelryNetworkedButton;

class WGRewardedVideoUI : public Component {
 public:
  Ref<SceneObject> group_start, group_sorry, group_success;
  Ref<Label> desc_text, message_thankYou, coin_amount;
  Ref<PanelryNetworkedButton> Button_FreeHint, Button_WatchAnother;
  Ref<Button> Button_Close_Sorry, Button_CollectHint;
  bool hideTextWhileCollecting = false;
  Ref<GridCoinCollectAnimationInstantiator> coinsAnim;  // optional
  Ref<WGMessagePopup> localPopup;                       // comes and goes with its parent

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

  Decimal reward;
  HeyZapAdTag initTag = HeyZapAdTag::unknown;
  std::string freeCoinEventName = "Default:WGRewardedVideoUI";
};
