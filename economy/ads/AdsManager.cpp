/*
 * Answers whether an ad may be shown, from three sources: the "ad_display" knobs, the player's
 * purchases and subscriptions, and times and counts kept in storage. Narrow questions build on
 * wider ones, from AdsAllowed through InterstitialEnabled to InterstitialContextEnabled, and some
 * of them write state when the answer is yes. Rewarded videos go another way, past the times
 * without ads, and have a daily cap that depends on how often the player has paid. That cap is a
 * copy, so it has to be worked out again when purchases change.
 */
#include "economy/ads/AdsManager.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/AdSegmentation.h"
#include "app/econ/FeatureEcon.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedMeter.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KVQDateTime.h"
#include "app/support/KnobsModel.h"
#include "economy/ads/AdsHooks.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/data/Clock.h"
#include "engine/scene/World.h"
#include "net/ServerHandler.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "platform/DeviceIdPlugin.h"
#include "platform/ads/AdService.h"

#include <algorithm>

// The notices arrive by name, so these have to match the strings that OnCreated gives to the
// NotificationCenter.
DESCRIBE(AdsManager, Component) {
  FUNCTIONS(OnDeferredReady, OnServerSync, OnVideoResponse);
}

static constexpr std::string_view kCapKey = "rewVidCap", kCooldownKey = "wg_ads_watched_cooldown",
                                  kStartLevelKey = "no_ads_start_lvl";
static const JoinedSetting withoutAdsUntil(kCooldownKey);
static const JoinedMeter series("wg_ads_watched_count");

static constexpr int kUsualGameOfTheDayLevel = 12;
int& AdsManager::playerLevel_gotd = PerWorld(kUsualGameOfTheDayLevel);

static const Answer cooldownEnd(kAllGames, PlayerHooks::Get().adsCooldownEnd,
                                AdsManager::AdsCooldownEnd);
// The getter goes straight through the instance, so the case without a manager is caught here and
// answered with 0.
static const Answer threshold(kAllGames, PlayerHooks::Get().nonClickerThreshold, [] {
  return AdsManager::Instance() ? AdsManager::getNonClickerThreshold() : 0;
});
static const Step oldBuyer(kAllGames, PlayerHooks::Get().prolongAdsWatchedCooldown, 0,
                           AdsManager::AddAdsWatchedFromVersionUpdate);
static const Step recentBuyer(kAllGames, PlayerHooks::Get().prolongPurchaseCooldown, 0,
                              AdsManager::AddPurchaseCooldownFromVersionUpdate);
// A fact that is not known is left out and not sent as empty or false.
static const Step tracked(kAllGames, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  if (const std::string segment = AdSegmentation::Segment(); !segment.empty())
    facts.Set("Adjust Segment", segment);
  if (const auto* const ads = AdsManager::Instance())
    facts.Set("Ad Cap Reached", ads->rewardVideoCapReached());
});

void AdsManager::OnCreated() {
  object()->Survive();
  NotificationCenter::DefaultCenter()->AddObserver(
      this, {"OnDeferredReady", "OnServerSync", "OnVideoResponse"});
  LoadWatchedVideos();
  if (CompanyDevices::CompanyDevice()) AdService::events().Add(this, &AdsManager::NoteAdEvent);
}

// The stored cap holds until the server has spoken: a silent one must not lift it.
void AdsManager::OnDeferredReady() {
  ReadFromKnobs();
  // Leaves rewVidCapInitd as it is, so the first server sync still works the cap out anew. After
  // that sync this line does nothing.
  if (!rewVidCapInitd) CalculateCurrentVideoCap();
}

void AdsManager::OnServerSync() {
  // The knobs come first because the cap is copied out of the GameEcon fields that they fill.
  ReadFromKnobs();
  InitVideoCap();
}

void AdsManager::OnPause(bool paused) {
  if (!paused && !AdjustPlugin::Attribution_campaign.empty())
    AdSegmentation::SetupAdSegementation(AdjustPlugin::Attribution_campaign);
}

// ---- knobs ----

void AdsManager::Initialize() {
  // Guards only this entry. The notices call ReadFromKnobs directly and so read again each time.
  if (!std::exchange(initialized, true)) ReadFromKnobs();
}

void AdsManager::ReadFromKnobs() {
  knobs.Follow();
}

