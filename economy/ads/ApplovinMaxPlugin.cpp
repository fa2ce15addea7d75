/*
 * Turns the game's wishes into calls to AdService, and the service's events back into callbacks. A
 * slow tick starts the service once consent is settled and then applies the banner's wish. An ad
 * that fills the screen sets a running flag, goes out through Present and comes back through
 * OnAdEvent; the first end clears the flag, so later ones tell nobody again. Interstitial and
 * video share the timer givingUp_, which works because showingAd() keeps a second ad from
 * starting.
 */
#include "economy/ads/ApplovinMaxPlugin.h"

#include "app/App.h"
#include "app/AppConfigs.h"
#include "app/SceneManagers.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "app/timing/FrameSkipper.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "economy/ads/AdTracking.h"
#include "engine/data/Log.h"
#include "engine/ui/Screen.h"
#include "net/tracking/TrackingComponent.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/ads/AdService.h"
#include "ui/audio/WGAudioController.h"

#include <algorithm>

DESCRIBE(ApplovinMaxPlugin, Component) {}
static const SceneManager<ApplovinMaxPlugin> applovinMaxManager(kAllGames, "AdMediation",
                                                                SceneType::Bootstrap, 60);

static constexpr int frameSkipValue = 120;
// Seconds.
static constexpr float RetryLoadAd = 2;
static constexpr float kRewardGrace = 0.3f;  // a reward may follow the closing of its video
static constexpr float kDisplayPatience = 10;

// 2, 4, 8 ... 64 seconds.
static float RetryDelay(int failuresBefore) {
  // The third failure in a row passes 2 and waits 2 * 4 = 8 seconds. The cap also keeps the shift
  // in range, however far the count grows.
  return RetryLoadAd * static_cast<float>(1 << std::min(failuresBefore, 5));
}

// ---- the start ----

void ApplovinMaxPlugin::InitKestrelSingleton() {
  object()->Survive();
  Scenes::loaded.Add(this, [this](Scene*, LoadKind) { forceRefresh = true; });
  auto* const tick = GetOrAdd<FrameSkipper>();
  tick->framesToSkip = frameSkipValue;
  tick->updateLogic = {this, [this] {
                         // Tried again at each tick, since consent may come at any time. It
                         // precedes the banner, which does nothing until `initialized` is set.
                         InitializeMediation();
                         ConsumeBannerState();
                       }};
}

void ApplovinMaxPlugin::InitializeMediation() {
  if (initialized || App::Player()->properties->ShouldShowGdprConsent()) return;
  if (DeviceIdPlugin::IsEmulator()) return;
  const ApplicationConfig& config = *App::Configuration()->appConfig;
  bannerAdUnitId = config.Free_Android.bannerAdUnitId;
  interstitialAdUnitId = config.Free_Android.interstitialAdUnitId;
  rewardedAdUnitId = config.Free_Android.rewardedVideAdUnitId;
  // Listens before the start, so that no early event is missed.
  AdService::events().Add(this, &ApplovinMaxPlugin::OnAdEvent);
  AdService::Start(config.APPLOVIN_SDK_KEY);
  initialized = true;
}

void ApplovinMaxPlugin::OnSDKInitialized() {
  // Before the loads, so that the first requests follow the player's choice.
  AdService::SetUserConsent(App::Player()->properties->gdprConsent);
  LoadInterstitial();
  LoadRewardedVideo();
}

void ApplovinMaxPlugin::OnAdEvent(const AdEvent& event) {
  if (event.kind == AdEvent::Initialized) return OnSDKInitialized();
  // Handled alike for all formats, so clicks never reach the handlers below. The intent is set
  // because a click may leave the app, and the pause that follows is then put down to ads.
  if (event.kind == AdEvent::Clicked) {
    TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Ads);
    WGGenericNotificationsManager::SendPostAdNotification();
    return AdTracking::Clicked(event.format, currentVideoAdTag);
  }
  switch (event.format) {
    case AdFormat::Banner:
      return OnBannerEvent(event);
    case AdFormat::Interstitial:
      return OnInterstitialEvent(event);
    case AdFormat::Rewarded:
      return OnVideoEvent(event);
  }
}

