/*
 * Draws one half of a chosen day, morning or evening, and starts it when tapped. ShowDay remembers
 * the day and the offer it drew, and UpdateLogic repeats it for the same day, so the button
 * follows the clock. A tap works the offer out again and goes on just when it equals the one
 * shown. It then either buys a retry or chooses the challenge and plays it.
 */
#include "features/daily/screens/WGDailyChallengePhaseBtn.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"
#include "features/daily/screens/WGDailyChallengeButton.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"

DESCRIBE(WGDailyChallengePhaseBtn, FrameSkipper) {
  REQUIRED(button_play, button_retry, retryText, retryUnlockAmount, starsGroup, playText, waitText,
           perfectText);
  FIELDS(isMorning);
}

// Both buttons share one handler, because the remembered offer and not the button decides between
// free and paid.
void WGDailyChallengePhaseBtn::OnCreated() {
  button_play->OnConnectionClick.Add(this, &WGDailyChallengePhaseBtn::Play);
  button_retry->OnConnectionClick.Add(this, &WGDailyChallengePhaseBtn::Play);
}

// ---- what it offers ----

int WGDailyChallengePhaseBtn::Stars() const {
  // Today's stars come from the running progress, those of earlier days from the month's history.
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  return WGDailyChallengeManager::IsToday(day_) ? manager.TodaysProgress.Challenge(isMorning).stars
                                                : manager.MonthHistory.Day(day_).of(isMorning);
}

// The order of the tests matters. Full stars win over everything, and an open challenge is free
// until finished. Today's evening before its time must wait, while this morning's challenge, once
// closed, falls through to a retry.
WGDailyChallengePhaseBtn::Offer WGDailyChallengePhaseBtn::OfferNow() const {
  const WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  const bool open = WGDailyChallengeManager::IsOpenNow(day_, isMorning);
  if (Stars() >= WGDailyChallengeManager::REQUIRED_STARS) return {Offer::Perfect, 0};
  if (open && !manager.IsOpenChallengeFinished()) return {Offer::Free, 0};
  if (!open && WGDailyChallengeManager::IsToday(day_) && !isMorning) return {Offer::NotYet, 0};
  const Decimal price = manager.GetRetryCost(day_, isMorning);
  // A price of zero counts as free just when there is an economy. Without one it says nothing, so
  // the kind stays Retry and ShowDay hides the button.
  const bool paid = manager.Econ && price == 0;
  return {paid ? Offer::Free : Offer::Retry, price};
}

void WGDailyChallengePhaseBtn::UpdateUIForTodaysChallenge() {
  ShowDay(WGDailyChallengeManager::Instance()->Status.todayOnCalendar);
}

void WGDailyChallengePhaseBtn::ShowDay(int day) {
  if (WGDailyChallengeManager::PlayingChallenge())
    return;  // it stays as it was while the window leaves
  day_ = day;
  shown_ = OfferNow();
  // New means free, open and without stars. A free retry that already has stars keeps showing
  // them.
  const bool isNew = shown_.kind == Offer::Free && Stars() == 0 &&
                     WGDailyChallengeManager::IsOpenNow(day, isMorning);
  starsGroup->Setup(Stars());
  starsGroup->object()->SetActive(!isNew && shown_.kind != Offer::NotYet);
  playText->SetActive(isNew);
  button_play->object()->SetActive(shown_.kind == Offer::Free);
  // Without an economy there is no price to ask.
  button_retry->object()->SetActive(isRetryMode() && WGDailyChallengeManager::Instance()->Econ);
  // Without stars there is nothing to repeat, so a missed day reads PLAY although it has a price.
  retryText->SetText(Stars() > 0 ? Localization::Localize("retry_upper", "RETRY")
                                 : Localization::Localize("play_upper", "PLAY"));
  retryUnlockAmount->SetText(ToText(shown_.price));
  perfectText->SetActive(shown_.kind == Offer::Perfect);
  waitText->object()->SetActive(shown_.kind == Offer::NotYet);
  waitText->SetText(Format(Localization::Localize("dc_opens_in_#", "Opens in\n{0}"),
                           WGDailyChallengeButton::GetTimeStringToNextChallenge()));
}

// ---- a tap ----

void WGDailyChallengePhaseBtn::Play(bool connected) {
  WGDailyChallengeManager& manager = *WGDailyChallengeManager::Instance();
  WGDailyChallengeV2Popup& popup = *object()->GetAbove<WGDailyChallengeV2Popup>();
  // Ignores further taps once a challenge has started or a scene is loading.
  if (WGDailyChallengeManager::PlayingChallenge() || MetaGame().IsLoadingScene()) return;
  if (!connected) {
    WGMessagePopup::TellOfflineNext([] { WGDailyChallengeV2Popup::Queue(true); });
    return popup.StepAside();
  }
  // Noon or midnight has passed since the button was drawn.
  if (!manager.IsPlayingValid() || manager.IsDayRollover() || OfferNow() != shown_)
    return NotificationCenter::DefaultCenter()->PostNotification(this,
                                                                 "RefreshDailyChallengeCalendar");
  // Copied before the popup steps aside, so that a redraw meanwhile cannot change the kind or
  // price being acted on.
  const Offer offer = shown_;
  popup.StepAside();
  if (offer.kind == Offer::Retry)
    return WGDailyChallengeV2Popup::Retry(day_, isMorning, offer.price,
                                          TrackerPurchasePoints::Menu_DailyChallengeRetry_OOC,
                                          [] { WGDailyChallengeV2Popup::Queue(true); });
  // Play starts what Choose has set, so the order is fixed. If it fails, the calendar is queued
  // again, as it has just been closed.
  manager.Choose(day_, isMorning);
  if (!manager.Play()) WGDailyChallengeV2Popup::Queue(false);
}
