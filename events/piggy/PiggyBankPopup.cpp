/*
 * Fills each view of the piggy bank's window from PiggyBankHandler::Instance and hands the
 * showing, counting and deal timing to the base class. One helper, ShowBar, draws both the resting
 * bar and every step of the counting one, so the two cannot differ. The views use the handler
 * without a check, so one must exist before they are set up; OnStart alone does without it.
 */
#include "events/piggy/PiggyBankPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/effects/ParticlePositionToPoint.h"
#include "common/meters/ExtraProgress.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "engine/ui/graphics/Label.h"
#include "events/piggy/PiggyBankHandler.h"

DESCRIBE(PiggyBankPopup, PiggyPopupBase) {
  REQUIRED(notReadyWindow, readyWindow, previewText, priceText, progressBar, progressBarText,
           interstitialProgressBar, interstitialProgressBarText);
}

bool PiggyBankPopup::usesGems() const {
  return MetaGame().PiggyBankUsesGems();
}

void PiggyBankPopup::OnStart() {
  if (PiggyBankHandler::Instance)
    ShowRewards(PiggyBankHandler::Instance->CoinReward, PiggyBankHandler::Instance->GoldReward);
  PiggyPopupBase::OnStart();
}

void PiggyBankPopup::SetupPreview() {
  previewText->SetText(
      Format(Localization::Localize("piggy_bank_popup_info",
                                    "Collect {0} #currency and buy the Piggy Bank to open it!"),
             AmountText(PiggyBankHandler::Instance->goldCurrencyTarget)));
  priceText->SetText(Format(Localization::Localize("piggy_bank_price_#", "Price: {0}"),
                            PiggyBankHandler::Instance->PricePurchaseString()));
  ShowView(previewWindow);
  PlayPreview();
}

// At zero the bar object is hidden, but its text is still set. The amount may be an intermediate
// step of a count, such as 57 of 230, and not just the handler's own total.
static void ShowBar(ExtraProgress& bar, Label& text, int inside, int target) {
  bar.target = static_cast<float>(target);
  bar.SetCurrent(static_cast<float>(inside));
  bar.object()->SetActive(inside > 0);
  text.SetText(EventProgress::Of(inside, target).text);
}

void PiggyBankPopup::SetupNotReady() {
  const PiggyBankHandler& piggy = *PiggyBankHandler::Instance;
  ShowBar(*progressBar, *progressBarText, piggy.GoldCurrencyGained, piggy.goldCurrencyTarget);
  ShowView(notReadyWindow);
}

void PiggyBankPopup::PlayInterstitialAnimation() {
  const PiggyBankHandler& piggy = *PiggyBankHandler::Instance;
  // The golden currency is already credited when this runs, so the old amount is the start: with
  // 80 before and 100 now, the bar climbs from 80 to 100. The target is copied into the callback,
  // which then needs no local of this method.
  CountUp(piggy.GoldCurrencyGainedOld, piggy.GoldCurrencyGained,
          [this, target = piggy.goldCurrencyTarget](int inside) {
            ShowBar(*interstitialProgressBar, *interstitialProgressBarText, inside, target);
          });
}

void PiggyBankPopup::AnimateParticleAttraction() {
  const CurrencyParticles* const particles = interstitialGoldAnimation->GetParticles();
  if (!particles) return;
  if (auto* const attraction = particles->object()->GetBelow<ParticlePositionToPoint>(true))
    attraction->SetAttractionPoint(piggyBankGraphic);
}

void PiggyBankPopup::SetupReady() {
  const PiggyBankHandler& piggy = *PiggyBankHandler::Instance;
  ShowDeal(piggy.Discount, piggy.PriceUsualString(), piggy.PricePurchaseString(),
           piggy.BundleExpireTime());
  ShowView(readyWindow);
}
