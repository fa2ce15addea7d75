/*
 * Stages the arrival of a gift and turns its button into the way to an offer. Enabling the popup
 * first hides and shrinks the parts, then starts a routine that brings them in one after the
 * other. Collecting pays nothing here: it opens the offer, whose closing shows MysteryGiftCoins,
 * and that window pays.
 */
#include "events/gifts/LXQMysteryGiftPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/effects/CRotate.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Particles.h"
#include "events/gifts/MysteryGiftCoins.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(LXQMysteryGiftPopup, WGMysteryGiftPopup) {
  REQUIRED(titleGroup, radialRays, raysRotation, initialPosition, giftGroup, starParticle,
           glowParticle, coinGroup, rewardAmountGroup);
  FIELDS(burstParticle);
}

void LXQMysteryGiftPopup::OnCreated() {
  // Read before any tween has moved the gift, as GiftStageAnim needs its resting height each time
  // the popup is enabled.
  giftPlace_ = giftGroup->object()->anchored().y;
  WGMysteryGiftPopup::OnCreated();
}

void LXQMysteryGiftPopup::OnEnabled() {
  WGMysteryGiftPopup::OnEnabled();
  InitialSetup();
  StartRoutine(GiftStageAnim());
}

void LXQMysteryGiftPopup::InitialSetup() {
  giftGroup->object()->SetActive(false);
  for (SceneObject* const part : {titleGroup.get(), radialRays.get(), collectButton->object(),
                                  coinGroup.get(), rewardAmountGroup.get()}) {
    part->SetActive(false);
    // A scale of 0 lets GiftStageAnim activate the parts together and still reveal them one by
    // one.
    part->SetScale(0);
  }
  raysRotation->SetEnabled(true);
  starParticle->Stop();
  glowParticle->Stop();
}

Routine LXQMysteryGiftPopup::GiftStageAnim() {
  SceneObject* const gift = giftGroup->object();
  co_await Seconds(0.5);

  giftGroup->SetAlpha(0);
  for (SceneObject* const part :
       {gift, radialRays.get(), titleGroup.get(), collectButton->object()})
    part->SetActive(true);
  // With a resting height of 20 and an offset of 600, the gift starts at 620 and drops to 20. It
  // lands 0.8 seconds after the popup is enabled; the rays follow at 1.1, the title at 2.4 and the
  // button at 2.7.
  Tween::AnchoredY(gift, giftPlace_, 0.3f)
      .From(giftPlace_ + initialPosition->anchored().y)
      .SetEase(Ease::kInQuad);
  Tween::Alpha(gift, 1, 0.3f);
  co_await Seconds(0.3);
  Tween::ShakeScale(gift, 0.4f, 0.3f);
  co_await Seconds(0.3);
  Tween::Scale(radialRays, 1, 0.7f);
  PlaySound("MysteryGiftPromise");
  starParticle->Play();
  glowParticle->Play();
  co_await Seconds(1.3);
  Tween::Scale(titleGroup, 1, 0.5f).SetEase(Ease::kOutBack);
  co_await Seconds(0.3);
  Tween::Scale(collectButton->object(), 1, 0.5f).SetEase(Ease::kOutBack);
}

void LXQMysteryGiftPopup::OnCollect() {
  // The callback captures nothing, because this popup is closed below and may be gone when the
  // offer closes.
  WGSubscriptionPopup::Offer(
      TrackerPurchasePoints::GT_Mystery_Gift_Popup,
      {.showNext = true, .onClose = [] { MetaGame().ShowNext<MysteryGiftCoins>(); }});
  PlaySound("MysteryGiftOpen");
  KVQWindow::CloseWindow(object());
}
