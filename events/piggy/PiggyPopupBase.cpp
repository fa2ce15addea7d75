#include "events/piggy/PiggyPopupBase.h"

#include "common/AmountText.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventSound.h"
#include "events/frame/kit/EventWindow.h"
#include "events/piggy/PiggyHandlerBase.h"

#include <cmath>

using Popup = PiggyPopupBase;
static const auto described =
    Describe<Popup, OfferPopup>("PiggyPopupBase")
        .Required("previewWindow", &Popup::previewWindow)
        .Required("interstitialWindow", &Popup::interstitialWindow)
        .Required("previewDirector", &Popup::previewDirector)
        .Required("interstitialToReadyDirector", &Popup::interstitialToReadyDirector)
        .Required("piggyBankGraphic", &Popup::piggyBankGraphic)
        .Required("piggyBankOverlay", &Popup::piggyBankOverlay)
        .Required("interstitialGoldAnimation", &Popup::interstitialGoldAnimation)
        .Required("gainText", &Popup::gainText);

static constexpr float kArrival = 0.8f;  // seconds until the golden currency is in the pig

void Popup::OnStart() {
  if (!window().handler()) return Close();
  if (std::exchange(playPreviewOnAwake, false)) previewDirector->Trigger("Preview");
  if (std::exchange(playInterstitialOnAwake, false)) PlayInterstitialAnimation();
}

void Popup::ShowView(SceneObject* view) {
  playInterstitialOnAwake = false;  // a window that waits may be asked for twice
  if (view_) view_->SetActive(false);
  view_ = view;
  view->SetActive(true);
}

void Popup::PlayPreview() {
  playPreviewOnAwake = !running();
  if (running()) previewDirector->Trigger("Preview");
}

void Popup::QueueInterstitial() {
  ShowView(interstitialWindow);
  playInterstitialOnAwake = !running();
  if (running()) PlayInterstitialAnimation();
}

void Popup::CountUp(int from, int to, Callback<void(int)> show) {
  show(from);
  gainText->SetText(Concat("+", AmountText(to - from)));
  const Callback<void(float)> step(this,
                                   [show](float now) { show(static_cast<int>(std::ceil(now))); });
  Tween::Number(this, static_cast<float>(from), static_cast<float>(to), 0.5f, step)
      .SetDelay(kArrival);
  Tween::Delay(this, kArrival, {this, &Popup::PopPiggy});

  const Action done(this, &Popup::OnInterstitialComplete);
  if (!interstitialGoldAnimation->Counter()) return After(2, "interstitial", done);
  AnimateParticleAttraction();
  interstitialGoldAnimation->OnCompleteCallback = done;
  interstitialGoldAnimation->Play(from, to, -1, piggyBankGraphic);
}

void Popup::PopPiggy() {
  PlayEventSound("PiggyFill");
  Sequence(this)
      .Append(Tween::Scale(piggyBankGraphic, 1.1f, 0.15f))
      .Join(Tween::Alpha(piggyBankOverlay, 0.3f, 0.15f))
      .Append(Tween::Scale(piggyBankGraphic, 1, 0.35f))
      .Join(Tween::Alpha(piggyBankOverlay, 0, 0.35f));
}

void Popup::OnInterstitialComplete() {
  auto* const piggy = window().handler<PiggyHandlerBase>();
  if (piggy) piggy->ResetGoldGainedOld();
  if (view_ != interstitialWindow) return;
  if (!piggy || !piggy->IsRewardReadyToCollect()) return Close();
  OnFilled();
}

void Popup::PlayTransition() {
  PlayEventSound("PiggyFull");
  interstitialToReadyDirector->Play("Ready");
}

// It jumps, and out it all comes.
void Popup::DoOnPurchaseAnimation() {
  previewDirector->Trigger("Preview");
  OfferPopup::DoOnPurchaseAnimation();
}
