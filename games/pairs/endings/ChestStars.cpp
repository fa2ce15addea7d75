/*
 * Shows the treasure chest's stars as a filling bar and runs the button that offers a rewarded
 * video. The bar remembers the star count it was set up with, so InitStarProgess has to run before
 * the chest changes and CountStars after it. The button hands a video's outcome to its window
 * through onResponse, and the window decides with SetInteractable whether taps and outcomes still
 * count.
 */
#include "games/pairs/endings/ChestStars.h"

#include "economy/ads/ApplovinMaxPlugin.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/pairs/chest/PSQTreasureChestController.h"
#include "games/pairs/data/PSQDataController.h"
#include "net/PanelryNetworkedButton.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/popups/WGMessagePopup.h"

namespace KVQ::Pairsnap {

DESCRIBE(ChestStarBar, Component) {
  REQUIRED(chestRewardsText, starProgressText, progressBar);
}

void ChestStarBar::InitStarProgess() {
  ShowRewards();
  // CountStars starts from this number and does not move it on.
  Show(startProgress = Chest().CurrentStars);
}

void ChestStarBar::ShowRewards() {
  chestRewardsText->SetText(ToText(Chest().TotalRewards));
}

void ChestStarBar::CountStars() {
  Tween::Number(this, float(startProgress), float(Chest().CurrentStars), ANIM_PROGRESS_DURATION,
                [this](float stars) { Show(int(stars)); });
}

void ChestStarBar::Show(int stars) {
  const int chestStarReq = PairsEcon().ChestStarReq;
  // Text and bar both stop at the requirement: 120 stars where 100 are needed show as 100/100 and
  // a full bar.
  starProgressText->SetText(Format("{0}/{1}", std::min(stars, chestStarReq), chestStarReq));
  progressBar->SetFill(std::min(1.f, float(stars) / float(chestStarReq)));
}

// ---- the video ----

DESCRIBE(StarsVideoButton, Component) {}

PanelryNetworkedButton& StarsVideoButton::button() const {
  return *Get<PanelryNetworkedButton>();
}

void StarsVideoButton::OnStart() {
  button().OnConnectionClick.Add(this, &StarsVideoButton::OnClick);
  auto* const plugin = ApplovinMaxPlugin::Instance();
  // Without the plugin, or with a video at hand, the button never starts waiting and needs no load
  // event.
  if (!plugin || plugin->IsVideoAvailable()) return;
  button().WaitingStatus(true);
  plugin->RewardVideoLoaded.Add(this, &StarsVideoButton::OnVideoLoaded);
}

void StarsVideoButton::OnVideoLoaded(bool loaded) {
  // A failed load leaves the button waiting and still subscribed, so a later success can free it.
  if (!loaded) return;
  button().WaitingStatus(false);
  ApplovinMaxPlugin::Instance()->RewardVideoLoaded.Remove(this);
}

// By its group, for the button's own switch belongs to its waiting.
void StarsVideoButton::SetInteractable(bool interactable) {
  allowed_ = interactable;
  GetOrAdd<FadeGroup>()->SetTakesInput(interactable);
  Get<FadeGroup>()->SetAlpha(interactable ? 1 : 0.5f);
}

void StarsVideoButton::OnClick(bool connected) {
  if (!allowed_) return;  // the other button was tapped while the network was asked
  if (!connected) return WGMessagePopup::TellOffline();
  if (RewardedVideo::Show({.tag = HeyZapAdTag::rewarded_ads_control_level_complete,
                           .pay = pay,
                           .told = {this, &StarsVideoButton::OnVideoResponse}}))
    PurchasePoint::current = TrackerPurchasePoints::Game_Ads_Control_No_Ads;
}

void StarsVideoButton::OnVideoResponse(VideoOutcome outcome) {
  // An outcome that comes after the window has switched the button off is dropped, so the window
  // is not driven on twice.
  if (outcome == VideoOutcome::Busy || !allowed_) return;
  Log::Info("OnVideoResponse s:", outcome == VideoOutcome::Watched);
  onResponse(outcome == VideoOutcome::Watched);
}

}  // namespace KVQ::Pairsnap
