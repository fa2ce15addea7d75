// Videos, banner and interstitials, and the ways out of them.

#include "app/GameTypes.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "economy/ads/AdsHooks.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/ads/popups/WGAdsControlPopup.h"
#include "economy/ads/popups/WGIncentivizedPopup.h"
#include "economy/ads/popups/WGRewardedVideoPopup.h"
#include "economy/ads/popups/WGRewardedVideoUI.h"
#include "economy/store/WGStoreProxy.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "tests/economy/EconomyTest.h"
#include "ui/audio/WGSoundController.h"
#include "ui/windows/Doors.h"
#include "ui/windows/WGFlyoutManager.h"
#include "words/behaviours/LXQBehaviors.h"

namespace {

using enum VideoOutcome;
using testing::HasSubstr;

// The balance is noted after the start and once a video is loaded, so Gained() counts from there.
// Tests either call Watch(), which goes past the popups to RewardedVideo, or open a popup and
// press its buttons with TapWatch().
class AdsTest : public EconomyTest {
 protected:
  AdsTest() {
    Begin();
    AwaitVideo();
    before_ = Coins();
  }
  void AwaitVideo() {
    ASSERT_TRUE(Until([] { return ApplovinMaxPlugin::Instance()->IsVideoAvailable(); }));
  }
  // Shows one video without a popup and returns the outcome. The callbacks write to the local
  // heard, so the answer must come within the 0.6 seconds before the return; if none came, at(0)
  // throws. paid_ adds up over the calls in a test, while explained_ tells of the last one alone.
  VideoOutcome Watch(std::string_view ad = "watched",
                     VideoRequest::Rules rules = VideoRequest::kDailyCap) {
    AwaitVideo();
    Do(Concat("ad ", ad));
    std::vector<VideoOutcome> heard;
    RewardedVideo::Show({.pay = [this] { ++paid_; },
                         .told = {root_, [&](VideoOutcome outcome) { heard.push_back(outcome); }},
                         .rules = rules});
    Wait(0.6);
    EXPECT_EQ(heard.size(), 1u) << ad;
    explained_ = Sees(kExplained);
    if (explained_) Tap(kExplained);
    return heard.at(0);
  }
  void TapWatch(std::string_view ad, std::string_view button = "Watch") {
    AwaitVideo();
    Do(Concat("ad ", ad));
    Tap(button);
    Settle();
    Wait(0.5);
  }
  void EnterLevel() {
    Enter(SceneType::Game);
    Tap("\"GOT IT\"");  // the first challenge word is explained
  }
  int Gained() const { return Coins() - before_; }

