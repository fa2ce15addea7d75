/*
 * Stands between AdsManager, the ad plugin and the scene. Scene changes, new data, pauses and
 * purchases come in here and lead to a fresh look at the free video button or the banner. A
 * request for an interstitial passes the rules, then the player's present state and the scene, and
 * only then reaches the plugin; videos go to RewardedVideo. The controllers for banner and
 * gameplay may be absent, so calls to them are guarded. For popups and offers, each Saw method
 * stores the mark that the matching CanShow method reads.
 */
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
#include "app/support/DateTimeCheat.h"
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

DESCRIBE(AdsUIController, Component) {
  FIELDS(showAdsOnDataReady, toggleAdsOnSceneChange);
  Function("OnDeferredReady", &AdsUIController::OnDataReady);
  Function("OnServerSync", &AdsUIController::OnDataReady);
}

static const SceneManagers::Entry adsManager(
    kAllGames, "AdsUIController", {SceneType::Lobby, SceneType::Game, SceneType::Special}, 15,
    [](SceneObject& object) { object.Add<AdsUIController>(); });
// Restored purchases take the same way as new ones, so a banner on screen goes at once if ads are
// no longer allowed.
static const Step restored(kAllGames, ServerHandler::PurchasesRestored(), 0, [] {
  if (const AdsUIController* const ads = AdsUIController::Instance()) ads->HandlePurchase();
});

static constexpr std::string_view Pref_SeenAdsControl = "seen_adscontrol",
                                  Pref_SeenFreeHint = "seen_freehint",
                                  Pref_SeenPostLevelOffer = "seen_postlevel";

static AdsManager& Rules() {
  return *AdsManager::Instance();
}

// ---- following the game ----

void AdsUIController::InitKestrelSingleton() {
  Rules().Initialize();  // and it hears the notices before this does
  NotificationCenter::DefaultCenter()->AddObserver(this, {"OnDeferredReady", "OnServerSync"});
  // Loading and unloading share one handler, which looks at the present state and does not need to
  // know which of them happened.
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &AdsUIController::OnSceneChanged);
  SceneDictator::Instance()->OnSceneUnloaded.Add(this, &AdsUIController::OnSceneChanged);
}

void AdsUIController::OnStart() {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  if (!plugin) return;
  // Passes the plugin's answer on as a notice, so whoever waits for the end of an interstitial
  // needs to know only this controller and not the plugin.
  plugin->SetInterstitialCallback({this, [this](bool displayed) {
                                     NotificationCenter::DefaultCenter()->PostNotification(
                                         this, OnInterstitialResponse,
                                         Json().Set("displayed", displayed));
                                   }});
}

// A new scene does not wait for the plugin's turn: the banner would lie on the lobby's buttons, or
// move the board under the player's finger.
void AdsUIController::OnSceneChanged(SceneType) {
  if (World::quitting()) return;
  ToggleIncentivizedButton();
  auto* const plugin = ApplovinMaxPlugin::Instance();
  if (!toggleAdsOnSceneChange || !plugin) return;
  // Where no banner controller exists there is nobody to decide about the banner, so it is hidden.
  // Either way the choice has to be made before ApplyBannerToNewScene, which puts it into effect.
  if (bannerController)
    bannerController->ShowOrHideBanner();
  else
    plugin->HideBanner();
  plugin->ApplyBannerToNewScene();
}

void AdsUIController::OnDataReady() {
  ToggleIncentivizedButton();
  if (showAdsOnDataReady) ShowOrHideBanner();
}

static DateTime& pausedAt = PerWorld();

