#include "economy/ads/AdsUIController.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/CompanyDevices.h"
#include "device/notifications/WGGenericNotificationsManager.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/ads/RewardedVideo.h"
#include "economy/ads/popups/WGFreeHintPopup.h"
#include "economy/ads/stage/AdsUIController_BannerAds.h"
#include "economy/ads/stage/AdsUIController_Gameplay.h"
#include "economy/purchases/InAppPurchasesManager.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/ServerHandler.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackerPurchasePoints.h"
#include "net/tracking/TrackingComponent.h"

#include <algorithm>

using This = AdsUIController;
using Intent = TrackingComponent::AppPauseIntent;

static const auto described = Describe<This, Component>("AdsUIController")
                                  .Field("showAdsOnDataReady", &This::showAdsOnDataReady)
                                  .Field("toggleAdsOnSceneChange", &This::toggleAdsOnSceneChange)
                                  .Function("OnDeferredReady", &This::OnDataReady)
                                  .Function("OnServerSync", &This::OnDataReady);

static const SceneManagers::Entry manager(kAllGames, "AdsUIController",
                                          {SceneType::Lobby, SceneType::Game, SceneType::Special},
                                          15, [](SceneObject& object) { object.Add<This>(); });
static const Step restored(kAllGames, ServerHandler::PurchasesRestored(), 0, [] {
  if (const This* const ads = This::Instance()) ads->HandlePurchase();
});

static constexpr std::string_view Pref_SeenAdsControl = "seen_adscontrol",
                                  Pref_SeenFreeHint = "seen_freehint",
                                  Pref_SeenPostLevelOffer = "seen_postlevel";

static AdsManager& Rules() {
  return *AdsManager::Instance();
}

// ---- following the game ----

void This::InitKestrelSingleton() {
  Rules().Initialize();  // and it hears the notices before this does
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnDeferredReady");
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnServerSync");
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &This::OnSceneChanged);
  SceneDictator::Instance()->OnSceneUnloaded.Add(this, &This::OnSceneChanged);
}

void This::OnStart() {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  if (!plugin) return;
  plugin->SetInterstitialCallback({this, [this](bool displayed) {
                                     NotificationCenter::DefaultCenter()->PostNotification(
                                         this, OnInterstitialResponse,
                                         Json().Set("displayed", displayed));
                                   }});
}

// A new scene does not wait for the plugin's turn: the banner would lie on the lobby's buttons, or
// move the board under the player's finger.
void This::OnSceneChanged(SceneType) {
  if (World::quitting()) return;
  ToggleIncentivizedButton();
  auto* const plugin = ApplovinMaxPlugin::Instance();
  if (!toggleAdsOnSceneChange || !plugin) return;
  if (bannerController)
    bannerController->ShowOrHideBanner();
  else
    plugin->HideBanner();
  plugin->ApplyBannerToNewScene();
}

void This::OnDataReady() {
  ToggleIncentivizedButton();
  if (showAdsOnDataReady) ShowOrHideBanner();
}

void This::OnPause(bool paused) {
  ToggleIncentivizedButton();
  const Intent reason = TrackingComponent::LastIntent();
  if (reason == Intent::Ads && paused) WGGenericNotificationsManager::SendPostAdNotification();
  if (reason == Intent::Ads && !paused) WGGenericNotificationsManager::CancelPostAdNotification();
  if (paused || reason != Intent::None || InAppPurchasesManager::inPurchaseIntent()) return;
  if (MetaGame().CanShowUnPauseInterstitial()) ShowInterstitial(InterstitialContext::OnMinimize);
}

void This::ToggleIncentivizedButton() const {
  if (gameplayController) gameplayController->ToggleIncentivizedButton();
}

void This::HandlePurchase() const {
  AdControlVideoWatched();
  ToggleIncentivizedButton();
}

void This::AdControlVideoWatched() const {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  if (plugin && !AdsAllowed()) plugin->HideBanner();
}

// ---- now and here ----

bool This::AdsAllowed() {
  return AdsManager::AdsCanShow();
}

static bool AllowedHere() {
  return AdsManager::AdsCanShow() && AdsManager::AdsAllowedByScene();
}

bool This::BannerAdsAllowed() const {
  return Rules().BannerEnabled() && AllowedHere() && !BannerAdsBlockedByUI();
}

