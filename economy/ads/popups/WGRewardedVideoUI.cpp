#include "economy/ads/popups/WGRewardedVideoUI.h"

#include "app/econ/CurrencyController.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/popups/VideoReward.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"

using This = WGRewardedVideoUI;

static const auto described = Describe<This, Component>("WGRewardedVideoUI")
                                  .Required("group_start", &This::group_start)
                                  .Required("group_sorry", &This::group_sorry)
                                  .Required("group_success", &This::group_success)
                                  .Required("desc_text", &This::desc_text)
                                  .Required("message_thankYou", &This::message_thankYou)
                                  .Required("coin_amount", &This::coin_amount)
                                  .Required("Button_FreeHint", &This::Button_FreeHint)
                                  .Required("Button_WatchAnother", &This::Button_WatchAnother)
                                  .Required("Button_Close_Sorry", &This::Button_Close_Sorry)
                                  .Required("Button_CollectHint", &This::Button_CollectHint)
                                  .Field("hideTextWhileCollecting", &This::hideTextWhileCollecting)
                                  .Field("coinsAnim", &This::coinsAnim)
                                  .Required("localPopup", &This::localPopup);

void This::OnCreated() {
  Button_FreeHint->OnConnectionClick.Add(this, &This::OnFreeHintClick);
  Button_WatchAnother->OnConnectionClick.Add(this, &This::OnFreeHintClick);
  Button_Close_Sorry->clicked.Add(this, &This::CloseSorry);
  Button_CollectHint->clicked.Add(this, &This::OnCollectClicked);
}

void This::InitWithTag(HeyZapAdTag tag, std::string_view source) {
  initTag = tag;
  freeCoinEventName = source;
}

void This::ShowView(const SceneObject* view) {
  for (SceneObject* const one : {group_start.get(), group_success.get(), group_sorry.get()})
    one->SetActive(one == view);
}

void This::SetUp() {
  CloseSorry();
  Tween::KillAll(message_thankYou->object());
  message_thankYou->SetAlpha(1);
  reward = VideoReward::Coins();
  coin_amount->SetText(AmountText(reward));
  desc_text->SetText(
      Format(Localization::Localize("wgrewardvideo_button", "+{0}"), AmountText(reward)));
}

void This::CloseSorry() {
  ShowView(group_start);
  Button_FreeHint->SetInteractable(true);
  localPopup->object()->parent()->SetActive(false);
}

WGMessagePopup& This::ShowMessage() {
  localPopup->object()->parent()->SetActive(true);
  localPopup->object()->SetActive(true);
  return *localPopup;
}

// The message has gone with its parent and is needed again, so it must not close itself.
bool This::OnMessageAnswered() {
  CloseSorry();
  return false;
}

void This::OnFreeHintClick(bool connected) {
  if (!connected) return ShowMessage().SetupInternetRequired({{this, &This::OnMessageAnswered}});
  Button_FreeHint->SetInteractable(false);
  RewardedVideo::Show(
      {.tag = initTag,
       .pay = [coins = reward,
               source = freeCoinEventName] { CurrencyController::CreditBalance(coins, source); },
       .told = {this, &This::OnVideoResponse}});
}

void This::OnVideoResponse(VideoOutcome outcome) {
  Button_FreeHint->SetInteractable(true);
  if (outcome == VideoOutcome::Busy) return;
  if (outcome == VideoOutcome::ClosedEarly) return ShowView(group_sorry);
  if (outcome != VideoOutcome::Watched)
    return RewardedVideo::SetupUnavailable(ShowMessage(), {this, &This::OnMessageAnswered});
  ShowView(group_success);
  Button_CollectHint->SetInteractable(true);
}

void This::OnCollectClicked() {
  Button_CollectHint->SetInteractable(false);
  if (!coinsAnim) return DoCompleteCallback();
  const Decimal balance = CurrencyController::GetBalance();
  coinsAnim->OnCompleteCallback = {this, &This::DoCompleteCallback};
  coinsAnim->Play(balance - reward, balance);
  if (hideTextWhileCollecting) Tween::Alpha(message_thankYou->object(), 0, 1).InRealTime();
}

void This::DoCompleteCallback() {
  SetUp();
  completeCallback();
}
