/*
 * Offers lives for a video or for coins while the time to the next one runs. Both ways lock the
 * buttons and set waiting_, which holds back the automatic refresh until CountUp has shown the new
 * lives and closed the popup. When the coins are refused or no video can be had, the popup closes
 * too, but hands on ComeBack as the way to return.
 */
#include "games/blocks/popups/TKQOutOfLivesPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "app/due/Price.h"
#include "app/econ/CurrencyController.h"
#include "common/Prices.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/ads/RewardedVideo.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/econ/SlabwiseGameEcon.h"
#include "games/blocks/player/LivesDisplayUI.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindow.h"

namespace Tessarock {

DESCRIBE(TKQOutOfLivesPopup, FrameSkipper) {
  REQUIRED(headerLabel, buttonClose, coinsAnimControl, lifeCountDisplay, lifeCountLabel,
           lifeTimerHeaderLabel, lifeTimerValueLabel, buttonWatchAd, buttonWatchAdLifeQtyLabel,
           buttonWatchAdLabel, buttonPurchaseLives, buttonPurchaseLivesQtyLabel,
           buttonPurchaseLivesCostLabel);
}

// Below the store, which may still be open.
static void ComeBack() {
  WindowRoutes::Windows().Show(TypeName<TKQOutOfLivesPopup>(), true, WindowRoutes::kMain);
}

void TKQOutOfLivesPopup::OnStart() {
  framesToSkip = 10;
  buttonClose->clicked.Add(this, &TKQOutOfLivesPopup::CloseWindow);
  buttonPurchaseLives->clicked.Add(this, &TKQOutOfLivesPopup::OnPurchaseClicked);
  buttonWatchAd->OnConnectionClick.Add(this, [this](bool) { OnWatchAdClicked(); });
  coinsAnimControl->Set(CurrencyController::GetBalance());
  // The price can change while the popup is open, so it is shown now and again at each change.
  Prices::changed.Add(this, &TKQOutOfLivesPopup::ShowPrice);
  ShowPrice();
  UpdateView();
  // Called once by hand, so that the timer has its text from the start.
  UpdateLogic();
}

void TKQOutOfLivesPopup::OnDisabled() {
  if (KVQWindow::WasClosed(this)) onPopupClosed();
  // Cleared in either case, so that a later disabling cannot run the same callbacks again.
  onPopupClosed.Clear();
}

void TKQOutOfLivesPopup::CloseWindow() {
  KVQWindow::CloseWindow(object());
}

void TKQOutOfLivesPopup::UpdateView() {
  // CountUp starts from this number, so it has to match what the label shows.
  prevLifeCount = SlabwisePlayer::Instance()->livesBalance;
  ShowLives(prevLifeCount);
  buttonWatchAdLifeQtyLabel->SetText(Format("+{0}", LIVES_CREDITED_PER_ADVIEW));
  buttonPurchaseLivesQtyLabel->SetText(
      Format("+{0}", SlabwisePlayer::Instance()->RoomFor(LIVES_CREDITED_PER_PURCHASE)));
}

void TKQOutOfLivesPopup::ShowLives(int lives) {
  headerLabel->SetText(PlayerWithLives::OfferTitle(lives));
  lifeCountLabel->SetText(ToText(lives));
}

void TKQOutOfLivesPopup::ShowPrice() {
  buttonPurchaseLivesCostLabel->SetText(ToText(SlabwiseGameEcon::Instance()->maxLivesCost));
}

// Who has waited until the lives are full, here or in the store, goes on by himself.
void TKQOutOfLivesPopup::UpdateLogic() {
  SlabwisePlayer& player = *SlabwisePlayer::Instance();
  player.RefreshPlayerLives();
  lifeTimerValueLabel->SetText(LivesDisplayUI::CooldownText());
  // New lives are credited before they are counted up. Without this return, UpdateView would move
  // prevLifeCount past them, and full lives would close the popup before the first beat. The timer
  // text above still goes on.
  if (waiting_) return;
  if (player.livesBalance != prevLifeCount) UpdateView();
  if (player.IsLivesMaxed()) CloseWindow();
}

void TKQOutOfLivesPopup::ToggleAllButtonsInteractable(bool isInteractable) {
  waiting_ = !isInteractable;
  buttonPurchaseLives->SetInteractable(isInteractable);
  buttonWatchAd->SetInteractable(isInteractable);
  buttonClose->SetInteractable(isInteractable);
}

void TKQOutOfLivesPopup::OnPurchaseClicked() {
  ToggleAllButtonsInteractable(false);
  const Price price{.amount = SlabwiseGameEcon::Instance()->maxLivesCost,
                    .source = "Max Lives",
                    .staysWithSave = true};
  // A refused charge credits nothing. ComeBack goes along as the onClose of the charge.
  if (!WGStoreProxy::Charge(price, PurchasePoint::current, {.onClose = ComeBack}))
    return CloseWindow();
  // The credit must come before CountUp, which compares the balance with prevLifeCount.
  SlabwisePlayer::Instance()->CreditLife(LIVES_CREDITED_PER_PURCHASE);
  coinsAnimControl->Set(CurrencyController::GetBalance());
  CountUp();
}

void TKQOutOfLivesPopup::OnWatchAdClicked() {
  if (waiting_) return;
  ToggleAllButtonsInteractable(false);
  // Captures nothing of the popup, so paying does not need it to be there still. Only the outcome
  // is told to the popup itself.
  const auto pay = [] {
    SlabwisePlayer::Instance()->CreditLife(LIVES_CREDITED_PER_ADVIEW, "Free Life From Ads");
  };
  RewardedVideo::Show(
      {.pay = pay, .told = {this, &TKQOutOfLivesPopup::OnVideoResponse}, .hasOwnWords = true});
}

void TKQOutOfLivesPopup::OnVideoResponse(VideoOutcome outcome) {
  if (outcome == VideoOutcome::Watched) return CountUp();
  // No life came, but another try is possible, so the popup stays and its buttons work again.
  if (outcome == VideoOutcome::ClosedEarly || outcome == VideoOutcome::Busy)
    return ToggleAllButtonsInteractable(true);
  if (auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>())
    RewardedVideo::SetupUnavailable(*message, ComeBack);
  CloseWindow();
}

// A beat of the heart for each life that came.
void TKQOutOfLivesPopup::CountUp() {
  // From 2 lives to 4, the third beats at 0 and the fourth at 0.15 seconds. The number changes at
  // the top of each beat. If the balance has not grown, no beat is added, and the popup just
  // closes after the wait of a second.
  Sequence beats(this);
  float at = 0;
  for (int life = prevLifeCount + 1; life <= SlabwisePlayer::Instance()->livesBalance; ++life) {
    beats.Insert(at, Tween::Scale(lifeCountDisplay, 1.1f, 0.01f)
                         .SetEase(Ease::kLinear)
                         .OnComplete(this, [this, life] {
                           ShowLives(life);
                           PlaySound("BlocksLife");
                         }));
    beats.Insert(at + 0.01f, Tween::Scale(lifeCountDisplay, 1, 0.2f).SetEase(Ease::kLinear));
    at += 0.15f;
  }
  beats.Wait(1).Call(this, &TKQOutOfLivesPopup::CloseWindow);
}

}  // namespace Tessarock
