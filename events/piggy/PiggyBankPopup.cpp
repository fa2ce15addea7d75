#include "events/piggy/PiggyBankPopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/effects/ParticlePositionToPoint.h"
#include "common/meters/ExtraProgress.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyParticles.h"
#include "engine/ui/graphics/Label.h"
#include "events/piggy/PiggyBankHandler.h"

using Popup = PiggyBankPopup;
using Piggy = PiggyBankHandler;
static const auto described =
    Describe<Popup, PiggyPopupBase>("PiggyBankPopup")
        .Required("notReadyWindow", &Popup::notReadyWindow)
        .Required("readyWindow", &Popup::readyWindow)
        .Required("previewText", &Popup::previewText)
        .Required("progressBar", &Popup::progressBar)
        .Required("progressBarText", &Popup::progressBarText)
        .Required("interstitialProgressBar", &Popup::interstitialProgressBar)
        .Required("interstitialProgressBarText", &Popup::interstitialProgressBarText);

bool Popup::usesGems() const {
  return MetaGame().PiggyBankUsesGems();
}

void Popup::OnStart() {
  if (Piggy::Instance) ShowRewards(Piggy::Instance->CoinReward, Piggy::Instance->GoldReward);
  PiggyPopupBase::OnStart();
}

void Popup::SetupPreview() {
  previewText->SetText(
      Format(Localization::Localize("piggy_bank_popup_info",
                                    "Collect {0} #currency and buy the Piggy Bank to open it!"),
             AmountText(Piggy::Instance->goldCurrencyTarget)));
  ShowView(previewWindow);
  PlayPreview();
}

static void ShowBar(ExtraProgress& bar, Label& text, int inside, int target) {
  bar.target = static_cast<float>(target);
  bar.SetCurrent(static_cast<float>(inside));
  bar.object()->SetActive(inside > 0);
  text.SetText(EventProgress::Of(inside, target).text);
}

void Popup::SetupNotReady() {
  const Piggy& piggy = *Piggy::Instance;
  ShowBar(*progressBar, *progressBarText, piggy.GoldCurrencyGained, piggy.goldCurrencyTarget);
  ShowView(notReadyWindow);
}

void Popup::PlayInterstitialAnimation() {
  const Piggy& piggy = *Piggy::Instance;
  CountUp(piggy.GoldCurrencyGainedOld, piggy.GoldCurrencyGained,
          [this, target = piggy.goldCurrencyTarget](int inside) {
            ShowBar(*interstitialProgressBar, *interstitialProgressBarText, inside, target);
          });
}

void Popup::AnimateParticleAttraction() {
  const CurrencyParticles* const particles = interstitialGoldAnimation->GetParticles();
  if (App::Game() != GameId::Quizline || !particles) return;
  if (auto* const attraction = particles->object()->GetBelow<ParticlePositionToPoint>(true))
    attraction->SetAttractionPoint(piggyBankGraphic);
}

void Popup::SetupReady(bool fromInterstitial) {
  const Piggy& piggy = *Piggy::Instance;
  ShowDeal(piggy.Discount, piggy.PriceUsualString(), piggy.PricePurchaseString(),
           piggy.BundleExpireTime());
  ShowView(readyWindow);
  if (fromInterstitial) PlayTransition();
}
