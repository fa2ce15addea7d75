/*
 * Shows the goods, price and remaining time of an offer and takes the player through one purchase.
 * A derived window fills it through ShowRewards and ShowDeal. A tap sets buying_ and hands over to
 * the OfferHandler; the result then leads to OfferAgain, to GiveWayTo, or to the thanks and the
 * flying goods, after which the window closes. While buying_ is set, further taps and the timer do
 * nothing.
 */
#include "events/frame/offer/OfferPopup.h"

#include "common/AmountText.h"
#include "common/GenericStringExtentions.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/store/StoreMessages.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/frame/offer/OfferHandler.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(OfferPopup, EventPopup) {
  REQUIRED(openButton, closeButton, openButtonText, timerText, coinAnimation, goldAnimation,
           gemAnimation);
  FIELDS(coinTexts, appleTexts, percentageFreeText, valueText, ifCoins, ifGems);
}

void OfferPopup::OnCreated() {
  openButton->OnConnectionClick.Add(this, &OfferPopup::OnOpenButtonClick);
  window().refreshed.Add(this, &OfferPopup::UpdateTimer);
  // Settled once at creation, so usesGems() has to give the same answer for as long as the window
  // lives.
  for (SceneObject* const part : ifCoins) part->SetActive(!usesGems());
  for (SceneObject* const part : ifGems) part->SetActive(usesGems());
}

// ---- what it shows ----

void OfferPopup::ShowRewards(const Decimal& coins, int golden) {
  coinRewardAmount = coins;
  appleRewardAmount = golden;
  for (Label* const text : coinTexts) text->SetText(AmountText(coins));
  for (Label* const text : appleTexts) text->SetText(AmountText(golden));
}

// A discount of 0 or an empty usual price hides the whole parent of its label, not just the text.
void OfferPopup::ShowDeal(int discount, std::string_view usualPrice, std::string_view price,
                          DateTime end) {
  percentageFreeText->SetText(Format("{0}%", discount));
  percentageFreeText->object()->parent()->SetActive(discount > 0);
  valueText->SetText(usualPrice);
  valueText->object()->parent()->SetActive(!usualPrice.empty());
  openButtonText->SetText(Format("{0} {1}", Localization::Localize("open_upper", "OPEN"), price));
  // Has to be set before StartTimer, which reads it straight away.
  dealEndTime = end;
  StartTimer();
}

void OfferPopup::StartTimer() {
  timerText->object()->parent()->SetActive(true);
  UpdateTimer();
}

void OfferPopup::UpdateTimer() {
  if (dealEndTime == DateTime::Earliest() || buying_) return;
  timerText->SetText(
      Format("{0} {1}", Localization::Localize("deal_ends_in", "Deal ends in"), GetDateString()));
  // When the time is up the window stays open, but its button no longer works.
  if (TimeLeft::Until(dealEndTime) == TimeSpan()) openButton->SetInteractable(false);
}

std::string OfferPopup::GetDateString() const {
  const TimeSpan left = TimeLeft::Until(dealEndTime);
  return left.totalHours() >= 1 ? TimeLeft::Digits(left) : GenericStringExtentions::ToString(left);
}

// ---- buying ----

void OfferPopup::OnOpenButtonClick(bool connected) {
  auto* const offer = window().handler<OfferHandler>();
  if (!offer || buying_ || Get<KVQWindow>()->leaving()) return;
  // The time may have run out since the last refresh; UpdateTimer then switches the button off.
  if (TimeLeft::Until(dealEndTime) == TimeSpan()) return UpdateTimer();
  if (!connected) return GiveWayTo({PurchaseResult::kOffline, {}});
  // Everything is locked before TryPurchase, because the result can arrive within that call, as it
  // does when no package is chosen.
  buying_ = true;
  window().Hold(true);
  openButton->SetInteractable(false);
  closeButton->object()->SetActive(false);
  offer->TryPurchase(this,
                     [this](const PurchaseResult& result) { OnPurchaseAttemptResult(result); });
}

// The order matters: UpdateTimer does nothing while buying_ is set, and it must come after the
// button is enabled, so that it can disable it again if the deal ended meanwhile.
void OfferPopup::OfferAgain() {
  buying_ = false;
  window().Hold(false);
  openButton->SetInteractable(true);
  closeButton->object()->SetActive(true);
  UpdateTimer();
}

// After a success buying_ stays set, so the offer can't be bought a second time while the goods
// fly.
void OfferPopup::OnPurchaseAttemptResult(const PurchaseResult& result) {
  if (result.outcome == PurchaseResult::kCancelled) return OfferAgain();
  if (!result.bought()) return GiveWayTo(result);
  // With what loyalty has added.
  coinRewardAmount = usesGems() ? result.purchase.Gems() : result.purchase.Credits();
  appleRewardAmount = result.purchase.GoldenCurrency().ToInt();
  PlaySound("OfferOpen");
  ShowThanks(openButton->object());
  timerText->object()->parent()->SetActive(false);
  DoOnPurchaseAnimation();
  if (appleRewardAmount > 0) goldAnimation->PlayGain(appleRewardAmount);
}

void OfferPopup::DoOnPurchaseAnimation() {
  // Only this flight closes the window. The one of golden currency runs beside it and is not
  // waited for.
  const Action done(this, &OfferPopup::OnCollectAnimationComplete);
  usesGems() ? gemAnimation->PlayGain(coinRewardAmount, done)
             : coinAnimation->PlayGain(coinRewardAmount, done);
}

// A pending purchase closes the window for good, since offering the same again could sell it
// twice. After other failures it steps aside and returns only if the handler still exists and is
// on show; SetupSale then fills it afresh.
void OfferPopup::GiveWayTo(const PurchaseResult& result) {
  const bool pending = result.outcome == PurchaseResult::kPending;
  Checkout::GiveWay(
      this, result,
      [pending, offer = Ref(window().handler())] { return !pending && offer && offer->IsOnShow(); },
      [](Component& again) { static_cast<OfferPopup&>(again).SetupSale(); });
  pending ? Close() : window().StepAside();
}
