/*
 * Decides when the player is asked for a rating, records the answer and leads him to the store.
 * The start request opens the window if CheckAvailable() agrees, and HandleReviewSelected() then
 * saves the next date and reports the answer, or leaves the report to a later DoAmpTracking(). The
 * in-app sheet takes two steps: LoadAppReview() requests it ahead of time and ShowInAppReview()
 * launches it, with sheet_ going from None through Requested to Ready. If it cannot be launched,
 * the store page opens instead.
 */
#include "device/review/WGReviewManager.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/FeatureEcon.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "device/apps/SharePlugin.h"
#include "device/review/WGReviewPopup.h"
#include "economy/ads/AdsManager.h"
#include "economy/subscriptions/screens/WGSubscriptionPopup.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/tracking/Calculators.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "net/tracking/TrackingComponent.h"
#include "platform/outside/InAppReview.h"
#include "ui/windows/StartPopups.h"

using Error = InAppReview::Error;

// The observer is registered under this name as text, so the function has to be listed here to be
// found.
DESCRIBE(WGReviewManager, Component) {
  FUNCTIONS(OnDeferredReady);
}
// In the boot scene: the start may be announced while the player still reads the terms.
static const SceneManager<WGReviewManager> reviewManager(kAllGames, "ReviewManager",
                                                         SceneType::Bootstrap, 40);

static const StartRequest review(kAllGames, 100, [](Arrival&) {
  if (const WGReviewManager* const reviews = WGReviewManager::Instance();
      reviews && reviews->CheckAvailable())
    MetaGame().ShowPanelryMonolith<WGReviewPopup>();
});

static constexpr std::string_view prefTime = "prefs_review_time";
static constexpr std::string_view prefDidNot = "prefs_did_not_review";
static constexpr std::string_view GOOGLE_API_REVIEW_PREF = "google_api_review_pref";
static constexpr std::string_view kAnswers = "rev_prmpt";
static const JoinedSetting askedOnEither(prefTime);

static constexpr int kUsualLevel = 15, kUsualDelay = 16;
int& WGReviewManager::ReviewPopupLevel = PerWorld(kUsualLevel);
int& WGReviewManager::ReviewFiveStarDelay = PerWorld(kUsualDelay);

static const FeatureKnobs delayKnobs([]() -> KnobTable {
  return {{"5_star_review_delay", WGReviewManager::ReviewFiveStarDelay}};
});
static const FeatureKnobs levelKnobs("ad_display", []() -> KnobTable {
  return {{"android_app_rating_level", WGReviewManager::ReviewPopupLevel}};
});

void WGReviewManager::InitKestrelSingleton() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnDeferredReady");
}

void WGReviewManager::OnDeferredReady() {
  SetNextReviewTime(NextReviewTime());  // or a week from now would never come
  if (CanShow()) LoadAppReview();
}

// ---- when to ask ----

bool WGReviewManager::IsAvailable() {
  return GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), ReviewPopupLevel);
}

// With an AdvancedSkipLevel of 40 and the usual level of 15, the question is held back through
// level 54 and is free at 55. A value below 1 means no delay.
bool WGReviewManager::IsDelayedUntilLaterLevel() {
  const int skippedTo = App::Player()->properties->AdvancedSkipLevel;
  return skippedTo >= 1 && MetaGame().PlayerLevel() < skippedTo + ReviewPopupLevel;
}

bool WGReviewManager::TimeToShow() {
  return DateTimeCheat::ServerNow() > NextReviewTime();
}

// Wider than CheckAvailable(): a declined review passes before its date, and neither the network
// nor skipped levels count. At the start it decides whether to load the sheet early, not whether
// to open the window.
bool WGReviewManager::CanShow() {
  return IsAvailable() && (TimeToShow() || DeclinedReview());
}

bool WGReviewManager::CheckAvailable() const {
  const bool online = NetworkConnectivityPinger::Connected();
  if (CompanyDevices::CompanyDevice())
    Log::Info(Format("WGReviewManager Network:{0} available:{1} timetoShow:{2} isDelayed:{3}",
                     online, IsAvailable(), TimeToShow(), IsDelayedUntilLaterLevel()));
  return online && IsAvailable() && TimeToShow() && !IsDelayedUntilLaterLevel();
}

DateTime WGReviewManager::NextReviewTime() {
  // This fallback is worked out afresh at each call. Until a date is saved, TimeToShow() would
  // compare now with seven days from now and stay false.
  const DateTime first = IsAvailable() ? DateTimeCheat::ServerNow().AddDays(7) : DateTime();
  return CKeystash::GetTime(prefTime, first);
}

void WGReviewManager::SetNextReviewTime(DateTime time) {
  CKeystash::SetTime(prefTime, time);
}

bool WGReviewManager::DeclinedReview() {
  return CKeystash::GetBool(prefDidNot);
}

