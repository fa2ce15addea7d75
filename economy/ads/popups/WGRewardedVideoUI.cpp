/*
 * Runs a coins-for-a-video panel that can sit inside another screen. SetUp fixes the reward and
 * shows the offer; a click asks RewardedVideo for a video, whose outcome arrives in
 * OnVideoResponse and chooses between the success view, the sorry view and a local message.
 * Collecting flies the coins, then resets the panel and tells its owner. InitWithTag should come
 * before the first click, since the tag and source are read when the video is requested.
 */
#include "economy/ads/popups/WGRewardedVideoUI.h"

#include "app/Rewards.h"
#include "common/AmountText.h"
#include "common/Extensions.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"

DESCRIBE(WGRewardedVideoUI, VideoRewardView) {
  REQUIRED(group_start, group_sorry, desc_text, Button_FreeHint, Button_WatchAnother,
           Button_Close_Sorry, localPopup);
}

void WGRewardedVideoUI::OnCreated() {
  Button_FreeHint->OnConnectionClick.Add(this, &WGRewardedVideoUI::OnFreeHintClick);
  // Watching another goes through the same request as the first offer, so both buttons share one
  // handler.
  Button_WatchAnother->OnConnectionClick.Add(this, &WGRewardedVideoUI::OnFreeHintClick);
  Button_Close_Sorry->clicked.Add(this, &WGRewardedVideoUI::CloseSorry);
  Button_CollectHint->clicked.Add(this, &WGRewardedVideoUI::OnCollectClicked);
}

void WGRewardedVideoUI::InitWithTag(HeyZapAdTag tag, std::string_view source) {
  initTag = tag;
  freeCoinEventName = source;
}

void WGRewardedVideoUI::ShowView(const SceneObject* view) {
  ShowOnly(view, {group_start, group_success, group_sorry});
}

void WGRewardedVideoUI::SetUp() {
  CloseSorry();
  // SetUp also runs after each collecting. A tween still at work on the thank-you text could
  // overwrite the alpha set next, so it is stopped first.
  Tween::KillAll(message_thankYou->object());
  message_thankYou->SetAlpha(1);
  reward = VideoReward::Coins();
  coin_amount->SetText(AmountText(reward));
  desc_text->SetText(
      Format(Localization::Localize("wgrewardvideo_button", "+{0}"), AmountText(reward)));
}

void WGRewardedVideoUI::CloseSorry() {
  ShowView(group_start);
  Button_FreeHint->SetInteractable(true);
  // The message is hidden through its parent, which is why ShowMessage has to switch on both the
  // parent and the message itself.
  localPopup->object()->parent()->SetActive(false);
}

WGMessagePopup& WGRewardedVideoUI::ShowMessage() {
  localPopup->object()->parent()->SetActive(true);
  localPopup->object()->SetActive(true);
  return *localPopup;
}

void WGRewardedVideoUI::OnFreeHintClick(bool connected) {
  if (!connected)
    return WGMessagePopup::TellOfflineIn(&ShowMessage(), {this, &WGRewardedVideoUI::CloseSorry});
  // Stays off until OnVideoResponse, so that a second click on it cannot ask for another video
  // meanwhile.
  Button_FreeHint->SetInteractable(false);
  // The payment keeps its own copies of amount and source, so it gives what was on offer at the
  // click even if SetUp changes the reward later.
  RewardedVideo::Show(
      {.tag = initTag,
       .pay = [coins = reward,
               source = freeCoinEventName] { Rewards::Give("credits", coins, {source}); },
       .told = {this, &WGRewardedVideoUI::OnVideoResponse},
       .hasOwnWords = true});
}

void WGRewardedVideoUI::OnVideoResponse(VideoOutcome outcome) {
  Button_FreeHint->SetInteractable(true);
  // Busy changes no view: the offer simply becomes clickable again.
  if (outcome == VideoOutcome::Busy) return;
  if (outcome == VideoOutcome::ClosedEarly) return ShowView(group_sorry);
  if (outcome != VideoOutcome::Watched)
    return RewardedVideo::SetupUnavailable(ShowMessage(), {this, &WGRewardedVideoUI::CloseSorry});
  ShowView(group_success);
  Button_CollectHint->SetInteractable(true);
}

void WGRewardedVideoUI::OnCollectClicked() {
  Button_CollectHint->SetInteractable(false);
  // The callback still comes when there is no coin animation, only at once.
  if (!coinsAnim) return DoCompleteCallback();
  FlyCoins({this, &WGRewardedVideoUI::DoCompleteCallback});
}

void WGRewardedVideoUI::DoCompleteCallback() {
  // Reset before the owner is told, so that the callback finds the panel back on its offer and may
  // hide it or change it.
  SetUp();
  completeCallback();
}
