/*
 * Plays what the window of a piggy bank shows: one view at a time, a preview clip, and the count
 * of golden currency falling in. A view may be asked for before the window is running, so two
 * flags hold the wish until OnStart spends it. When the count ends, OnInterstitialComplete either
 * turns the window into the sale of a full piggy or closes it.
 */
#include "events/piggy/PiggyPopupBase.h"

#include "common/AmountText.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/ClipPlayer.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/piggy/PiggyHandlerBase.h"
#include "ui/audio/Play.h"

#include <cmath>

DESCRIBE(PiggyPopupBase, OfferPopup) {
  REQUIRED(previewWindow, interstitialWindow, previewDirector, interstitialToReadyDirector,
           piggyBankGraphic, piggyBankOverlay, interstitialGoldAnimation, gainText);
}

static constexpr float kArrival = 0.8f;  // seconds until the golden currency is in the pig

void PiggyPopupBase::OnStart() {
  auto* const piggy = window().handler<PiggyHandlerBase>();
  if (!piggy) return Close();
  if (piggy->IsRewardReadyToCollect()) piggy->SetPromptCooldownTime();
  piggy->SetIntroduced();
  if (std::exchange(playPreviewOnAwake, false)) previewDirector->Trigger("Preview");
  if (std::exchange(playInterstitialOnAwake, false)) PlayInterstitialAnimation();
}

void PiggyPopupBase::ShowView(SceneObject* view) {
  playInterstitialOnAwake = false;  // a window that waits may be asked for twice
  if (view_) view_->SetActive(false);
  view_ = view;
  view->SetActive(true);
}

void PiggyPopupBase::PlayPreview() {
  playPreviewOnAwake = !running();
  if (running()) previewDirector->Trigger("Preview");
}

void PiggyPopupBase::SetupInterstitial() {
  ShowView(interstitialWindow);
  // Set after ShowView, which clears this flag; the other order would lose the animation of a
  // window that isn't running yet.
  playInterstitialOnAwake = !running();
  if (running()) PlayInterstitialAnimation();
}

void PiggyPopupBase::CountUp(int from, int to, Callback<void(int)> show) {
  if (auto* const piggy = window().handler<PiggyHandlerBase>())
    piggy->ResetGoldGainedOld();  // also for who closes the window before the end
  show(from);
  gainText->SetText(Concat("+", AmountText(to - from)));
  // Rounding up keeps the number whole on its way and still ends on `to`: counting from 100 to
  // 130, a tween value of 100.2 shows 101.
  const Callback<void(float)> step(this,
                                   [show](float now) { show(static_cast<int>(std::ceil(now))); });
  Tween::Number(this, static_cast<float>(from), static_cast<float>(to), 0.5f, step)
      .SetDelay(kArrival);
  Tween::Delay(this, kArrival, {this, &PiggyPopupBase::PopPiggy});

  const Action done(this, &PiggyPopupBase::OnInterstitialComplete);
  // Without a counter the golden animation isn't played and can't report its end, so a timer does.
  // Its 2 lies past the 1.3 (0.8 of delay, 0.5 of counting) at which the number stops.
  if (!interstitialGoldAnimation->Counter()) return After(2, "interstitial", done);
  AnimateParticleAttraction();
  interstitialGoldAnimation->OnCompleteCallback = done;
  interstitialGoldAnimation->Play(from, to, -1, piggyBankGraphic);
}

void PiggyPopupBase::PopPiggy() {
  PlaySound("PiggyFill");
  Sequence(this)
      .Append(Tween::Scale(piggyBankGraphic, 1.1f, 0.15f))
      .Join(Tween::Alpha(piggyBankOverlay, 0.3f, 0.15f))
      .Append(Tween::Scale(piggyBankGraphic, 1, 0.35f))
      .Join(Tween::Alpha(piggyBankOverlay, 0, 0.35f));
}

void PiggyPopupBase::OnInterstitialComplete() {
  auto* const piggy = window().handler<PiggyHandlerBase>();
  // Another view may have taken over before the callback came; that one must be neither replaced
  // nor closed.
  if (view_ != interstitialWindow) return;
  if (!piggy || !piggy->IsRewardReadyToCollect()) return Close();
  SetupSale();
  PlaySound("PiggyFull");
  interstitialToReadyDirector->Play("Ready");
}

// It jumps, and out it all comes.
void PiggyPopupBase::DoOnPurchaseAnimation() {
  previewDirector->Trigger("Preview");
  OfferPopup::DoOnPurchaseAnimation();
}