void WGReviewManager::SetDeclinedReview(bool declined) {
  CKeystash::SetBool(prefDidNot, declined);
}

// ---- the answer ----

void WGReviewManager::HandleReviewSelected(int rating, bool forceTracking) {
  const Deeds::TimePasses noDeed;
  // One star waits 21 days, four stars 12, and five stars the adjustable delay, usually 16. A
  // rating outside 1 to 5 never reaches the table: it counts as declined and waits one day.
  const int daysByStars[] = {21, 18, 15, 12, ReviewFiveStarDelay};
  const bool rated = rating >= 1 && rating <= 5;
  SetDeclinedReview(!rated);
  SetNextReviewTime(DateTimeCheat::ServerNow().AddDays(rated ? daysByStars[rating - 1] : 1));
  // Kept in the object because DoAmpTracking() reads it, also when the reason comes in a later
  // call.
  selectedRating = rating;
  // Raised before the report, so that "Num Times Shown" includes this time.
  AggregateEventCalculator(kAnswers).Calculate(1);
  // One to four stars are reported together with their reason.
  if (rating < 0 || rating == 5 || forceTracking || MetaGame().alwaysForceReviewTracking())
    DoAmpTracking({});
}

void WGReviewManager::DoAmpTracking(std::string_view optionSelected) const {
  Json facts;
  facts.Set("Did Review", selectedRating >= 0);
  facts.Set("Rating", selectedRating);
  facts.Set("Num Times Shown", AggregateEventCalculator(kAnswers).Aggregate());
  // The text "Game Name Not Set" stands for a missing value, and such a fact is left out.
  for (const auto& [name, level] : {std::pair("Current Lvl", Player::GetLevelForTracking()),
                                    {"Current Lvl Name", Player::GetLevelNameForTracking()}})
    if (level != "Game Name Not Set") facts.Set(name, level);
  if (MetaGame().DailyChallengeSupported())
    facts.Set("Daily Challenge", PlayerHooks::Get().playingDailyChallenge());
  // Three stars without a chosen reason give "None"; five stars send no "Feedback" at all.
  if (selectedRating != 5)
    facts.Set("Feedback", optionSelected.empty() || selectedRating < 0 ? "None" : optionSelected);
  App::Tracker()->track(Events::REVIEW_PROMPT, facts);
}

// Days added to a pause that ended long ago would be no gift.
void WGReviewManager::GrantNoAdTime() {
  // A pause that runs until Friday is extended from Friday, while one that ended on Monday starts
  // anew from now. Without an ads manager nothing is granted.
  AdsManager* const ads = AdsManager::Instance();
  if (!ads) return;
  const DateTime from = std::max(ads->AdsWatchedCooldownEnd(), DateTimeCheat::ServerNow());
  ads->SetAdsWatchedCooldownEnd(from.AddDays(freeNoAdsDuration));
}

void WGReviewManager::TryGrantFreeTrial() {
  WGSubscriptionPopup::Offer(TrackerPurchasePoints::Unknown, {.showNext = true});
}

// ---- the store ----

static void OpenStorePage() {
  SharePlugin::OpenURL(App::Configuration()->appConfig->Key("marketUrl").value_or(""));
}

void WGReviewManager::LoadAppReview() {
  // Stops if a launch has ever succeeded, or if a request is under way or its sheet is waiting, so
  // there is one request at a time.
  if (Prefs::HasKey(GOOGLE_API_REVIEW_PREF) || sheet_ != Sheet::None) return;
  sheet_ = Sheet::Requested;
  InAppReview::RequestReviewFlow({this, [this](Error error) {
                                    // A failure goes back to None, which lets a later call request
                                    // again.
                                    sheet_ = error == Error::NoError ? Sheet::Ready : Sheet::None;
                                    if (error != Error::NoError)
                                      Log::Error("WGReviewManager InitReviewManager ", error);
                                  }});
}

void WGReviewManager::ShowInAppReview() {
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Ratings);
  // The store page also serves when the request is still running, has failed or was never made.
  if (sheet_ != Sheet::Ready || Prefs::HasKey(GOOGLE_API_REVIEW_PREF)) {
    Log::Info("In-App Review Popup was alredy shown, open store for review");
    return OpenStorePage();
  }
  // Cleared before the launch, so each loaded sheet is used once and another launch needs a new
  // request.
  sheet_ = Sheet::None;
  InAppReview::LaunchReviewFlow([](Error error) {
    // The saved mark outlives the run: from then on LoadAppReview() does nothing and the store
    // page is used. A failed launch leaves no mark, so the sheet can be requested again.
    if (error == Error::NoError) return Prefs::SetInt(GOOGLE_API_REVIEW_PREF, 1);
    OpenStorePage();
    Log::Error("WGReviewManager LaunchAppReview ", error);
  });
}
