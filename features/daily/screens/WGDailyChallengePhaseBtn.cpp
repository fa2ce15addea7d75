#include "features/daily/screens/WGDailyChallengePhaseBtn.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/store/starter/WGStarterPackController.h"
#include "engine/ui/graphics/Label.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/daily/screens/DailyChallengeStarGroup.h"
#include "features/daily/screens/WGDailyChallengeButton.h"
#include "features/daily/screens/WGDailyChallengeV2Popup.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"

using This = WGDailyChallengePhaseBtn;
using Manager = WGDailyChallengeManager;
using Popup = WGDailyChallengeV2Popup;
static const auto described = Describe<This, FrameSkipper>("WGDailyChallengePhaseBtn")
                                  .Field("isMorning", &This::isMorning)
                                  .Required("button_play", &This::button_play)
                                  .Required("button_retry", &This::button_retry)
                                  .Required("retryUnlockAmount", &This::retryUnlockAmount)
                                  .Required("starsGroup", &This::starsGroup)
                                  .Required("playText", &This::playText)
                                  .Required("waitText", &This::waitText)
                                  .Required("perfectText", &This::perfectText);

void This::OnCreated() {
  button_play->OnConnectionClick.Add(this, &This::Play);
  button_retry->OnConnectionClick.Add(this, &This::Play);
}

// ---- what it offers ----

int This::Stars() const {
  Manager& manager = *Manager::Instance();
  return Manager::IsToday(day_) ? manager.TodaysProgress.Challenge(isMorning).stars
                                : manager.MonthHistory.Day(day_).of(isMorning);
}

This::Offer This::OfferNow() const {
  const Manager& manager = *Manager::Instance();
  const bool open = Manager::IsOpenNow(day_, isMorning);
  if (Stars() >= Manager::REQUIRED_STARS) return {Offer::Perfect, 0};
  if (open && !manager.IsOpenChallengeFinished()) return {Offer::Free, 0};
  if (!open && Manager::IsToday(day_) && !isMorning) return {Offer::NotYet, 0};
  return {Offer::Retry, manager.GetRetryCost(day_, isMorning)};
}

void This::UpdateUIForTodaysChallenge() {
  ShowDay(Manager::Instance()->Status.todayOnCalendar);
}

void This::UpdateRetryText() {
  retryUnlockAmount->SetText(ToText(shown_.price));
}

void This::ShowDay(int day) {
  if (Manager::PlayingChallenge()) return;  // it stays as it was while the window leaves
  day_ = day;
  shown_ = OfferNow();
  const bool played = isRetryMode() || Stars() > 0;
  starsGroup->Setup(Stars());
  starsGroup->object()->SetActive(played);
  playText->SetActive(shown_.kind == Offer::Free && !played);
  button_play->object()->SetActive(shown_.kind == Offer::Free);
  // Without an economy there is no price to ask.
  button_retry->object()->SetActive(isRetryMode() && Manager::Instance()->Econ);
  UpdateRetryText();
  perfectText->SetActive(shown_.kind == Offer::Perfect);
  waitText->object()->SetActive(shown_.kind == Offer::NotYet);
  waitText->SetText(Format(Localization::Localize("dc_opens_in_#", "Opens in\n{0}"),
                           WGDailyChallengeButton::GetTimeStringToNextChallenge()));
}

// ---- a tap ----

static void ShowConnectionRequired() {
  if (auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>(true))
    message->SetupInternetRequired({[] { return Popup::Queue(true), true; }, {}});
}

static void OfferCoins() {
  constexpr auto kPoint = TrackerPurchasePoints::Menu_DailyChallengeRetry_OOC;
  if (!WGStarterPackController::featureRelavent())
    return WGStoreProxy::Open(kPoint, {.outOfCoins = true, .onClose = [] { Popup::Queue(false); }});
  WGStarterPackController::OfferCoins(kPoint);
  Popup::Queue(false);
}

void This::Play(bool connected) {
  Manager& manager = *Manager::Instance();
  Popup& popup = *object()->GetAbove<Popup>();
  if (Manager::PlayingChallenge() || MetaGame().IsLoadingScene()) return;
  if (!connected) {
    ShowConnectionRequired();
    return popup.StepAside();
  }
  // Noon or midnight has passed since the button was drawn.
  if (!manager.IsPlayingValid() || manager.IsDayRollover() || OfferNow() != shown_)
    return NotificationCenter::DefaultCenter()->PostNotification(this,
                                                                 "RefreshDailyChallengeCalendar");
  const Offer offer = shown_;
  popup.StepAside();
  if (App::Player()->credits() < offer.price) return OfferCoins();
  manager.Choose(day_, isMorning);
  if (!manager.Play(offer.kind == Offer::Retry ? std::optional(offer.price) : std::nullopt))
    Popup::Queue(false);
}