void AdsUIController::OnPause(bool paused) {
  const DateTime now = DateTimeCheat::UtcNow();
  // Who was away for that long is greeted as after a start.
  const bool isLongAway = now - pausedAt > TimeSpan::FromHours(4);
  // Has to come after the comparison, which on return needs the time of leaving. Away from 09:00
  // to 13:00 is not yet long, to 13:01 it is.
  if (paused) pausedAt = now;
  ToggleIncentivizedButton();
  // Tracking may hear of the leaving after us, and then still has the reason of the one before.
  const auto* const plugin = ApplovinMaxPlugin::Instance();
  // The notification is sent only when the app is left while an ad is showing, and any return
  // takes it back.
  if (!paused)
    WGGenericNotificationsManager::CancelPostAdNotification();
  else if (plugin && plugin->showingAd())
    WGGenericNotificationsManager::SendPostAdNotification();
  const TrackingComponent::AppPauseIntent reason = TrackingComponent::LastIntent();
  // Only a short absence that the game did not cause itself may end in an interstitial. A recorded
  // reason for the pause, or a purchase under way, means that the player was sent out by the game.
  if (paused || isLongAway || reason != TrackingComponent::AppPauseIntent::None ||
      InAppPurchasesManager::inPurchaseIntent())
    return;
  // Once all have heard that the player is back: the next to ask why he was away is told of the ad.
  After(0, "return", [this] {
    // CanShowUnPauseInterstitial is asked when the delayed step runs, so it sees what the other
    // listeners have done by then.
    if (MetaGame().CanShowUnPauseInterstitial()) ShowInterstitial(InterstitialContext::OnMinimize);
  });
}

void AdsUIController::ToggleIncentivizedButton() const {
  if (gameplayController) gameplayController->ToggleIncentivizedButton();
}

void AdsUIController::HandlePurchase() const {
  // A purchase and a video against ads have the same effect on the banner, so both use this
  // method.
  AdControlVideoWatched();
  ToggleIncentivizedButton();
}

// Takes the banner away once ads are no longer allowed, and does nothing while they still are. The
// order matters: the banner is hidden, the plugin applies that, and only then is the strip given
// back to the layout.
void AdsUIController::AdControlVideoWatched() const {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  if (!plugin || AdsAllowed()) return;
  plugin->HideBanner();
  if (!bannerController) return;
  plugin->ApplyBannerToNewScene();  // at once: what grows into its strip would lie below it
  bannerController->GiveUpStrip();
}

// ---- now and here ----

bool AdsUIController::AdsAllowed() {
  return AdsManager::AdsCanShow();
}

// AdsCanShow knows the player and the moment; the scene is added here for the formats that lie
// over or interrupt it. Videos do not ask this.
static bool AllowedHere() {
  return AdsManager::AdsCanShow() && AdsManager::AdsAllowedByScene();
}

bool AdsUIController::BannerAdsAllowed() const {
  // BannerEnabled can end the levels without ads when it says yes, so this is more than a look and
  // should not be called just for information.
  return Rules().BannerEnabled() && AllowedHere() && !BannerAdsBlockedByUI();
}

bool AdsUIController::InterstitialAdsAllowed() const {
  return Rules().InterstitialEnabled() && AllowedHere();
}

bool AdsUIController::InterstitialAdsAllowedByContext(InterstitialContext context) const {
  return Rules().InterstitialContextEnabled(context) && AllowedHere();
}

bool AdsUIController::VideoAdsAllowed() const {
  return Rules().VideoEnabledAndUnlocked();
}

// ---- showing ----

bool AdsUIController::ShowInterstitial(InterstitialContext context) const {
  auto* const plugin = ApplovinMaxPlugin::Instance();
  // The rules are asked first, and the result is yes only if the plugin itself says so; a missing
  // plugin gives no.
  return InterstitialAdsAllowedByContext(context) && plugin && plugin->ShowInterstitial(context);
}

// Can be called where no controller exists, in which case nothing is shown and the answer is no.
bool AdsUIController::ShowBetweenLevels() {
  const AdsUIController* const ads = Instance();
  return ads && ads->ShowInterstitial(InterstitialContext::OnLevelComplete);
}

void AdsUIController::CheckOrFetchInterstitial() const {
  if (auto* const plugin = ApplovinMaxPlugin::Instance()) plugin->CheckInterstitialAvailable();
}

bool AdsUIController::ShowIncentivizedVideo(HeyZapAdTag tag, bool adCapExempt) const {
  // The exemption only changes which rules the request carries; the check itself is left to
  // RewardedVideo.
  return RewardedVideo::Show(
      {.tag = tag, .rules = adCapExempt ? VideoRequest::kCapExempt : VideoRequest::kDailyCap});
}

