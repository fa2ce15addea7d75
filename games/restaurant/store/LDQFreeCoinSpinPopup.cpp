/*
 * Offers free coins or free spins for watching a video, on top of the popup for free hints. SetUp
 * fixes the reward and dresses the popup for one currency, Payment builds what hands it over, and
 * OnVideoResponse notes whether spins were earned. Coins follow the base class throughout, with
 * the session recalculated after they are paid. Spins close the popup at once and are shown flying
 * only when it is disabled.
 */
#include "games/restaurant/store/LDQFreeCoinSpinPopup.h"

#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/AdsManager.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/model/LDQGameEconHelper.h"
#include "games/restaurant/model/LDQManager.h"
#include "ui/windows/KVQWindow.h"

namespace Larderlux {

DESCRIBE(LDQFreeCoinSpinPopup, WGFreeHintPopup) {
  REQUIRED(banner_text, reward_text, sorry_message_text, coin_reward_icon, spin_reward_icon,
           Success_reward_coin, Success_reward_spin, amount_icon);
  FIELDS(coin_sprite, spin_sprite);
}

bool LDQFreeCoinSpinPopup::VideosAreOn() {
  const AdsManager& ads = *AdsManager::Instance();
  return ads.VideoEnabledAndUnlocked() && !ads.rewardVideoCapReached();
}

bool LDQFreeCoinSpinPopup::GivesCoins() {
  return VideosAreOn() &&
         GameEcon::IsEnabledAndLevelMet(LDQManager::player()->level(),
                                        LDQGameEcon::Instance()->watchAdForCoinUnlockLevel);
}

void LDQFreeCoinSpinPopup::Open(HeyZapAdTag tag, std::string_view source,
                                CurrencyRewardType currency) {
  // No popup may come back, and then the offer is dropped.
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGFreeHintPopup>())
    popup->InitWithTag(tag, source, currency);
}

void LDQFreeCoinSpinPopup::SetUp() {
  currTag = initTag;
  currFreeCoinEvent = initFreeCointEvent;
  const bool spins = givesSpins();
  const LDQLevelDef& level = LDQGameEconHelper::GetLDQLevelDef(LDQManager::player()->level());
  // Spins are a fixed amount for each video, while coins depend on the player's level. Payment and
  // the flight in OnDisabled use this same value, so it must not change while the offer is open.
  reward = spins ? VideoReward::Coins() : Decimal(level.incentVideoCoins);
  const std::string amount = LDQGameEconHelper::FormatNumberWithLimit(
      reward, Decimal(spins ? "999999999" : "999999999999"));

  coin_amount->SetText(amount);
  banner_text->SetText(ToUpper(spins ? "Get Free Spins!" : "Get Free Coins!"));
  desc_text->SetText("Watch a quick video and receive");
  reward_text->SetText(Format(spins ? "+{0} Spins" : "+{0}", amount));
  // Both sets are switched each time, so that no icon of the other currency remains from the
  // prefab or an earlier offer.
  for (SceneObject* const icon : {spin_reward_icon, Success_reward_spin}) icon->SetActive(spins);
  for (SceneObject* const icon : {coin_reward_icon, Success_reward_coin}) icon->SetActive(!spins);
  amount_icon->SetSprite(spins ? spin_sprite : coin_sprite);
  ShowOffer();
  if (coinsAnim && coinsAnim->statViewObject) coinsAnim->statViewObject->SetActive(false);
}

void LDQFreeCoinSpinPopup::UpdateLogic() {
  const std::string_view offer = givesSpins() ? "GET FREE SPINS" : "GET FREE COINS";
  ShowButtonText(offer, offer);
  freeCoinButtonText->SetText(offer);  // no countdown here
}

Action LDQFreeCoinSpinPopup::Payment() {
  if (givesSpins())
    return
        [spins = reward, source = currFreeCoinEvent] { Rewards::Give("spins", spins, {source}); };
  return [pay = WGFreeHintPopup::Payment()] {
    pay();
    // Comes after the payment, so that the session is worked out with the new coins.
    if (auto* const game = LDQManager::Instance()) game->RecalcSession();
  };
}

void LDQFreeCoinSpinPopup::OnVideoResponse(VideoOutcome outcome) {
  WGFreeHintPopup::OnVideoResponse(outcome);
  // Set anew by each response, so a video closed early or failed leaves no flight waiting.
  spinsPaid_ = givesSpins() && outcome == VideoOutcome::Watched;
  if (outcome != VideoOutcome::ClosedEarly) return;
  sorry_message_text->SetText(givesSpins() ? "Sorry, you must complete video to receive spins."
                                           : "Sorry, you must complete video to receive coins.");
}

void LDQFreeCoinSpinPopup::OnCollectClicked() {
  if (!givesSpins()) return WGFreeHintPopup::OnCollectClicked();
  // A second tap while the popup closes would collect again.
  Button_CollectHint->SetInteractable(false);
  Close(false);
}

// The spins fly however the player leaves: they are paid since the video ended.
void LDQFreeCoinSpinPopup::OnDisabled() {
  // The flag is cleared first, whether or not the popup was closed, so the spins cannot fly twice.
  // Being disabled without closing drops the flight, not the spins.
  if (std::exchange(spinsPaid_, false) && KVQWindow::WasClosed(this))
    RestaurantHooks::Get().spinsGained.Run(reward.ToInt(), true);
  WGFreeHintPopup::OnDisabled();
}

}  // namespace Larderlux