// ---- the banner ----

void ApplovinMaxPlugin::ApplyBannerToNewScene() {
  forceRefresh = true;
  ConsumeBannerState();
}

void ApplovinMaxPlugin::ConsumeBannerState() {
  // Only the last wish before a tick counts: a show and a hide between two ticks cancel out.
  // Before the start forceRefresh stays set, for the first call after it.
  if (!initialized || (setBannerState == currentBannerState && !forceRefresh)) return;
  forceRefresh = false;
  currentBannerState = setBannerState;
  if (currentBannerState == BannerState::Showing)
    ShowBannerFromMediation();
  else
    HideBannerFromMediation(false);
}

void ApplovinMaxPlugin::ShowBannerFromMediation() {
  Log::Info("Showing banner...");
  // Set before the event, so that listeners who read it find the new height. Only the height is
  // filled in.
  bannerDimenions = {0, 0, 0, Screen::visible().size().y * AdService::kBannerShare};
  BannerAdsStateChanged(true);
  if (!std::exchange(bannersFetched, true)) AdService::CreateBanner(bannerAdUnitId);
  AdService::ShowBanner();
}

void ApplovinMaxPlugin::HideBannerFromMediation(bool destroy) {
  Log::Info("Hiding banner...");
  if (!destroy) return AdService::HideBanner();
  AdService::DestroyBanner();
  bannersFetched = false;
}

void ApplovinMaxPlugin::OnBannerEvent(const AdEvent& event) {
  if (event.kind == AdEvent::Loaded) AdTracking::BannerLoaded();
  if (event.kind != AdEvent::LoadFailed) return;
  // This only changes the wish: the service hides the banner at the next tick, while listeners
  // hear of it at once. It stays hidden until somebody calls ShowBanner again.
  HideBanner();
  BannerAdsStateChanged(false);
}

// ---- ads that fill the screen ----

static void Mute(bool mute) {
  if (auto* const audio = WGAudioController::Instance()) audio->ToggleMute(mute);
}

void ApplovinMaxPlugin::Present(AdFormat format) {
  TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::Ads);
  Mute(true);
  // Starts before the ad, so that an event sent from within Show can already stop it. If neither
  // display nor failure is heard in 10 seconds, failure is assumed; else the game would stay mute
  // and showingAd() true, which refuses further ads.
  GiveUpAfter(kDisplayPatience, {AdEvent::FailedToDisplay, format});
  AdService::Show(format);
}

static void ReturnToGame() {
  Mute(false);
  // The ad did not send the app to the background, so the next pause has nothing to do with it.
  if (TrackingComponent::CurrentIntent() == TrackingComponent::AppPauseIntent::Ads)
    TrackingComponent::SetCurrentIntent(TrackingComponent::AppPauseIntent::None);
}

// In real time: the game's may stand still behind an ad.
static Routine Later(float seconds, Action action) {
  co_await RealSeconds(seconds);
  action();
}

void ApplovinMaxPlugin::GiveUpAfter(float seconds, const AdEvent& assumed) {
  // One timer at a time. The event is copied into the action, since the caller's temporary is gone
  // when it fires.
  StopRoutine(givingUp_);
  givingUp_ = StartRoutine(Later(seconds, {this, [this, assumed] { OnAdEvent(assumed); }}));
}

// ---- interstitials ----

void ApplovinMaxPlugin::LoadInterstitial() {
  if (initialized) AdService::Load(AdFormat::Interstitial, interstitialAdUnitId);
}

void ApplovinMaxPlugin::CheckInterstitialAvailable() {
  if (initialized && !AdService::IsReady(AdFormat::Interstitial)) LoadInterstitial();
}

bool ApplovinMaxPlugin::ShowInterstitial(InterstitialContext) {
  if (!initialized || showingAd() || !AdService::IsReady(AdFormat::Interstitial)) return false;
  interstitialRuns_ = true;
  AdTracking::InterstitialShown(AdService::CreativeId(AdFormat::Interstitial));
  Present(AdFormat::Interstitial);
  return true;
}