  static constexpr std::string_view kExplained = "\"TRY AGAIN LATER\"";
  int paid_ = 0, before_ = 0;
  bool explained_ = false;
};

// ---- videos ----

TEST_F(AdsTest, OnlyAWatchedVideoPaysAndTheSoundComesBack) {
  // The watched video must come last, because paid_ is not set back between rounds. It stays 0 for
  // the three that bring nothing and becomes 1 with the fourth, which is what comparing it with a
  // bool needs.
  for (const auto& [ad, outcome] : {std::pair{"skipped", ClosedEarly},
                                    {"none", Unavailable},
                                    {"fails", Unavailable},
                                    {"watched", Watched}}) {
    EXPECT_EQ(Watch(ad), outcome) << ad;
    EXPECT_EQ(paid_, outcome == Watched) << ad;
    EXPECT_EQ(explained_, outcome == Unavailable) << ad;
    EXPECT_FALSE(WGSoundController::IsMuted()) << ad;
  }
}

TEST_F(AdsTest, TrackingTellsOfTheCap) {
  Do(R"(knob ad_display.video_ads {"enabled": true, "level": 13, "ad_cap": {"no_p": 1}})");
  StartAgain();
  // With a cap of 1 the first round reports false and then uses the cap up, so the second reports
  // true.
  for (const bool reached : {false, true}) {
    Json facts;
    AmplitudePluginHelper::InjectFeatureGlobals("Level Start", facts);
    EXPECT_EQ(facts["Ad Cap Reached"], Json(reached));
    Watch();
  }
}

TEST_F(AdsTest, TheCapOutlivesARestartAndEndsAtSeven) {
  Do(R"(knob ad_display.video_ads {"enabled": true, "level": 13, "ad_cap": {"no_p": 2}})");
  StartAgain();
  Watch();
  Watch();
  StartAgain();
  EXPECT_EQ(Watch(), CapReached);
  EXPECT_EQ(Watch("watched", VideoRequest::kCapExempt), Watched);

  Doors::Open("FreeHint");
  Do("until Watch");
  // The day of the cap turns at 07:00 UTC. From shortly after 12:00 that is a little less than 19
  // hours, hence 18 and some minutes. At 06:59 nothing is offered yet; two minutes later, at
  // 07:01, it is.
  EXPECT_THAT(Text("Watch"), HasSubstr("Next Ad Available in 18:"));
  Do("clock 2027-03-02T06:59:00Z");
  EXPECT_FALSE(RewardedVideo::Offered());
  Do("clock +2m");
  Do("until \"GET FREE COINS\"");
}

TEST_F(AdsTest, AVideoPaysWhoAskedEvenIfThePopupIsGone) {
  // A panel stands by as well, so that the check below can show that it does not take the reward
  // of a video the popup asked for.
  Resources::Make<WGRewardedVideoUI>("economy/ads/RewardedVideoUI", root_);
  Doors::Open("FreeHint");
  Tap("Prompt/Watch");
  Do("until AdCard");
  EXPECT_TRUE(WGSoundController::IsMuted());
  Scenes::FindFirst<WGFreeHintPopup>()->Close(false);
  Do("gone AdCard");
  Wait(1);
  EXPECT_EQ(Gained(), 25);
  EXPECT_FALSE(Sees("RewardedVideoUI/Reward"));
  // The second look, after a restart, shows that the 25 were saved and are not paid again.
  StartAgain();
  EXPECT_EQ(Gained(), 25);
}

TEST_F(AdsTest, ThePopupTellsWhyNothingCameAndGoesOn) {
  Doors::Open("FreeHint");
  TapWatch("skipped");
  EXPECT_THAT(Text("SorryTitle"), HasSubstr("INCOMPLETE"));
  TapWatch("none", "Again");
  EXPECT_THAT(Text("SorryTitle"), HasSubstr("NO VIDEO AVAILABLE"));
  TapWatch("watched", "Again");
  EXPECT_EQ(Text("StatView_Coins_anchored"), Concat(Coins() - 25));  // they are still to come
  Tap("Collect");
  Do("until Watch");
  EXPECT_EQ(Gained(), 25);

  Do("offline on");
  Tap("Watch");
  Do("until SorryTitle");
  EXPECT_THAT(Text("SorryTitle"), HasSubstr("INTERNET REQUIRED"));
  Tap("Again");
  Do("gone WGFreeHintPopup");
}

TEST_F(AdsTest, WhoBreaksOffAVideoForGemsHearsOfGems) {
  MetaGame().ShowPanelryMonolith<WGFreeHintPopup>()->InitWithTag(
      HeyZapAdTag::ad_seen_rewarded_video_gems, "", CurrencyRewardType::Gems);
  TapWatch("skipped");
  EXPECT_THAT(Text("SorryText"), HasSubstr("to receive gems"));
}

TEST_F(AdsTest, AfterTheDailyBonusAVideoBringsMoreOnce) {
  // The flag is static and is set before the popup opens. The offer then shows 50 beside the usual
  // 25 and holds for one video: the first pays 50, the second 25, together 75.
  WGFreeHintPopup::dailyCollected = true;
  MetaGame().ShowPanelryMonolith<WGFreeHintPopup>()->InitWithTag(HeyZapAdTag::rewarded_popup_auto,
                                                                 "test", CurrencyRewardType::Coins);
  Do("until Explanation");
  EXPECT_FALSE(Does("tap Watch")) << "it was meant for what was there before";
  Do("until Watch");
  EXPECT_THAT(Text("Explanation"), HasSubstr("25 50 FREE"));
  for (int video = 0; video < 2; ++video) {
    TapWatch("watched");
    Tap("Collect");
  }
  EXPECT_EQ(Gained(), 50 + 25);
}

// Puts in a gala that adds 10 coins to a video for subscribers. It asks the manager at each call,
// so a ticket bought during a test counts at once. The object is static because the lambda that
// hands out its address captures nothing; the destructor takes the hook away again.
class GalaAdsTest : public AdsTest {
 protected:
  GalaAdsTest() {
    static const struct : AdsHooks::Gala {
      Decimal adCoinReward() const override { return 10; }
      bool IsSubscriptionActive() const override {
        return WGSubscriptionManager::Instance()->hasAnySubscription();
      }
      void showInfo(Action) const override {}
    } gala;
    AdsHooks::Get().gala.answer = []() -> const AdsHooks::Gala* { return &gala; };
  }
  ~GalaAdsTest() override { AdsHooks::Get().gala.answer = nullptr; }