// Builds the whole list anew and then replaces the old one. Each flag starts from a fresh AdConfig
// and not from the present list, so a context that an earlier answer switched off does not stay
// off by itself. With only on_quit refused, the result is OnMinimize and OnLevelComplete.
static bool ReadContexts(const Json& interstitials, std::vector<InterstitialContext>& into) {
  using enum InterstitialContext;
  const AdConfig shipped;
  std::vector<InterstitialContext> contexts;
  for (const auto& [path, context] : {std::pair{"on_quit", OnAppQuit},
                                      {"on_minimize", OnMinimize},
                                      {"on_level.enabled", OnLevelComplete}}) {
    bool allowed = shipped.Allows(context);
    FollowKnobs(interstitials, {{path, allowed}});
    if (allowed) contexts.push_back(context);
  }
  into = std::move(contexts);
  return true;
}

// Ties each knob to the variable it fills. The table comes from a function because its targets
// live in the manager, the player and the GameEcon, which need not exist when statics are set up.
// InstanceExists is asked before Instance, so that reading knobs does not itself make the manager.
const FeatureKnobs AdsManager::knobs("ad_display", []() -> KnobTable {
  // One alone comes of a broken answer.
  if (!InstanceExists() || KnobsModel::Get("ad_display").size() < 2) return {};
  AdsManager& ads = *Instance();
  GameEcon& econ = *App::getGameEcon();
  std::vector<InterstitialContext>& contexts = ads.interstitialConfig.AllowedContext;
  return {
      {"android_playerLevel_gotw", playerLevel_gotd},
      {"android_non_clicker_threshold", ads.nonClickerThreshold},
      {"r_r", ads._applovinRefreshRate},
      {"x_nw_p", App::Player()->adExcludedNetworkPurchaser},
      {"ow_en", ads._offersEnabled},
      {"su_en", ads._surveysEnabled},
      {"ow_r_lv", ads._offerwallRequestLevel},
      {"su_r_lv", ads._surveyRequestLevel},

      {"banner_ads*.enabled", ads.bannerConfig.Enabled},
      {"banner_ads*.level", ads.bannerConfig.UnlockLevel},
      {"interstitial_ads*", contexts,
       [&contexts](const Json& knob) { return ReadContexts(knob, contexts); }},
      {"interstitial_ads*.on_level.level", ads.interstitialConfig.UnlockLevel},
      {"interstitial_ads*.on_level.seconds", ads.interstitialConfig.InterstitialSeconds, 0},
      {"video_ads*.enabled", ads.videoConfig.Enabled},
      {"video_ads*.level", ads.videoConfig.UnlockLevel},
      {"video_ads*.spin_ul", econ.watchAdForSpinUnlockSpins},
      {"video_ads*.coin_ul", econ.watchAdForCoinUnlockLevel},
      {"video_ads*.ad_cap.no_p", econ.nonPurchaserCap, -1},
      {"video_ads*.ad_cap.low_p", econ.lowPurchaserCap, -1},
      {"video_ads*.ad_cap.high_p", econ.highPurchaserCap, -1},
      {"video_ads*.ad_cap.rep", econ.repeatPurchaserCap, -1},
  };
});

// ---- banners and interstitials ----

bool AdsManager::AdsAllowed() const {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (tickets && tickets->hasAnySubscription()) return false;
  // The condition for videos counts for the other formats too: an emulator, or a device barred
  // from the server, gets no ads at all.
  return !App::Player()->RemovedAds() && VideoAdsAllowed();
}

// Adds to AdsAllowed what can change from one moment to the next: both cooldowns, the exclusion of
// network purchasers and a consent that is still due. Levels and the scene are not looked at here.
bool AdsManager::AdsCanShow() {
  const AdsManager* const ads = Instance();
  const Player& player = *App::Player();
  return ads && ads->AdsAllowed() && !isInPurchaseCooldown() && !isInVideoCooldown() &&
         !player.networkPurchaserExcludedFromAds() && !player.properties->ShouldShowGdprConsent();
}

bool AdsManager::AdsAllowedByScene() {
  return MetaGame().AdsAllowedByScene();
}

// The lower of the two levels decides: with interstitials from 26 and banners from 10, the answer
// is yes from 10 on. Whether either format is enabled plays no part.
bool AdsManager::AnyAdsLevelReached() const {
  return MetaGame().PlayerLevel() >=
         std::min(interstitialConfig.UnlockLevel, bannerConfig.UnlockLevel);
}