// ---- the banner ----

void AdsUIController::ShowOrHideBanner() const {
  if (bannerController) bannerController->ShowOrHideBanner();
}

// A screen may close in another scene than it opened in.
void AdsUIController::SetBannerAdsUnblocked(bool unblocked) {
  // A count and not a flag, because screens can overlap: with two open it is 2, and closing one
  // leaves 1. The floor of 0 keeps a close without its open from giving -1, which would cancel out
  // the next screen's block.
  bannerAdsUnblocked = std::max(0, bannerAdsUnblocked + (unblocked ? -1 : 1));
}

float AdsUIController::GetBannerAdHeight() const {
  return bannerController ? bannerController->GetBannerHeight() : 0;
}

float AdsUIController::GetBannerAdCanvasHeight() const {
  return bannerController ? bannerController->GetBannerCanvasHeight() : 0;
}

// ---- a video for who is short of coins ----

namespace {
// The defaults serve every purchase point that PromptFor does not list, and its cases name only
// the field that differs.
struct Prompt {
  HeyZapAdTag tag = HeyZapAdTag::rewarded_popup_ooc;
  std::string_view event = Events::AD_SEEN_REW_VID_OOC;
};
}  // namespace

static Prompt PromptFor(TrackerPurchasePoints point) {
  using enum TrackerPurchasePoints;
  using Tag = HeyZapAdTag;
  // Compares by the order of the enum, so whatever stands between these two points gets this tag.
  // An unrelated point inserted there would be taken for a continue in a minigame.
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

HeyZapAdTag AdsUIController::GetTagForPurchasePoint(TrackerPurchasePoints point) {
  return PromptFor(point).tag;
}

std::string_view AdsUIController::GetFreeCoinsEventForPurchasePoint(TrackerPurchasePoints point) {
  return PromptFor(point).event;
}

bool AdsUIController::GetCurrencyRewardForPurchasePoint(TrackerPurchasePoints point) {
  return point == TrackerPurchasePoints::OOG_library_book_pack;
}

void AdsUIController::TryShowPromptVideo(TrackerPurchasePoints entryPoint,
                                         bool showAsFlyout) const {
  // Asked before the popup is made, so that no popup appears without a video behind it.
  if (!RewardedVideo::Offered()) return;
  auto* const popup = showAsFlyout ? MetaGame().ShowPanelryFlyOut<WGFreeHintPopup>()
                                   : MetaGame().ShowNext<WGFreeHintPopup>();
  // The behaviour may return no popup, and then there is nothing to fill in.
  if (!popup) return;
  const Prompt prompt = PromptFor(entryPoint);
  const bool gems = GetCurrencyRewardForPurchasePoint(PurchasePoint::current);
  popup->InitWithTag(prompt.tag, prompt.event,
                     gems ? CurrencyRewardType::Gems : CurrencyRewardType::Coins);
}

// ---- popups that come by themselves ----

bool AdsUIController::CanShowAdsControlPopup(bool adWaterfallOn) const {
  // Asks for the player's level, for at least one format that could appear, and for ads being
  // allowed now, as there is otherwise nothing to offer relief from. The mark of having seen it
  // counts only while adWaterfallOn is false; when it is true the popup may come again.
  return MetaGame().supportAdsControl() &&
         GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(),
                                        App::getGameEcon()->adsControlPopupLevel) &&
         (Rules().InterstitialEnabled() || Rules().BannerEnabled()) && AdsAllowed() &&
         (adWaterfallOn || !Prefs::HasKey(Pref_SeenAdsControl)) &&
         Gameplay().ShowAdsControlPopupAutomatically();
}

void AdsUIController::SawAdsControl() {
  Prefs::SetInt(Pref_SeenAdsControl, 1);
}

