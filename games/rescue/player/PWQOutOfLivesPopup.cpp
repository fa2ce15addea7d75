/*
 * Offers lives for coins or for a video, and closes once they are full. The lives are credited
 * first, by the purchase or by the video's pay function; CountUp then only plays the gain on the
 * screen and closes the window. While it runs, or while the window is leaving, Busy keeps the
 * handlers from starting anything new and the update from touching the count.
 */
#include "games/rescue/player/PWQOutOfLivesPopup.h"

#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/RewardedVideo.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQLivesDisplayUI.h"
#include "games/rescue/player/PWQPlayer.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/CloseOnce.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

namespace Pawlexa {

DESCRIBE(PWQOutOfLivesPopup, FixedIntervalUpdater) {
  REQUIRED(buttonClose, buttonWatchAd, buttonPurchaseLives, coinsAnimControl, lifeCountDisplay,
           nextLife, headerLabel, lifeCountLabel, lifeTimerValueLabel, buttonWatchAdLifeQtyLabel,
           buttonPurchaseLivesQtyLabel, buttonPurchaseLivesCostLabel);
}

void PWQOutOfLivesPopup::Init(Action onCloseAction) {
  Get<KVQWindow>()->Action_OnClose = std::move(onCloseAction);
}

void PWQOutOfLivesPopup::OnCreated() {
  buttonClose->clicked.Add(this, [this] { CloseOnce(this); });
  buttonPurchaseLives->clicked.Add(this, &PWQOutOfLivesPopup::OnPurchaseClicked);
  buttonWatchAd->clicked.Add(this, &PWQOutOfLivesPopup::OnWatchAdClicked);
  buttonWatchAdLifeQtyLabel->SetText(Format("+{0}", LIVES_CREDITED_PER_ADVIEW));
  buttonPurchaseLivesCostLabel->SetText(ToText(PWQGameEcon::Instance()->maxLivesCost));
}

// Who has waited until the lives are full, here or in the store, goes on by himself.
void PWQOutOfLivesPopup::UpdateLogic() {
  lifeTimerValueLabel->SetText(PWQLivesDisplayUI::TimerText());
  const PWQPlayer& player = *PWQPlayer::Instance();
  nextLife->SetActive(!player.IsLivesMaxed());
  // The balance already holds the new lives while CountUp is still counting towards it, so writing
  // it here would give away the end. The timer above may go on.
  if (Busy()) return;
  ShowLives(player.livesBalance);
  // Uses the same RoomFor as the purchase, so the label promises what OnPurchaseClicked credits.
  buttonPurchaseLivesQtyLabel->SetText(Format("+{0}", player.RoomFor(LIVES_CREDITED_PER_PURCHASE)));
  if (player.IsLivesMaxed()) CloseOnce(this);
}

void PWQOutOfLivesPopup::ShowLives(int lives) {
  headerLabel->SetText(PlayerWithLives::OfferTitle(lives));
  lifeCountLabel->SetText(ToText(lives));
}

bool PWQOutOfLivesPopup::Busy() const {
  return counting_.running() || Get<KVQWindow>()->leaving();
}

void PWQOutOfLivesPopup::OnPurchaseClicked() {
  PWQPlayer& player = *PWQPlayer::Instance();
  // Collects returned lives before the check below, so that a player whose lives have just filled
  // up is not charged.
  player.RefreshPlayerLives();
  if (Busy() || player.IsLivesMaxed()) return;
  const Price price{.amount = PWQGameEcon::Instance()->maxLivesCost,
                    .source = "Max Lives",
                    .staysWithSave = true};
  if (!WGStoreProxy::Charge(price, PurchasePoint::current, {.from = this})) return;
  // Measured before CreditLife, which uses up this room; CountUp needs the same number to find
  // where to start.
  const int bought = player.RoomFor(LIVES_CREDITED_PER_PURCHASE);
  player.CreditLife(bought);
  coinsAnimControl->Set(player.credits());
  counting_ = StartRoutine(CountUp(bought));
}

void PWQOutOfLivesPopup::OnWatchAdClicked() {
  if (Busy()) return;
  // The pay function captures nothing and finds the player through Instance(), so the credit does
  // not depend on this popup. OnVideoResponse only deals with what is shown.
  RewardedVideo::Show(
      {.tag = HeyZapAdTag::rewarded_ads_out_of_lives,
       .pay =
           [] { PWQPlayer::Instance()->CreditLife(LIVES_CREDITED_PER_ADVIEW, "Out of Lives Ads"); },
       .told = {this, &PWQOutOfLivesPopup::OnVideoResponse},
       .hasOwnWords = true});
}

void PWQOutOfLivesPopup::OnVideoResponse(VideoOutcome outcome) {
  // After these outcomes the popup stays open, and the player can choose again.
  if (Busy() || outcome == VideoOutcome::ClosedEarly || outcome == VideoOutcome::Busy) return;
  if (outcome == VideoOutcome::Watched) {
    counting_ = StartRoutine(CountUp(LIVES_CREDITED_PER_ADVIEW));
  } else if (auto* const message = MetaGame().ShowNext<WGMessagePopup>()) {
    // The way back is made from this popup before it closes. If no message could be shown, the
    // popup stays.
    RewardedVideo::SetupUnavailable(*message, WayBack(this));
    CloseOnce(this);
  }
}

Routine PWQOutOfLivesPopup::CountUp(int amount) {
  // They are not enabled again, because this routine ends by closing the popup.
  for (Button* const button : {buttonClose.get(), buttonWatchAd.get(), buttonPurchaseLives.get()})
    button->SetInteractable(false);
  const int balance = PWQPlayer::Instance()->livesBalance;
  // The balance already includes the amount: after buying 5 at 0 lives it is 5, and the loop shows
  // 1, 2, 3, 4, 5. After one life from a video at 0, it shows just 1.
  for (int shown = balance - amount + 1; shown <= balance; ++shown) {
    ShowLives(shown);
    PlaySound("RescueLife");
    // A pop lasts 0.2 seconds but the next starts after 0.15, so the old one is ended before it
    // can fight over the scale.
    Tween::KillAll(lifeCountDisplay);
    Tween::Scale(lifeCountDisplay, 1, 0.2f).From(1.1f).SetEase(Ease::kLinear);
    co_await Seconds(0.15);
  }
  co_await Seconds(1.06);
  CloseOnce(this);
}

}  // namespace Pawlexa