// A negative start means that no such levels were granted. With a start of 30 and a duration of 3,
// levels 30 to 32 are free of ads and 33 is not.
bool AdsManager::AdFreeLevelsOver() {
  const int start = noAdsStartLevel();
  return start < 0 ||
         App::Player()->level() >= start + App::getGameEcon()->postLevelAdsControl_duration;
}

bool AdsManager::BannerEnabled() {
  if (!AdsAllowed() || !bannerConfig.Enabled) return false;
  const bool reached = MetaGame().PlayerLevel() >= bannerConfig.UnlockLevel && AdFreeLevelsOver();
  // The exemption waives the levels without ads along with the unlock level, since `reached` holds
  // both.
  if (!reached && !MetaGame().BannerAdsSkipPlayerLevelCheck()) return false;
  // Clears the grant, so that later calls need not compare levels until a new start is set.
  SetNoAdsStartLevel(-1);
  return true;
}

bool AdsManager::InterstitialEnabled() {
  if (!AdsAllowed() || !interstitialConfig.Enabled) return false;
  if (MetaGame().PlayerLevel() < interstitialConfig.UnlockLevel || !AdFreeLevelsOver())
    return false;
  SetNoAdsStartLevel(-1);
  return true;
}

// The interval counts only at the end of levels; the other contexts neither wait for it nor
// restart it. With 60 seconds, a yes at 12:00:00 means a no at 12:00:59 and a possible yes at
// 12:01:00. Ask only when about to show, as the yes itself sets the time.
bool AdsManager::InterstitialContextEnabled(InterstitialContext context) {
  if (!InterstitialEnabled() || !interstitialConfig.Allows(context)) return false;
  if (context != InterstitialContext::OnLevelComplete) return true;
  const DateTime now = ServerHandler::ServerTime();
  if ((now - interstitialConfig.LastInterstitial).totalSeconds() < InterstitialSeconds())
    return false;
  interstitialConfig.LastInterstitial = now;
  return true;
}

// ---- videos ----

bool AdsManager::VideoAdsAllowed() const {
  return !DeviceIdPlugin::IsEmulator() && ServerHandler::AllowServerConnection();
}

bool AdsManager::VideoAllowedAndUnlocked() const {
  if (!VideoAdsAllowed()) return false;
  // A yes from the hook lifts the level only; the emulator and server conditions above still hold.
  if (AdsHooks::Get().videosNeedNoLevel()) return true;
  return MetaGame().PlayerLevel() >= videoConfig.UnlockLevel;
}

bool AdsManager::VideoEnabledAndUnlocked() const {
  // The knob that switches videos off is read here and not in VideoAllowedAndUnlocked, so the two
  // can differ.
  return videoConfig.Enabled && VideoAllowedAndUnlocked();
}

// ---- the daily cap ----

DateTime AdsManager::offsetServerTime() {
  constexpr int pstTimeOffet = 17;  // the day begins at 07:00 UTC
  // 06:59 UTC becomes 23:59 of the same date and 07:00 becomes 00:00 of the next, so a plain
  // comparison of dates turns the day over at that hour.
  return DateTimeCheat::ServerNow() + TimeSpan::FromHours(pstTimeOffet);
}

// Works only the first time. A later sync may change the knobs, but the cap then waits for a
// purchase or an added time without ads.
void AdsManager::InitVideoCap() {
  if (!std::exchange(rewVidCapInitd, true)) CalculateCurrentVideoCap();
}

// Chosen by the number of purchases: none, one, or more. Only for a single purchase does the price
// matter: 1.99 takes the low cap and 9.99 the high one. From the second on, the repeat cap holds
// whatever was paid.
void AdsManager::CalculateCurrentVideoCap() {
  const Player& player = *App::Player();
  const GameEcon& econ = *App::getGameEcon();
  if (player.num_purchase == 0) {
    _rewardedVideoCap = econ.nonPurchaserCap;
  } else if (player.num_purchase == 1) {
    _rewardedVideoCap =
        player.lastPurchasePrice < 4.99f ? econ.lowPurchaserCap : econ.highPurchaserCap;
  } else {
    _rewardedVideoCap = econ.repeatPurchaserCap;
  }
}

// Asking changes nothing, so a look before the server's time is known costs none of the count.
int AdsManager::VideosWatchedToday() const {
  return lastCheckedVideoCap.date() == offsetServerTime().date() ? _videosWatchedToday : 0;
}

