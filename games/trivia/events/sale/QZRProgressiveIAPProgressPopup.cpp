/*
 * Plays the step that a won quiz adds to the sale's bar. Init starts the animation once the
 * component runs; it reads the numbers up front and moves the bar from the state before the win to
 * the one after. If the win didn't complete a tier, the popup fades and closes. Otherwise the
 * offer is queued behind it and a gift appears, opened by a click or by itself after five seconds.
 */
#include "games/trivia/events/sale/QZRProgressiveIAPProgressPopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/events/sale/QZRProgressiveIAPHandler.h"
#include "ui/audio/Play.h"
#include "ui/audio/WGSFXController.h"
#include "ui/windows/KVQWindow.h"

#include <cmath>

DESCRIBE(QZRProgressiveIAPProgressPopup, Component) {
  REQUIRED(fillText, freeText, fillBar, banner, barParent, giftClosed, giftOpened,
           giftParticleSystem, openGiftButton);
}

static void Burst(SFXType type, SceneObject* at) {
  if (auto* const effects = WGSFXController::Instance()) effects->PlaySFX(type, at);
}

void QZRProgressiveIAPProgressPopup::Init() {
  // Stored first, because the popup may not be running yet; OnEnabled takes the action out, so it
  // plays once.
  onAwake = Action(this, [this] { StartRoutine(AnimateBar()); });
  if (running()) OnEnabled();
}

Routine QZRProgressiveIAPProgressPopup::AnimateBar() {
  // All is read before the first wait: the event may end meanwhile.
  const QZRProgressiveIAPHandler* const sale = QZRProgressiveIAPHandler::Instance;
  if (!sale) co_return KVQWindow::CloseWindow(object());
  const int won = sale->getPlayerProgress(), tier = sale->GetCurrentTier(won);
  // The win is already counted, so the bar is worked out from one win less. With tiers of 3 and 5
  // quizzes and 3 won, that gives 2 of 3 moving to 3 of 3; the present total would give 0 of 5.
  const int done = sale->GetCurrentTierProgress(won - 1);
  const int needed = sale->GetCurrentTierRequirement(won - 1);
  const bool opensTier = done + 1 == needed && sale->GetCurrentJsonDictionary();
  percent_ = sale->PercentFree(tier);
  // The guard matters: a tier below 0 stands for the player's own tier, so asking for -1 would
  // give the present share instead of none.
  percentBefore_ = tier > 0 ? sale->PercentFree(tier - 1) : 0;
  const EventProgress before = EventProgress::Of(done, needed);
  const EventProgress after = EventProgress::Of(done + 1, needed);

  fillText->SetText(before.text);
  fillBar->SetFill(before.value);
  co_await Seconds(1);
  co_await Tween::Fill(fillBar->object(), after.value, 1);
  fillText->SetText(after.text);
  if (opensTier) {
    co_await OfferGift();
    co_return;
  }
  Burst(SFXType::SmallPop, fillText->object());
  co_await Seconds(1);
  co_await Tween::Alpha(object(), 0, 0.3f);
  KVQWindow::CloseWindow(object());
}

Routine QZRProgressiveIAPProgressPopup::OfferGift() {
  co_await Seconds(0.5);
  MetaGame().ShowFlyout("QZRProgressiveIAPPopup");  // waits behind this one
  openGiftButton->SetInteractable(true);
  openGiftButton->clicked.Set(this, [this] {
    // Once the gift is opening, whether by a click or by itself, further clicks are ignored.
    if (hasGiftOpened) return;
    // Ends the five-second wait of OfferGift, which would otherwise open the gift a second time.
    StopAllRoutines();
    StartRoutine(OpenGift());
  });
  Tween::Alpha(barParent, 0, 0.3f);
  Tween::Alpha(banner, 0, 0.3f);
  Tween::Move(openGiftButton->object(), {}, 0.4f);
  Tween::Scale(openGiftButton->object(), 1, 0.4f).SetEase(Ease::kOutBack);
  giftParticleSystem->SetActive(true);
  co_await Seconds(5);
  co_await OpenGift();
}

Routine QZRProgressiveIAPProgressPopup::OpenGift() {
  hasGiftOpened = true;
  PlaySound("OfferOpen");
  co_await Tween::Alpha(giftClosed, 0, 0.2f);
  // The old share is set while the opened gift is still inactive, so the count is seen to start
  // from it.
  ShowPercent(static_cast<float>(percentBefore_));
  giftOpened->SetActive(true);
  co_await Tween::Alpha(giftOpened, 1, 0.2f);
  co_await Seconds(1);
  Tween::Number(this, static_cast<float>(percentBefore_), static_cast<float>(percent_), 1,
                {this, &QZRProgressiveIAPProgressPopup::ShowPercent})
      .SetEase(Ease::kLinear);
  // The count above isn't awaited; this second is as long as the count takes, so the burst comes
  // at its end.
  co_await Seconds(1);
  Burst(SFXType::LargeExplosion, giftOpened->Find("Riches"));
  co_await Seconds(2);
  KVQWindow::CloseWindow(object());
}

void QZRProgressiveIAPProgressPopup::ShowPercent(float percent) {
  // The count passes through fractions, which are rounded to whole percents: 33.4 is shown as 33%.
  freeText->SetText(Format(Localization::Localize("get_more_prize_box", "{0} MORE\nFREE!"),
                           Format("{0}%", static_cast<int>(std::nearbyint(percent)))));
}
