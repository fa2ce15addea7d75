#pragma once
// The one wrapper of the ad service: keeps an interstitial and a video loaded, shows them when
// asked, silences the game meanwhile and tracks what happens. It knows no rules; features go
// through RewardedVideo and AdsUIController, which do.

#include "app/KestrelSingleton.h"
#include "economy/ads/AdConfig.h"
#include "economy/ads/HeyZapAdTag.h"

enum class AdFormat;
struct AdEvent;

enum class BannerState { Showing = 1, Hidden = 2 };

class ApplovinMaxPlugin : public KestrelSingleton<ApplovinMaxPlugin> {
 public:
  // Happens by itself, as soon as the player need not be asked for consent.
  void InitializeMediation();
  bool showingAd() const { return videoRuns_ || interstitialRuns_; }
  bool showingVideo() const { return videoRuns_; }

  // ---- banner: wishes are applied every two seconds ----
  void ShowBanner() { setBannerState = BannerState::Showing; }
  void HideBanner() { setBannerState = BannerState::Hidden; }
  void ConsumeBannerState();
  void ApplyBannerToNewScene();  // at once, and also an unchanged wish
  const Rect& BannerDimensions() const { return bannerDimenions; }  // design units
  Event<bool> BannerAdsStateChanged;  // true: about to show; false: none could be loaded

  // ---- rewarded videos ----
  enum class VideoEnd { Rewarded, ClosedEarly, Failed };
  using VideoCallback = Callback<void(VideoEnd)>;
  // When it starts, the callback hears of this video, once, in a later frame.
  bool ShowVideo(HeyZapAdTag tag, VideoCallback ended);
  bool IsVideoAvailable();  // if not, one is loaded
  void LoadRewardedVideo();
  Event<bool> RewardVideoLoaded;  // or not

  // ---- interstitials ----
  bool ShowInterstitial(InterstitialContext context);
  void CheckInterstitialAvailable();
  void LoadInterstitial();
  // True when one is displayed, false when it has closed or failed.
  void SetInterstitialCallback(Callback<void(bool)> told) {
    InterstitialCallback = std::move(told);
  }

  // ---- test devices ----
  bool hack_noVideoAdsAvailable = false;
  void Hack_NoVideoAdsAvailable() { hack_noVideoAdsAvailable = !hack_noVideoAdsAvailable; }
  void ShowAdMediationSuite() const;

 private:
  void InitKestrelSingleton() override;
  void OnAdEvent(const AdEvent& event);
  void OnSDKInitialized();
  void OnBannerEvent(const AdEvent& event);
  void OnInterstitialEvent(const AdEvent& event);
  void OnVideoEvent(const AdEvent& event);

  void ShowBannerFromMediation();
  void HideBannerFromMediation(bool destroy);
  void Present(AdFormat format);
  void GiveUpAfter(float seconds, const AdEvent& assumed);
  void EndInterstitial();
  void EndVideo(VideoEnd end);

  bool initialized = false;  // the start was requested
  std::string bannerAdUnitId, rewardedAdUnitId, interstitialAdUnitId;

  BannerState currentBannerState = BannerState::Hidden, setBannerState = BannerState::Hidden;
  bool forceRefresh = false, bannersFetched = false;
  Rect bannerDimenions;

  VideoCallback IncentivizedVideoCallback;
  Callback<void(bool)> InterstitialCallback;
  HeyZapAdTag currentVideoAdTag = HeyZapAdTag::unknown;
  bool videoRuns_ = false, interstitialRuns_ = false;
  int videoLoadsFailed_ = 0, interstitialLoadsFailed_ = 0;  // in a row
  RoutineHandle givingUp_;
};