bool AdsManager::rewardVideoCapReached() const {
  // A cap of -1 is no cap, while a cap of 0 is reached before the first video.
  return _rewardedVideoCap != -1 && VideosWatchedToday() >= _rewardedVideoCap;
}

void AdsManager::OnVideoResponse(Notification& notification) {
  if (notification.data["success"].Bool()) CountVideos(1);
}

void AdsManager::CountVideos(int more) {
  // The old date has to be in place while this is read. With 12 videos from yesterday,
  // VideosWatchedToday gives 0 and 1 is stored; if the date moved first, the 12 would pass for
  // today's and become 13.
  _videosWatchedToday = VideosWatchedToday() + more;
  lastCheckedVideoCap = offsetServerTime();
  SaveWatchedVideos();
}

void AdsManager::SaveWatchedVideos() const {
  const Json record =
      Json().Set("date", ToText(offsetServerTime())).Set("watched", VideosWatchedToday());
  CKeystash::SetJson(kCapKey, record);
}

void AdsManager::LoadWatchedVideos() {
  const Json record = CKeystash::GetJson(kCapKey);
  // The stored date already carries the shift of offsetServerTime, so it is compared as it stands
  // and must not be shifted again.
  lastCheckedVideoCap = KVQDateTime::Parse(record["date"].Text(), Clock::utcNow());
  _videosWatchedToday = record["watched"].Int();
}

// ---- offers to get rid of ads ----

bool AdsManager::AdsControlEnabled() const {
  return MetaGame().supportAdsControl() && AdsAllowed() && AnyAdsLevelReached();
}

// Unlike AdsCanShow, this does not ask about the video cooldown, so the item stays while a series
// of videos keeps ads away.
bool AdsManager::ShowAdsControlMenuItem() {
  const AdsManager* const ads = Instance();
  return ads && ads->AdsControlEnabled() && !isInPurchaseCooldown() &&
         !App::Player()->networkPurchaserExcludedFromAds();
}

bool AdsManager::ShowAdsControlButtons(bool fromSettings) {
  if (!ShowAdsControlMenuItem()) return false;
  const int level = App::Player()->level();
  const GameEcon& econ = *App::getGameEcon();
  // The two places use opposite limits: in settings the offer appears from a level on, elsewhere
  // it disappears after one.
  return fromSettings
             ? GameEcon::IsEnabledAndLevelMet(level, econ.adsControlPopupLevel)
             : GameEcon::IsEnabledAndLevelNotExeeded(level, econ.adsControlButtonLevel_max);
}

// ---- times without ads ----

DateTime AdsManager::LastPurchaseCooldownEnd() {
  return App::Player()->properties->NoAdsEndTime;
}

bool AdsManager::isInPurchaseCooldown() {
  return LastPurchaseCooldownEnd() > DateTimeCheat::ServerNow();
}

// The purchase has to be on the player's record before this is called, since the new cap is read
// from num_purchase and lastPurchasePrice.
void AdsManager::HandlePurchase() {
  Rewards::ExtendNoAdsPeriod(CooldownMonths());
  Instance()->CalculateCurrentVideoCap();
}

void AdsManager::AddNoAdsCooldown(double seconds) {
  PlayerProperties& player = *App::Player()->properties;
  // Time still left is kept: with two days to go, one more day ends three days from now. A period
  // that has run out counts from now and not from its old end.
  player.NoAdsEndTime =
      std::max(player.NoAdsEndTime, ServerHandler::ServerTime()) + TimeSpan::FromSeconds(seconds);
  player.Save(true);
  Instance()->CalculateCurrentVideoCap();
}

DateTime AdsManager::AdsWatchedCooldownEnd() {
  // Earliest stands for "not loaded", so once a time has been found or set, storage is not asked
  // again.
  if (ads_watched_cooldown_end != DateTime::Earliest()) return ads_watched_cooldown_end;
  if (CKeystash::HasKey(kCooldownKey))
    return ads_watched_cooldown_end = CKeystash::GetTime(kCooldownKey, Clock::utcNow());
  // Only the server's time is kept: a device that is ahead would earn the difference.
  const DateTime now = DateTime::FromUnixSeconds(ServerHandler::UnixServerTime());
  if (Clock::hasServerTime()) SetAdsWatchedCooldownEnd(now);
  // An end that is now means no cooldown, as isInVideoCooldown wants one later than the server's
  // time. Without server time it is not remembered, and the next call tries again.
  return now;
}