bool This::InterstitialAdsAllowed() const {
  return Rules().InterstitialEnabled() && AllowedHere();
}

bool This::InterstitialAdsAllowedByContext(InterstitialContext context) const {
  return Rules().InterstitialContextEnabled(context) && AllowedHere();
}

bool This::VideoAdsAllowed() const {
  return Rules().VideoEnabledAndUnlocked();
}

// ---- showing ----

bool This::ShowInterstitial(InterstitialContext context) const {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  return InterstitialAdsAllowedByContext(context) && plugin && plugin->ShowInterstitial(context);
}

void This::CheckOrFetchInterstitial() const {
  if (auto* const plugin = ApplovinMaxPlugin::Instance()) plugin->CheckInterstitialAvailable();
}

bool This::ShowIncentivizedVideo(HeyZapAdTag tag, bool adCapExempt) const {
  return RewardedVideo::Show(
      {.tag = tag, .rules = adCapExempt ? VideoRequest::kCapExempt : VideoRequest::kDailyCap});
}

// ---- the banner ----

void This::ShowOrHideBanner() const {
  if (bannerController) bannerController->ShowOrHideBanner();
}

// A screen may close in another scene than it opened in.
void This::SetBannerAdsUnblocked(bool unblocked) {
  bannerAdsUnblocked = std::max(0, bannerAdsUnblocked + (unblocked ? -1 : 1));
}

float This::GetBannerAdHeight() const {
  return bannerController ? bannerController->GetBannerHeight() : 0;
}

float This::GetBannerAdCanvasHeight() const {
  return bannerController ? bannerController->GetBannerCanvasHeight() : 0;
}

// ---- a video for who is short of coins ----

namespace {
struct Prompt {
  HeyZapAdTag tag = HeyZapAdTag::rewarded_popup_ooc;
  std::string_view event = Events::AD_SEEN_REW_VID_OOC;
};
}  // namespace

static Prompt PromptFor(TrackerPurchasePoints point) {
  using enum TrackerPurchasePoints;
  using Tag = HeyZapAdTag;
  if (point >= MG_Imagequiz_Continue_OOC && point <= MG_TwoEmojis_Continue_OOC)
    return {.tag = Tag::rewarded_mg_continue_OOC};
  switch (point) {
    case Club_Contribute_OOC:
      return {Tag::rewarded_ads_club_contribute_ooc, Events::AD_SEEN_REW_LEAGUES_CONTRIBUTE};
    case Club_Create_OOC:
      return {Tag::rewarded_ads_create_club_ooc, Events::AD_SEEN_REW_LEAGUES_CREATE};
    case MG_Wordquiz_Hint_OOC:
    case MG_Imagequiz_Hint_OOC:
    case MG_TwoEmojis_Hint_OOC:
    case MG_WordChain_Hint_OOC:
    case MG_WordJumble_Hint_OOC:
    case MG_WordBalloons_Hint_OOC:
      return {Tag::rewarded_mg_hint_OOC, Events::AD_SEEN_REW_VID_MG_OOC};
    case Game_DailyChallengeRetry_OOC:
      return {.event = "ad_seen_rewarded_dc_game_retry_ooc"};
    case Menu_DailyChallengeRetry_OOC:
      return {.event = "ad_seen_rewarded_dc_menu_retry_ooc"};
    case spin_button_oos:
      return {.tag = Tag::ad_seen_rewarded_video_oos_button};
    case spin_end_oos:
      return {.tag = Tag::ad_seen_rewarded_video_oos};
    case gvq_streak_saver_ooc:
      return {.event = "ad_seen_rewarded_streak_saver_ooc"};
    default:
      return {};
  }
}

HeyZapAdTag This::GetTagForPurchasePoint(TrackerPurchasePoints point) {
  return PromptFor(point).tag;
}

std::string_view This::GetFreeCoinsEventForPurchasePoint(TrackerPurchasePoints point) {
  return PromptFor(point).event;
}

bool This::GetCurrencyRewardForPurchasePoint(TrackerPurchasePoints point) {
  return point == TrackerPurchasePoints::OOG_library_book_pack;
}