  // Leaves the video's reward uncollected and the purchase started, in the way that pay names.
  // Locked must be seen first, as it shows that the bonus was not yet due when the video ended.
  void BuyTicketAfterVideo(std::string_view pay) {
    AdsUIController::Instance()->TryShowPromptVideo(TrackerPurchasePoints::Game_Hint_OOC, true);
    TapWatch("watched");
    EXPECT_TRUE(Sees("Locked"));
    Tap("Gala/Bonus");
    Do(Concat("pay ", pay));
    Tap("Subscribe");
  }
};

TEST_F(GalaAdsTest, ATicketBoughtAfterTheVideoStillAddsItsBonus) {
  BuyTicketAfterVideo("buy");
  Tap("WGSubscriptionPopup/Reward/Close");
  Do("until Gala");
  EXPECT_FALSE(Sees("Locked"));
  Tap("Collect");
  Do("until Watch");
  EXPECT_EQ(Gained(), 25 + 10);
}

// The bonus must arrive without a tap on Collect, as the game ends before one. The second start
// shows that it is not added again: the gain stays at 35.
TEST_F(GalaAdsTest, SoDoesOneThatArrivesOnlyAfterAKill) {
  BuyTicketAfterVideo("hold");
  Do("until TicketMessage");
  EXPECT_TRUE(Logged("Failed purchase"));
  for (int starts = 0; starts < 2; ++starts) {
    StartAgain();
    EXPECT_TRUE(Until([] { return WGSubscriptionManager::Instance()->hasAnySubscription(); }));
    EXPECT_EQ(Gained(), 25 + 10);
  }
}

// The first video is collected while the purchase is pending; the second is watched but not yet
// collected when it settles. The bonus must reach both, so the gain is 2 * (25 + 10) = 70.
TEST_F(GalaAdsTest, ATicketThatArrivesLateBringsTheBonusOfEachVideo) {
  BuyTicketAfterVideo("pending");
  Do("until TicketMessage");
  WGFlyoutManager::Instance()->CloseCurrentWindow();
  Tap("Collect");
  Do("until Watch");
  TapWatch("watched");
  Do("pay settle");
  EXPECT_TRUE(Until([] { return WGSubscriptionManager::Instance()->hasAnySubscription(); }));
  Tap("Collect");
  Wait(2);
  EXPECT_EQ(Gained(), 2 * (25 + 10));
}

TEST_F(AdsTest, APanelHasItsOwnMessageAndAPopupMayHideItsButton) {
  auto* const panel = Resources::Make<WGRewardedVideoUI>("economy/ads/RewardedVideoUI", nullptr);
  panel->object()->SetWorldPosition({540, 960});
  TapWatch("none");
  EXPECT_THAT(Text("Message/Card/Title"), HasSubstr("UNAVAILABLE"));
  Tap("First");
  TapWatch("watched");
  Tap("Collect");
  Do("until Watch");
  EXPECT_EQ(Gained(), 25);
  // The panel has a Watch button too, which the check for a hidden one would find if it stayed.
  panel->object()->Destroy();

  ApplovinMaxPlugin::Instance()->Hack_NoVideoAdsAvailable();
  MetaGame().ShowPanelryMonolith<WGIncentivizedPopup>();
  Do("until WGIncentivizedPopup");
  EXPECT_FALSE(Sees("Watch"));
  ApplovinMaxPlugin::Instance()->Hack_NoVideoAdsAvailable();
  Do("until Watch");
}

struct PaysInGems : LXQMetaGameBehavior {
  int RewardedVideoGemReward() const override { return 15; }
  bool GemsUnlocked() const override { return true; }
};

TEST_F(AdsTest, WhoIsLowOnGemsGetsGems) {
  static const GameTypes::Entry paysInGems({
      .id = GameId::Chainwick,
      .gameplayBehavior = GameTypes::Make<GameplayBehavior, LXQGameplayBehavior>,
      .metaGameBehavior = GameTypes::Make<MetaGameBehavior, PaysInGems>,
      .hackBehavior = GameTypes::Make<HackBehavior, LXQHackBehavior>,
  });
  // The fixture has already begun once, so Begin() runs again after the choice and the balances
  // are taken anew; before_ belongs to the earlier start.
  Choose(GameId::Chainwick);
  Begin();
  const int gems = player().gems(), coins = Coins();
  auto* const popup = Resources::Make<WGRewardedVideoPopup>("economy/ads/gemsPopup", nullptr);
  popup->InitAsLowGems(true);
  TapWatch("watched", "WatchForGems");
  Tap("Collect");
  Do("until Prompt/Watch");
  EXPECT_EQ(player().gems(), gems + 15);
  EXPECT_EQ(Coins(), coins);
}

TEST_F(AdsTest, WhoLacksGemsIsOfferedNoCoins) {
  // Gems come first because the popup that follows the credits round is not closed here and would
  // be seen in the next one.
  for (const CurrencyType lacking : {CurrencyType::gems, CurrencyType::credits}) {
    WGStoreProxy::Open(TrackerPurchasePoints::Club_Contribute_OOG, {.outOf = lacking});
    Do("until CloseStore");
    Wait(0.5);
    Tap("CloseStore");
    Wait(1.5);
    EXPECT_EQ(Sees("WGFreeHintPopup"), lacking == CurrencyType::credits);
  }
}

TEST_F(AdsTest, FromTheStoreOfAdControlThePlayerComesBackToWhereHeWas) {
  // back belongs to the visit, own to the popup. Neither may be called while the store is open,
  // and each must be called once after it closes.
  int own = 0, back = 0;
  Doors::Open("WGAdsControlPopup", {.from = Visit::Settings, .back = [&] { ++back; }});
  Do("until WGAdsControlPopup");
  Scenes::FindFirst<WGAdsControlPopup>()->Action_OnClose = [&] { ++own; };
  Tap("More/Store");
  Do("until CloseStore");
  Wait(1);
  EXPECT_EQ(own + back, 0) << "not above the store";
  Tap("CloseStore");
  Wait(1.5);
  EXPECT_EQ(own, 1);
  EXPECT_EQ(back, 1);
}

TEST_F(AdsTest, AdControlThatCameByItselfIsSeenBeforeItsStoreIsClosed) {
  // Begin() has set this key, so it must go first; otherwise the check at the end would pass
  // without the popup having done anything.
  Prefs::DeleteKey("seen_adscontrol");
  WGAdsControlPopup::Open(HeyZapAdTag::rewarded_ads_control_auto);
  Do("until WGAdsControlPopup");
  Tap("More/Store");
  Do("until CloseStore");
  Wait(1);
  EXPECT_TRUE(Prefs::HasKey("seen_adscontrol")) << "a game that ends here would show it again";
}

// ---- banner and interstitials ----

TEST_F(AdsTest, TheBannerKeepsToTheLevelAndAwayFromTheStore) {
  EXPECT_FALSE(Sees("AdBanner"));
  EnterLevel();
  Do("until AdBanner");
  EXPECT_GT(AdsUIController::Instance()->GetBannerAdHeight(), 150);
  Doors::Open("WGStoreProxy");
  Do("gone AdBanner");
  Tap("CloseStore");
  Do("until AdBanner");
}

TEST_F(AdsTest, WhoHasBoughtTheAdsAwayGetsTheBannersStripBack) {
  EnterLevel();
  Do("until AdBanner");
  Doors::Open("WGStoreProxy");
  Tap("PackItem_240");
  Do("until Confirm");
  Tap("Confirm");
  Wait(4);
  Tap("CloseStore");
  Wait(1);
  EXPECT_FALSE(Sees("AdBanner"));
  EXPECT_EQ(AdsUIController::Instance()->GetBannerAdHeight(), 0);
}

TEST_F(AdsTest, InterstitialsKeepTheirDistanceAndStayAwayFromAPurchase) {
  EnterLevel();
  // Returns whether the interstitial was granted; the wait lets it end. Asked again right after,
  // the answer is no, and with three more minutes on the clock it is yes.
  const auto show = [this] {
    Do("ad watched");
    const bool shown =
        AdsUIController::Instance()->ShowInterstitial(InterstitialContext::OnLevelComplete);
    Wait(3);
    return shown;
  };
  EXPECT_TRUE(show());
  EXPECT_FALSE(show());
  Do("clock +3m");
  EXPECT_TRUE(show());

  // The first Tracked() empties the list, since reading takes the lines out; the two interstitials
  // shown above would otherwise be counted with this return. The text in after is joined to the
  // command as it is, so it starts with a space.
  const auto shownOnReturn = [this](const std::string& after = "") {
    Tracked("ad_seen_interstitial");
    Do("leave" + after);
    Do("wait 4");
    return Tracked("ad_seen_interstitial").size();
  };
  Do("ad watched");
  EXPECT_EQ(shownOnReturn(), 1u);
  EXPECT_EQ(shownOnReturn(" +9h"), 0u) << "no ad welcomes who comes the next morning";
  WGAdsControlPopup::Open(HeyZapAdTag::rewarded_ads_control_button);
  Tap("Pack/Buy");
  Do("until BillingSheet");
  EXPECT_EQ(shownOnReturn(), 0u);
  EXPECT_EQ(shownOnReturn(), 0u) << "nor the second time";
}

TEST_F(AdsTest, TheBackKeyEndsAnAdAndNotTheLevelThatLoadsBelow) {
  EnterLevel();
  MetaGame().LoadScene(SceneType::Game, false);
  AdsUIController::Instance()->ShowInterstitial(InterstitialContext::OnLevelComplete);
  Wait(2);
  ASSERT_TRUE(Sees("AdCard"));
  Do("key Back");
  Wait(1);
  EXPECT_FALSE(Sees("AdCard"));
  EXPECT_EQ(MetaGame().getActiveSceneType(), SceneType::Game);
}

TEST_F(AdsTest, WhoFollowsAnAdIsRemindedAndNotMetByAnother) {
  const auto reminded = [this] { return Contains(Do("notifications"), "ALMOST THERE"); };
  EnterLevel();
  Tap("BannerLink");
  Settle();
  EXPECT_EQ(Lines("opened store").size(), 1u);
  Do("leave");
  EXPECT_TRUE(reminded());
  Do("wait 1");
  EXPECT_FALSE(reminded());
  // A plain leave is met by an interstitial on return, but not one that began with a tap on an ad.
  EXPECT_FALSE(Sees("AdCard"));
  EXPECT_EQ(player().num_ad_clicks, 1);
}

TEST_F(AdsTest, OnlyWhoLeavesDuringAnAdIsCalledBackFromIt) {
  const auto reminded = [this] { return Contains(Do("notifications"), "ALMOST THERE"); };
  EnterLevel();
  AdsUIController::Instance()->ShowInterstitial(InterstitialContext::OnLevelComplete);
  Wait(2);
  ASSERT_TRUE(Sees("AdCard"));
  Do("leave");
  EXPECT_TRUE(reminded());
  Do("wait 1");
  EXPECT_FALSE(reminded());
  Do("key Back");
  Do("wait 1");
  ASSERT_FALSE(Sees("AdCard"));
  Do("leave");
  EXPECT_FALSE(reminded());
}

TEST_F(AdsTest, AKnobThatCannotBeReadKeepsItsValue) {
  // Each field is read by itself: the level cannot be read and stays at 26, while enabled is taken
  // over as false.
  Do(R"(knob ad_display.banner_ads {"enabled": false, "level": "soon"})");
  EXPECT_FALSE(AdsManager::Instance()->bannerConfig.Enabled);
  EXPECT_EQ(AdsManager::Instance()->bannerConfig.UnlockLevel, 26);
  Logged("soon");
}

// ---- ad control ----

TEST_F(AdsTest, FiveVideosBuyADayWithoutAds) {
  Tap("Menu");
  Tap("\"AD CONTROL\"");
  // Only finished videos count: the skipped one adds nothing, the next makes 1, the missing one
  // adds nothing and the last try makes 2.
  TapWatch("skipped");
  TapWatch("watched", "Sorry/Again");
  TapWatch("none");
  Do("ad watched");
  Tap("\"TRY AGAIN\"");
  Wait(1);
  EXPECT_EQ(Text("Count"), "2/5");

  StartAgain();
  WGAdsControlPopup::Open(HeyZapAdTag::rewarded_ads_control_settings);
  // Three more on top of the 2 kept over the restart make 5, which buys the day and sets the count
  // back to 0.
  for (int video = 0; video < 3; ++video) TapWatch("watched");
  EXPECT_EQ(Text("Count"), "0/5");
  EXPECT_EQ(Tracked("ad_disabled_rewarded").size(), 1u);
  // An hour added beside the running day does not lengthen it. Ads are still off after 23 hours
  // and back after 24; had the two been added up, they would stay off until 25.
  AdsManager::AddNoAdsCooldown(3600);
  Wait(1);
  EXPECT_THAT(Text("Timer/Time"), HasSubstr("23h ")) << "the two run side by side";

  StartAgain();
  Do("clock +23h");
  EXPECT_FALSE(AdsManager::AdsCanShow());
  Do("clock +1h");
  EXPECT_TRUE(AdsManager::AdsCanShow());
}

TEST_F(AdsTest, TheBannerGoesAtOnceThoughVideosOfAnotherDeviceAreLeftOver) {
  EnterLevel();
  ASSERT_TRUE(Sees("BannerLink"));
  // The counts of the devices are added up: 3 + 3 are 6, and this video makes 7. Five of them buy
  // the day, and 2 stay on the count.
  CKeystash::SetJson("wg_ads_watched_count", JsonOf(R"({"phone": 3, "tablet": 3})"));
  WGAdsControlPopup::Open(HeyZapAdTag::rewarded_ads_control_settings);
  TapWatch("watched");
  EXPECT_EQ(Text("Count"), "2/5");
  EXPECT_FALSE(Sees("BannerLink"));
}

TEST_F(AdsTest, AdControlComesBackAfterEachMessageAndSellsItsPack) {
  int closed = 0;
  // The failed tries must not end the visit, so closed stays 0 through both messages and becomes 1
  // with the paid pack.
  WGAdsControlPopup::Open(HeyZapAdTag::rewarded_ads_control_button)->Action_OnClose = [&] {
    ++closed;
  };
  Do("offline on");
  Tap("Pack/Buy");
  Do("until WGMessagePopup");
  EXPECT_THAT(Text("WGMessagePopup/Card/Title"), HasSubstr("INTERNET REQUIRED"));
  Do("offline off");
  Tap("First");
  Do("pay decline");
  Tap("Pack/Buy");
  Do("until WGMessagePopup");
  EXPECT_THAT(Text("WGMessagePopup/Card/Title"), HasSubstr("PURCHASE FAILED"));
  EXPECT_TRUE(Logged("Failed purchase"));
  Tap("First");
  Do("until Pack");
  EXPECT_EQ(Text("Goods"), "850 + NO ADS");
  EXPECT_EQ(closed, 0);

  Do("pay buy");
  Tap("Pack/Buy");
  Do("gone WGAdsControlPopup");
  Wait(0.2);
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(Gained(), 850);
  EXPECT_EQ(PurchasePoint::current, TrackerPurchasePoints::Game_Ads_Control_No_Ads);
  EXPECT_FALSE(AdsManager::ShowAdsControlMenuItem());
  EXPECT_TRUE(RewardedVideo::Offered());
}

TEST_F(AdsTest, AdControlFallsBackToTheNearestPack) {
  // No pack costs 1, so the second price is used. It need not match exactly either: 7.49 leads to
  // the pack at $7.99.
  App::getGameEcon()->NoAdsPackagePriceToUse = 1;
  App::getGameEcon()->fallbackNoAdsPackagePriceToUse = 7.49f;
  WGAdsControlPopup::Open(HeyZapAdTag::unknown);
  Do("until Pack");
  EXPECT_EQ(Text("Pack/Buy"), "$7.99");
  EXPECT_TRUE(Logged("No removeads package found matching price"));
}

}  // namespace