void AdsManager::SetAdsWatchedCooldownEnd(DateTime end) {
  ads_watched_cooldown_end = end;
  CKeystash::SetTime(kCooldownKey, end);
}

DateTime AdsManager::AdsCooldownEnd() {
  return InstanceExists() ? Instance()->AdsWatchedCooldownEnd() : DateTime::Earliest();
}

bool AdsManager::isInVideoCooldown() {
  AdsManager* const ads = Instance();
  const DateTime end = ads ? ads->AdsWatchedCooldownEnd() : DateTime::Earliest();
  return end > ServerHandler::ServerTime();
}

// The point from which more time is added: the present end if it lies ahead, otherwise now.
static DateTime VideoCooldownGoesOnFrom(AdsManager& ads) {
  return std::max(ads.AdsWatchedCooldownEnd(), ServerHandler::ServerTime());
}

int AdsManager::AdsWatchedCount() const {
  return series.Count(RequiredVideos());
}

// Until the series is full this only stores the count. A full one adds to a time still running:
// with 10 hours left, 24 more make 34.
bool AdsManager::SetAdsWatchedCount(int count) {
  if (!series.Set(count, RequiredVideos())) return false;
  SetAdsWatchedCooldownEnd(VideoCooldownGoesOnFrom(*this) + TimeSpan::FromHours(CooldownHours()));
  App::Tracker()->track(Events::ADS_DISABLED_REW);
  return true;
}

int AdsManager::noAdsStartLevel() {
  return Prefs::GetInt(kStartLevelKey, -1);
}

void AdsManager::SetNoAdsStartLevel(int level) {
  // Banner and interstitial checks call this at every yes, so an unchanged value is not written
  // again.
  if (level != noAdsStartLevel()) Prefs::SetInt(kStartLevelKey, level);
}

void AdsManager::AddAdsWatchedFromVersionUpdate() {
  AdsManager& ads = *Instance();
  ads.SetAdsWatchedCooldownEnd(VideoCooldownGoesOnFrom(ads).AddMonths(CooldownMonths()));
}

void AdsManager::AddPurchaseCooldownFromVersionUpdate() {
  Player& player = *App::Player();
  // Counted from the purchase and not from the update: after 20 days only the rest of that month
  // is given, and after more than a month nothing is written.
  const DateTime end = player.last_purchase.AddMonths(CooldownMonths());
  if (end > ServerHandler::ServerTime()) player.properties->NoAdsEndTime = end;
}

// ---- test devices ----

void AdsManager::HackResetAdsWatchedCoolDown() {
  // Touches only a cooldown that is running, and sets its end to five minutes from now however
  // much was left.
  if (isInVideoCooldown())
    SetAdsWatchedCooldownEnd(ServerHandler::ServerTime() + TimeSpan::FromMinutes(5));
}

int AdsManager::HackAdsWatchedToday(int increment) {
  CountVideos(increment);
  return _videosWatchedToday;
}

void AdsManager::NoteAdEvent(const AdEvent& event) {
  // Indexed by the value of the format, like the list in AdTracking, but with other words. An
  // interstitial that loads is noted as "OnInterstitialLoadedEvent".
  constexpr std::string_view kFormats[] = {"BannerAd", "Interstitial", "RewardedAd"};
  const auto note = [&](std::string_view what) {
    AddAdsEvent(Concat("On", kFormats[static_cast<int>(event.format)], what, "Event"));
  };
  switch (event.kind) {
    case AdEvent::Initialized:
      return AddAdsEvent("OnSdkInitializedEvent");
    case AdEvent::VariablesUpdated:
      return AddAdsEvent("OnVariablesUpdatedEvent");
    case AdEvent::Loaded:
      return note("Loaded");
    case AdEvent::LoadFailed:
      return note("LoadFailed");
    case AdEvent::Displayed:
      return note("Displayed");
    case AdEvent::FailedToDisplay:
      // "BannerAd" and "RewardedAd" end in "Ad" already; for an interstitial the word has to come
      // from here.
      return note(event.format == AdFormat::Interstitial ? "AdFailedToDisplay" : "FailedToDisplay");
    case AdEvent::Clicked:
      return note("Clicked");
    case AdEvent::ReceivedReward:
      return note("ReceivedReward");
    case AdEvent::Hidden:
      return note("Hidden");
    case AdEvent::Expanded:
      return note("Expanded");
    case AdEvent::Collapsed:
      return note("Collapsed");
    case AdEvent::RevenuePaid:
      return;
  }
}