void This::TryShowPromptVideo(TrackerPurchasePoints entryPoint, bool showAsFlyout) const {
  if (!RewardedVideo::Offered()) return;
  auto* const popup = showAsFlyout ? MetaGame().ShowPanelryFlyOut<WGFreeHintPopup>()
                                   : MetaGame().ShowPanelryMonolith<WGFreeHintPopup>(true);
  if (!popup) return;
  const Prompt prompt = PromptFor(entryPoint);
  const bool gems = GetCurrencyRewardForPurchasePoint(PurchasePoint::current);
  popup->InitWithTag(prompt.tag, prompt.event,
                     gems ? CurrencyRewardType::Gems : CurrencyRewardType::Coins);
}

// ---- popups that come by themselves ----

bool This::CanShowAdsControlPopup(bool adWaterfallOn) const {
  return MetaGame().supportAdsControl() &&
         GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                        App::getGameEcon()->adsControlPopupLevel) &&
         (Rules().InterstitialEnabled() || Rules().BannerEnabled()) && AdsAllowed() &&
         (adWaterfallOn || !Prefs::HasKey(Pref_SeenAdsControl)) &&
         Gameplay().ShowAdsControlPopupAutomatically();
}

void This::SawAdsControl() {
  Prefs::SetInt(Pref_SeenAdsControl, 1);
}

bool This::CanShowFreeHintPopup() const {
  const int level = App::getGameEcon()->freeHintPopupLevel;
  const bool inGame = SceneDictator::IsInGameScene(),
             reached = GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), level),
             neverPaid = App::Player()->total_purchased <= 0,
             unseen = !Prefs::HasKey(Pref_SeenFreeHint),
             belowCap = !Rules().rewardVideoCapReached();
  if (CompanyDevices::CompanyDevice())
    Log::Info(Format("CanShowFreeHintPopup lvl:{0} v:{1} {2} {3} {4} {5}", level, inGame, reached,
                     neverPaid, unseen, belowCap));
  // It comes only once, so not while its button could do nothing.
  return inGame && reached && neverPaid && unseen && belowCap && VideoAdsAllowed();
}

void This::SawFreeHint() {
  Prefs::SetInt(Pref_SeenFreeHint, 1);
}

// ---- offers after a level ----

static bool IsPayer() {
  return App::Player()->total_purchased > 0 || App::Player()->networkPurchaserExcludedFromAds();
}

bool This::CanShowPostLevelOffer() const {
  const GameEcon& econ = *App::getGameEcon();
  const int distance =
      Random().FromTo(econ.postLevelRewardedVideo_minLevels, econ.postLevelRewardedVideo_maxLevels);
  return App::Player()->level() >= Prefs::GetInt(Pref_SeenPostLevelOffer) + distance;
}

bool This::CanShowPostLevelRewardedVideo(int playerLevel) const {
  return GameEcon::IsEnabledAndLevelMet(playerLevel,
                                        App::getGameEcon()->postLevelRewardedVideo_Level) &&
         !IsPayer() && VideoAdsAllowed() && NetworkConnectivityPinger::Connected();
}

bool This::CanShowPostLevelAdsControlOffer(int) const {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (tickets && tickets->hasSubscription(SubScriptionType::GOLDEN_TICKET)) return false;
  const Player& player = *App::Player();
  return !player.RemovedAds() && AdsManager::noAdsStartLevel() < 0 && VideoAdsAllowed() &&
         !IsPayer() && player.level() >= App::getGameEcon()->postLevelAdsControl_minLvl;
}

void This::SawPostLevelOffer() {
  Prefs::SetInt(Pref_SeenPostLevelOffer, App::Player()->level());
}

// ---- for tutorials ----

SceneObject* This::HintButtonGroup() const {
  return gameplayController ? gameplayController->hintButtonGroup.get() : nullptr;
}

SceneObject* This::MegaHintButtonGroup() const {
  return gameplayController ? gameplayController->megaHintButtonGroup.get() : nullptr;
}

SceneObject* This::PickerHintButtonGroup() const {
  return gameplayController ? gameplayController->pickerHintButtonGroup.get() : nullptr;
}

SceneObject* This::FreeHintButtonGroup() const {
  return gameplayController ? gameplayController->incentivizedButton.get() : nullptr;
}

SceneObject* This::ShuffleButtonGroup() const {
  return gameplayController ? gameplayController->ShuffleButtonGroup() : nullptr;
}