void ApplovinMaxPlugin::OnInterstitialEvent(const AdEvent& event) {
  switch (event.kind) {
    case AdEvent::Loaded:
      interstitialLoadsFailed_ = 0;
      return;
    case AdEvent::LoadFailed:
      return After(RetryDelay(interstitialLoadsFailed_++), "interstitial",
                   {this, &ApplovinMaxPlugin::LoadInterstitial});
    case AdEvent::Displayed:
      StopRoutine(givingUp_);
      return InterstitialCallback(true);
    case AdEvent::FailedToDisplay:
    case AdEvent::Hidden:
      return EndInterstitial();
    case AdEvent::RevenuePaid:
      return AdTracking::TrackAdRevenuePaid(event.revenue, "Interstitial");
    default:
      return;
  }
}

void ApplovinMaxPlugin::EndInterstitial() {
  // Comes before the check, so that an end arriving late, after the timer gave up, also leads to a
  // new load.
  After(RetryLoadAd, "interstitial", {this, &ApplovinMaxPlugin::LoadInterstitial});
  if (!std::exchange(interstitialRuns_, false)) return;
  StopRoutine(givingUp_);
  ReturnToGame();
  InterstitialCallback(false);
}

// ---- rewarded videos ----

void ApplovinMaxPlugin::LoadRewardedVideo() {
  if (initialized) AdService::Load(AdFormat::Rewarded, rewardedAdUnitId);
}

bool ApplovinMaxPlugin::IsVideoAvailable() {
  if (!initialized || hack_noVideoAdsAvailable) return false;
  if (AdService::IsReady(AdFormat::Rewarded)) return true;
  LoadRewardedVideo();
  return false;
}

bool ApplovinMaxPlugin::ShowVideo(HeyZapAdTag tag, VideoCallback ended) {
  // During an ad the stock is not even asked, as that could start a load. On false `ended` is
  // dropped without a call, so the caller has to tell of the refusal.
  if (showingAd() || !IsVideoAvailable()) return false;
  videoRuns_ = true;
  currentVideoAdTag = tag;
  IncentivizedVideoCallback = std::move(ended);
  Present(AdFormat::Rewarded);
  AdTracking::VideoShown(tag);
  return true;
}

void ApplovinMaxPlugin::OnVideoEvent(const AdEvent& event) {
  switch (event.kind) {
    case AdEvent::Loaded:
      videoLoadsFailed_ = 0;
      return RewardVideoLoaded(true);
    case AdEvent::LoadFailed:
      After(RetryDelay(videoLoadsFailed_++), "video",
            {this, &ApplovinMaxPlugin::LoadRewardedVideo});
      return RewardVideoLoaded(false);
    case AdEvent::Displayed:
      return StopRoutine(givingUp_);
    case AdEvent::FailedToDisplay:
      return EndVideo(VideoEnd::Failed);
    case AdEvent::ReceivedReward:
      return EndVideo(VideoEnd::Rewarded);
    case AdEvent::Hidden:
      // After a reward the flag is down already and the closing changes nothing. Otherwise the
      // reward has 0.3 seconds to follow: one that comes after 0.2 ends the video as Rewarded and
      // stops the timer; with none, it ends as ClosedEarly.
      if (!videoRuns_) return;
      givingUp_ =
          StartRoutine(Later(kRewardGrace, {this, [this] { EndVideo(VideoEnd::ClosedEarly); }}));
      return;
    case AdEvent::RevenuePaid:
      return AdTracking::TrackAdRevenuePaid(event.revenue, "Rewarded Video");
    default:
      return;
  }
}

void ApplovinMaxPlugin::EndVideo(VideoEnd end) {
  if (!std::exchange(videoRuns_, false)) return;
  StopRoutine(givingUp_);
  ReturnToGame();
  LoadRewardedVideo();
  if (end == VideoEnd::Rewarded) AdTracking::VideoRewarded();
  // Emptied before the call, so that the callback may start another video without wiping out the
  // callback of that one.
  Guard::Call(std::exchange(IncentivizedVideoCallback, {}), end);
}

// ---- test devices ----

void ApplovinMaxPlugin::ShowAdMediationSuite() const {
  if (CompanyDevices::CompanyDevice()) AdService::ShowDebugger();
}
