#pragma once
// The rules of ads: which formats this player may see, how many videos a day, and the times without
// ads that a purchase or a series of videos brings. It shows nothing; AdsUIController and
// RewardedVideo ask it first.

#include "app/KestrelSingleton.h"
#include "economy/ads/AdConfig.h"

class FeatureKnobs;
struct AdEvent;
struct Notification;

class AdsManager : public KestrelSingletonSelfGenerating<AdsManager> {
 public:
  // ---- the knobs "ad_display" ----
  AdConfig videoConfig, bannerConfig, interstitialConfig;
  static int& playerLevel_gotd;  // from which the game of the day is promoted

  void Initialize();  // reads them, once
  void ReadFromKnobs();
  int InterstitialSeconds() const { return interstitialConfig.InterstitialSeconds; }
  static int getNonClickerThreshold() { return Instance()->nonClickerThreshold; }
  // Nothing calls these yet.
  static bool offersEnabled() { return Instance()->_offersEnabled; }
  static bool surveysEnabled() { return Instance()->_surveysEnabled; }
  static int SurveyRequestLevel() { return Instance()->_surveyRequestLevel; }
  static int OfferwallRequestLevel() { return Instance()->_offerwallRequestLevel; }
  static int ApplovinRefreshRate() { return Instance()->_applovinRefreshRate; }

  // ---- banners and interstitials ----
  bool AdsAllowed() const;   // for this player and device at all
  static bool AdsCanShow();  // and right now
  static bool AdsAllowedByScene();
  bool AnyAdsLevelReached() const;
  // These are more than questions. A yes ends the levels without ads, and one for the end of a
  // level starts the time until the next.
  bool BannerEnabled();
  bool InterstitialEnabled();
  bool InterstitialContextEnabled(InterstitialContext context);

  // ---- videos: also for players who are rid of the other ads ----
  bool VideoAdsAllowed() const;
  bool VideoAllowedAndUnlocked() const;
  bool VideoEnabledAndUnlocked() const;

  void InitVideoCap();
  void CalculateCurrentVideoCap();
  int rewardedVideoCap() const { return _rewardedVideoCap; }  // a day; -1: none
  bool rewardVideoCapReached() const;
  static DateTime offsetServerTime();  // its date is the day that the cap counts
  void SaveWatchedVideos() const;

  // ---- offers to get rid of ads ----
  bool AdsControlEnabled() const;
  static bool ShowAdsControlButtons(bool fromSettings);
  static bool ShowAdsControlMenuItem();

  // ---- a time without ads after a purchase ----
  static int CooldownMonths() { return 1; }
  static void HandlePurchase();
  static void AddNoAdsCooldown(double seconds);
  static bool isInPurchaseCooldown();
  static DateTime LastPurchaseCooldownEnd();

  // ---- another one, beside it, for a series of videos ----
  static int RequiredVideos() { return 5; }
  static int CooldownHours() { return 24; }
  int AdsWatchedCount() const;
  // Whether the series is full. Then it starts or extends the time, and the next one begins.
  bool SetAdsWatchedCount(int count);
  static int AdsWatched() { return Instance()->AdsWatchedCount(); }
  static bool SetAdsWatched(int count) { return Instance()->SetAdsWatchedCount(count); }
  DateTime AdsWatchedCooldownEnd();
  void SetAdsWatchedCooldownEnd(DateTime end);
  static DateTime AdsCooldownEnd();  // the same, without making the manager
  static bool isInVideoCooldown();

  // ---- and a few levels without, for a video after a level ----
  static int noAdsStartLevel();  // -1: none
  static void SetNoAdsStartLevel(int level);

  // ---- what buyers got with two old versions ----
  static void AddAdsWatchedFromVersionUpdate();
  static void AddPurchaseCooldownFromVersionUpdate();

  // ---- test devices ----
  void HackResetAdsWatchedCoolDown();  // five more minutes
  int HackAdsWatchedToday(int increment);
  const std::vector<std::string>& AdsEventsFromAPI() const { return AdsEventsList; }
  void AddAdsEvent(std::string_view name) { AdsEventsList.emplace_back(name); }

  // ---- called by name and by the engine ----
  void OnDeferredReady();
  void OnServerSync();
  void OnVideoResponse(Notification& notification);
  void OnCreated() override;
  void OnPause(bool paused) override;

 private:
  static const FeatureKnobs knobs;
  void LoadWatchedVideos();
  int VideosWatchedToday() const;
  void CountVideos(int more);
  static bool AdFreeLevelsOver();
  void NoteAdEvent(const AdEvent& event);

  int nonClickerThreshold = 6;
  bool _offersEnabled = false, _surveysEnabled = false;
  int _surveyRequestLevel = 50, _offerwallRequestLevel = 40, _applovinRefreshRate = 3;
  bool initialized = false;

  bool rewVidCapInitd = false;
  int _rewardedVideoCap = -1;
  int _videosWatchedToday = 0;  // on the day of the next
  DateTime lastCheckedVideoCap;
  DateTime ads_watched_cooldown_end;  // the earliest: not loaded yet
  std::vector<std::string> AdsEventsList;
};
