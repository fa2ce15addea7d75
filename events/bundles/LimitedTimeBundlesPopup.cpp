/*
 * Runs the bundle window from opening to leaving. OnStart fills the cards and the header and
 * begins a check each second that closes the window when nothing is left to show. A purchase
 * result comes in through OnPurchaseFinished. Success sets bought_, which ends the effect of that
 * check, and counting_ then falls by one with each counter reached. At zero OnAnimFinished runs
 * OnAnimationsComplete, as does the close button.
 */
#include "events/bundles/LimitedTimeBundlesPopup.h"

#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "economy/purchases/Checkout.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "events/bundles/LimitedTimeBundlesHeader.h"
#include "events/bundles/LimitedTimeBundlesManager.h"
#include "events/bundles/LimitedTimeBundlesPackDisplayManager.h"
#include "ui/audio/Play.h"

DESCRIBE(LimitedTimeBundlesPopup, Popup) {
  REQUIRED(bundles_header, xfm_pack_container, pack_display_manager, button_close,
           coinsAnimControl);
  FIELDS(foodAnimControl, gemCurrencyAnimControl, goldenCurrencyAnimControl, diceAnimControl);
  FUNCTIONS(CloseWindow);
}

void LimitedTimeBundlesPopup::OnEnabled() {
  PurchasePoint::current = TrackerPurchasePoints::Limited_Time_Bundle_Interstitial_Popup;
}

void LimitedTimeBundlesPopup::OnStart() {
  // Leaves before the status is touched, so an empty window does not count as a showing.
  if (!LimitedTimeBundlesManager::HaveBundlesToShow()) return CloseWindow();
  button_close->clicked.Add(this, &LimitedTimeBundlesPopup::OnCloseClicked);
  pack_display_manager->CreatePackItems(xfm_pack_container, this);
  bundles_header->Setup(ToText(LimitedTimeBundlesManager::GetHighestExtraDisplay()),
                        LimitedTimeBundlesManager::GetCurrentOfferEndTime());
  for (const auto& place :
       {foodAnimControl, gemCurrencyAnimControl, goldenCurrencyAnimControl, diceAnimControl})
    if (place && place->Counter()) place->Counter()->autoUpdate = false;
  Every(1, "end", {this, &LimitedTimeBundlesPopup::CloseIfOver});

  LimitedTimeBundlesStatus& status = LimitedTimeBundlesManager::Instance()->Status();
  status.LevelsSincePopupShown = 0;
  ++status.TimesPopupShown;
  // Saving also stamps the end of the current offer on the counts, by which a later load can tell
  // that they are out of date.
  status.SaveToJSON();
}

void LimitedTimeBundlesPopup::CloseIfOver() {
  // A payment under way keeps the window open past the end of the offer, since its result still
  // has to arrive here.
  if (!bought_ && !Checkout::busy() && !LimitedTimeBundlesManager::HaveBundlesToShow())
    CloseWindow();
}

void LimitedTimeBundlesPopup::OnCloseClicked() {
  OnAnimFinished();
  CloseWindow();
}

void LimitedTimeBundlesPopup::OnPurchaseFinished(const PurchaseResult& result) {
  if (result.bought()) return DisplayPurchaseSuccess(result.purchase);
  if (!result.needsMessage()) return;
  Checkout::GiveWay(this, result);
  CloseWindow();
}

// Coins fly at once, the rest in steps. The last to land says that it is over.
void LimitedTimeBundlesPopup::DisplayPurchaseSuccess(const PurchaseModel& purchase) {
  constexpr float kStep = 0.5f;
  if (!running()) return;
  bought_ = true;
  xfm_pack_container->GetOrAdd<FadeGroup>()->SetBlocksInput(false);
  PlaySound("Purchased");
  const Action counted(this, [this] {
    if (--counting_ == 0) OnAnimFinished();
  });
  // With coins and gems the count goes 1, 2, 3. The call at the end takes it to 2, and the two
  // landings to 0. With nothing to fly, that call alone finishes.
  counting_ = 1;  // until all are on their way

  if (purchase.Credits() > 0) {
    ++counting_;
    coinsAnimControl->PlayGain(purchase.Credits() + purchase.vipAddedCredits, counted);
  }
  const auto fly = [&](CurrencyCollectAnimationInstantiator* counter, Decimal amount, float delay) {
    if (!counter || amount <= 0) return false;
    ++counting_;
    // Copies what it needs, as it runs after this method has returned.
    After(delay, {}, [this, counter, amount, counted] {
      counter->PlayGain(amount.Truncate(), counted, xfm_pack_container);
    });
    return true;
  };
  // Food shares its step with the next kind. With all four, food and gems start at 0.5, golden
  // currency at 1.0 and dice at 1.5; a missing kind takes up no step.
  float delay = kStep;
  fly(foodAnimControl, purchase.PetsFood(), delay);
  if (fly(gemCurrencyAnimControl, purchase.Gems() + purchase.vipAddedGems, delay)) delay += kStep;
  if (fly(goldenCurrencyAnimControl, purchase.GoldenCurrency(), delay)) delay += kStep;
  fly(diceAnimControl, purchase.DiceRolls(), delay);
  counted();
}

void LimitedTimeBundlesPopup::OnAnimFinished() {
  // Empties the member before running the action, so pressing close after the last landing cannot
  // run it again.
  std::exchange(OnAnimationsComplete, {})();
}
