#pragma once
// Ads in the lobby and the game scene, each of which has one: joins the rules of AdsManager with
// what is on the screen, shows banner and interstitials, and knows when the player may be offered a
// video or a way out of ads. There is none in other scenes. For videos see RewardedVideo.h.

#include "app/KestrelSingleton.h"
#include "app/SceneType.h"
#include "economy/ads/AdConfig.h"
#include "economy/ads/HeyZapAdTag.h"

class AdsUIController_BannerAds;
class AdsUIController_Gameplay;
enum class TrackerPurchasePoints;

class AdsUIController : public KestrelSingleton<AdsUIController> {
 public:
  // With {"success": bool}, after everybody's videos: to count them, never to pay for one.
  static constexpr std::string_view OnVideoResponse = "OnVideoResponse";
  // With {"displayed": bool}.
  static constexpr std::string_view OnInterstitialResponse = "OnInterstitialResponse";
  static constexpr std::string_view Event_OnCanvasResized = "OnCanvasResized";

  bool showAdsOnDataReady = true, toggleAdsOnSceneChange = true;
  // These two report here when the scene has them.
  Ref<AdsUIController_BannerAds> bannerController;
  Ref<AdsUIController_Gameplay> gameplayController;
  Event<> onAdToggled;  // the banner's strip came or went

  // ---- now and here; asking has the effects that AdsManager tells of ----
  static bool AdsAllowed();
  bool BannerAdsAllowed() const;
  bool InterstitialAdsAllowed() const;  // Nothing calls this yet.
  bool InterstitialAdsAllowedByContext(InterstitialContext context) const;
  bool VideoAdsAllowed() const;

  // ---- showing; true when one has started ----
  bool ShowInterstitial(InterstitialContext context) const;
  static bool ShowBetweenLevels();
  void CheckOrFetchInterstitial() const;  // Nothing calls this yet.
  // One for which nothing is paid here.
  bool ShowIncentivizedVideo(HeyZapAdTag tag, bool adCapExempt) const;

  // ---- the banner ----
  void ShowOrHideBanner() const;
  // Screens that want none say false, and true when they close:
  // AdsUIController_HideBannerComponent.
  void SetBannerAdsUnblocked(bool unblocked);
  bool BannerAdsBlockedByUI() const { return bannerAdsUnblocked > 0; }
  float GetBannerAdHeight() const;  // of its strip; 0 without
  float GetBannerAdCanvasHeight() const;

  // ---- after something has changed ----
  void ToggleIncentivizedButton() const;
  void HandlePurchase() const;
  void AdControlVideoWatched() const;

  // ---- a video for who is short of coins ----
  void TryShowPromptVideo(TrackerPurchasePoints entryPoint, bool showAsFlyout) const;
  static HeyZapAdTag GetTagForPurchasePoint(TrackerPurchasePoints point);
  // Nothing calls this yet.
  static std::string_view GetFreeCoinsEventForPurchasePoint(TrackerPurchasePoints point);
  static bool GetCurrencyRewardForPurchasePoint(TrackerPurchasePoints point);  // true: gems

  // ---- popups that come by themselves, once ----
  bool CanShowAdsControlPopup(bool adWaterfallOn) const;
  static void SawAdsControl();
  bool CanShowFreeHintPopup() const;
  static void SawFreeHint();

  // ---- offers after a level; `playerLevel` is the one completed ----
  bool CanShowPostLevelOffer() const;  // draws anew each time
  bool CanShowPostLevelRewardedVideo(int playerLevel) const;
  bool CanShowPostLevelAdsControlOffer(int playerLevel) const;
  static void SawPostLevelOffer();

  // ---- for tutorials to point at; none outside a level ----
  SceneObject* HintButtonGroup() const;
  SceneObject* MegaHintButtonGroup() const;  // Nothing calls this yet.
  SceneObject* PickerHintButtonGroup() const;
  SceneObject* FreeHintButtonGroup() const;
  SceneObject* ShuffleButtonGroup() const;  // Nothing calls this yet.

  void OnDataReady();
  void OnStart() override;
  void OnPause(bool paused) override;

 private:
  void InitKestrelSingleton() override;
  void OnSceneChanged(SceneType scene);

  int bannerAdsUnblocked = 0;  // screens that block it
};