bool AdsUIController::CanShowFreeHintPopup() const {
  const int level = App::getGameEcon()->freeHintPopupLevel;
  // Worked out in full before the decision, so that the log line can show each value and not just
  // the first that failed.
  const bool inGame = SceneDictator::IsInGameScene(),
             reached = GameEcon::IsEnabledAndLevelMet(MetaGame().PlayerLevel(), level),
             neverPaid = App::Player()->total_purchased <= 0,
             unseen = !Prefs::HasKey(Pref_SeenFreeHint),
             belowCap = !Rules().rewardVideoCapReached();
  if (CompanyDevices::CompanyDevice())
    Log::Info(Format("CanShowFreeHintPopup lvl:{0} v:{1} {2} {3} {4} {5}", level, inGame, reached,
                     neverPaid, unseen, belowCap));
  // It comes only once, so not while its button could do nothing.
  return inGame && reached && neverPaid && unseen && belowCap && VideoAdsAllowed() &&
         NetworkConnectivityPinger::Connected();
}

void AdsUIController::SawFreeHint() {
  Prefs::SetInt(Pref_SeenFreeHint, 1);
}

// ---- offers after a level ----

static bool IsPayer() {
  // Having paid is judged in two ways: by the total on this record, or by the exclusion that
  // applies to purchasers known from the network.
  return App::Player()->total_purchased > 0 || App::Player()->networkPurchaserExcludedFromAds();
}

bool AdsUIController::CanShowPostLevelOffer() const {
  const GameEcon& econ = *App::getGameEcon();
  // Drawn anew at each call, so the answer may change within one level. With limits of 3 and 6 and
  // the last offer at level 20, it is no at 22, yes from 26 on, and left to chance between.
  const int distance =
      Random().FromTo(econ.postLevelRewardedVideo_minLevels, econ.postLevelRewardedVideo_maxLevels);
  return App::Player()->level() >= Prefs::GetInt(Pref_SeenPostLevelOffer) + distance;
}

bool AdsUIController::CanShowPostLevelRewardedVideo(int playerLevel) const {
  return GameEcon::IsEnabledAndLevelMet(playerLevel,
                                        App::getGameEcon()->postLevelRewardedVideo_Level) &&
         !IsPayer() && VideoAdsAllowed() && NetworkConnectivityPinger::Connected();
}

// Ignores the level passed in and uses the player's own.
bool AdsUIController::CanShowPostLevelAdsControlOffer(int) const {
  const auto* const tickets = WGSubscriptionManager::Instance();
  if (tickets && tickets->hasSubscription(SubScriptionType::GOLDEN_TICKET)) return false;
  const Player& player = *App::Player();
  const AdsManager* const ads = AdsManager::Instance();
  if (!ads || !ads->AnyAdsLevelReached()) return false;  // there are none to be rid of
  // A start of 0 or more means that levels without ads were already granted and not yet cleared,
  // so they are not offered a second time.
  return !player.RemovedAds() && AdsManager::noAdsStartLevel() < 0 && VideoAdsAllowed() &&
         !IsPayer() &&
         GameEcon::IsEnabledAndLevelMet(player.level(),
                                        App::getGameEcon()->postLevelAdsControl_minLvl);
}

void AdsUIController::SawPostLevelOffer() {
  // Keeps the level and not just a mark, because CanShowPostLevelOffer counts its distance from
  // here.
  Prefs::SetInt(Pref_SeenPostLevelOffer, App::Player()->level());
}

// ---- for tutorials ----

SceneObject* AdsUIController::HintButtonGroup() const {
  // This and the getters below give null when there is no gameplay controller, so a tutorial has
  // to test the result before pointing at it.
  return gameplayController ? gameplayController->hintButtonGroup.get() : nullptr;
}

SceneObject* AdsUIController::MegaHintButtonGroup() const {
  return gameplayController ? gameplayController->megaHintButtonGroup.get() : nullptr;
}

SceneObject* AdsUIController::PickerHintButtonGroup() const {
  return gameplayController ? gameplayController->pickerHintButtonGroup.get() : nullptr;
}

SceneObject* AdsUIController::FreeHintButtonGroup() const {
  // The free hint is the button for a rewarded video, the same one that the gameplay controller
  // holds as incentivizedButton.
  return gameplayController ? gameplayController->incentivizedButton.get() : nullptr;
}

SceneObject* AdsUIController::ShuffleButtonGroup() const {
  return gameplayController ? gameplayController->ShuffleButtonGroup() : nullptr;
}
