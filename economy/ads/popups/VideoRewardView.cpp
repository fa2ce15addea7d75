/*
 * Lays out the success view of a video popup and animates the coins that it brought. ShowReward
 * sets the counter back by what was paid, chooses between the regular and the gala group and may
 * record a gala offer; FlyCoins then brings the counter up to the balance. Both work from reward,
 * petsReward and galaPaid, which the derived popup has to set beforehand.
 */
#include "economy/ads/popups/VideoRewardView.h"

#include "app/econ/CurrencyController.h"
#include "common/AmountText.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/AdsHooks.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(VideoRewardView, Component) {
  REQUIRED(group_success, coin_amount, message_thankYou, Button_CollectHint);
  FIELDS(hideTextWhileCollecting, coinsAnim, coinSource, midCoinTransform, leftCoinTransform,
         rightCoinTransform, galaRewardGroup, galaRewardOverlay, gala_regular_coin_amount,
         gala_bonus_coin_amount, Button_GalaReward);
}

void VideoRewardView::MoveCoinSource(const SceneObject* marker) const {
  if (coinSource && marker) coinSource->SetWorldPosition(marker->worldPosition());
}

void VideoRewardView::ShowReward(std::string_view source) {
  Button_CollectHint->SetInteractable(true);
  // A popup without coinsAnim counts as one in coins. Where there is one, its object has to be
  // active, or the regular group is shown and the counter is left alone.
  const bool inCoins = !coinsAnim || coinsAnim->object()->active();
  const AdsHooks::Gala* const gala = galaRewardGroup && inCoins ? AdsHooks::Get().gala() : nullptr;
  regularRewardGroup->SetActive(!gala);
  // They are paid, but the player is still to see them come.
  if (coinsAnim && inCoins && curRewType == CurrencyRewardType::Coins)
    coinsAnim->Set(CurrencyController::GetBalance() - reward - petsReward - galaPaid);
  if (galaRewardGroup) galaRewardGroup->SetActive(gala);
  if (!gala) return;
  // A payment that held the bonus already must not be followed by an offer of the same bonus.
  if (galaPaid == 0) VideoReward::OfferGalaBonus(source);
  MoveCoinSource(leftCoinTransform);
  if (coinsAnim) coinsAnim->EnableCoinExpansion(false);
  UpdateGoldenGalaOverlay();
  if (gala_regular_coin_amount) gala_regular_coin_amount->SetText(AmountText(reward));
  if (gala_bonus_coin_amount) gala_bonus_coin_amount->SetText(AmountText(gala->adCoinReward()));
}

void VideoRewardView::UpdateGoldenGalaOverlay() {
  const AdsHooks::Gala* const gala = AdsHooks::Get().gala();
  // The gala is asked for afresh, so the lock also shows once it has ended.
  if (galaRewardOverlay) galaRewardOverlay->SetActive(!gala || !gala->IsSubscriptionActive());
}

// Needs coinsAnim. With a balance of 1175 after a reward of 100, 25 for pets and 50 for the gala,
// the counter runs from 1000 to 1125, and the 50 follow from the right-hand marker. Without a gala
// bonus, then comes straight after the first flight.
void VideoRewardView::FlyCoins(const Action& then) {
  const Decimal withoutGala = CurrencyController::GetBalance() - galaPaid;
  const Action flyGala = {this, [this, then] {
                            MoveCoinSource(rightCoinTransform);
                            coinsAnim->PlayGain(galaPaid, then);
                          }};
  coinsAnim->OnCompleteCallback = galaPaid > 0 ? flyGala : then;
  coinsAnim->Play(withoutGala - reward - petsReward, withoutGala);
  if (hideTextWhileCollecting) Tween::Alpha(message_thankYou->object(), 0, 1).InRealTime();
}
