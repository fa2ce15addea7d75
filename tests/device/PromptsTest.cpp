// The requests to rate and to update.

#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/support/DateTimeCheat.h"
#include "app/support/KnobsModel.h"
#include "device/review/WGReviewManager.h"
#include "device/review/WGReviewPopup.h"
#include "device/update/UpdatePrompt.h"
#include "economy/ads/AdsManager.h"
#include "platform/Device.h"
#include "platform/outside/InAppReview.h"
#include "tests/device/DeviceTest.h"

using Reviews = WGReviewManager;

class ReviewTest : public DeviceTest {
 protected:
  // The wait lets the popup finish opening before a test taps on it.
  void Ask() {
    WGWindowManager::Instance()->ShowPanelryMonolith<WGReviewPopup>();
    Wait(0.6);
  }
  void Give(int stars) {
    Ask();
    Tap(Concat("Star", stars));
    Tap("Submit");
    Wait(0.3);
  }
  void Leave(std::string_view button) {
    Tap(button);
    Do("gone WGReviewPopup");
  }
  // Rounded to the nearest whole day, so the moments that pass between the answer and the question
  // do not turn 21 days into 20.
  static long DaysToWait() {
    return std::lround((Reviews::NextReviewTime() - DateTimeCheat::ServerNow()).totalDays());
  }
  // Of each report since the last time: "4 Other".
  std::string Reported() {
    std::vector<std::string> reports;
    for (const Json& line : Lines("tracked Review Prompt")) {
      const Json& facts = line["properties"];
      // Without a feedback the joined text ends in a space, which Trim removes: "5" and not "5 ".
      reports.push_back(Trim(Concat(facts["Rating"], " ", facts["Feedback"].Text())));
    }
    return Join(reports, ", ");
  }
};

TEST_F(ReviewTest, IsDueAtItsLevelOrAWeekAfterALateStart) {
  Arrive();
  EXPECT_FALSE(Reviews::CanShow());
  App::Player()->SetLevel(15);
  EXPECT_TRUE(Reviews::CanShow());
  EXPECT_FALSE(Reviews::Instance()->CheckAvailable()) << "offline";
  // The ten skipped levels are added to the 15 at which the request is due, so 24 is still too
  // early and 25 is not.
  App::Player()->properties->AdvancedSkipLevel = 10;
  for (const int level : {24, 25}) {
    App::Player()->SetLevel(level);
    EXPECT_EQ(Reviews::IsDelayedUntilLaterLevel(), level == 24);
  }

  StartOver();
  // Set before the start, so this player begins beyond the level at which the request is due and
  // waits by the calendar instead. Six days are too few; another 25 hours make a little more than
  // seven.
  App::Player()->SetLevel(20);
  Arrive();
  Do("clock +6d");
  EXPECT_FALSE(Reviews::CanShow());
  Do("clock +25h");
  EXPECT_TRUE(Reviews::CanShow());
}

TEST_F(ReviewTest, EachAnswerHasItsWaitAndIsReportedOnce) {
  Arrive();
  Ask();
  Does("tap Submit");
  EXPECT_TRUE(Sees("Star1")) << "no star, no answer";
  Do("key Back");
  Do("key Back");
  Do("gone WGReviewPopup");
  // Leaving without a star takes the back key twice and is reported with the rating -1.
  EXPECT_EQ(Reported(), "-1 None");
  EXPECT_EQ(DaysToWait(), 1);
  EXPECT_TRUE(Reviews::DeclinedReview());

  // From one to four stars the wait gets three days shorter with each star, 21 down to 12; five
  // stars have 16.
  for (const auto& [stars, days] : {std::pair(1, 21), {2, 18}, {3, 15}, {4, 12}, {5, 16}}) {
    Give(stars);
    Leave("Close");
    EXPECT_EQ(DaysToWait(), days);
    // Five stars are reported without a reason. The others, closed before a reason was chosen,
    // leave no report.
    EXPECT_EQ(Reported(), stars == 5 ? "5" : "");
  }
  EXPECT_FALSE(Reviews::DeclinedReview());
}

TEST_F(ReviewTest, FiveStarsLeadToTheStoreAndPayOnce) {
  Arrive();
  // The sheet fails, then shows, and is not shown a second time.
  for (const std::string_view opens : {"store", "review", "store"}) {
    const Decimal before = App::Player()->credits();
    Give(5);
    // In the first round nothing has been logged yet, so the sheet is made to fail and the store
    // opens instead. That failure leaves the log line which lets the second round succeed.
    if (!Logged("LaunchAppReview")) InAppReview::nextError = InAppReview::Error::ErrorLaunchingFlow;
    Tap("Share");
    Tap("Collect");
    // A second tap and the back key try to collect once more; the credits below may have grown by
    // one reward only.
    Does("tap Collect");
    Do("key Back");
    Do("gone WGReviewPopup");
    EXPECT_EQ(Opened()["kind"].Text(), opens);
    EXPECT_EQ(App::Player()->credits(), before + App::getGameEcon()->ratingReward);
  }
  // With a reward of zero the comparisons above would hold even if nothing were paid.
  EXPECT_GT(App::getGameEcon()->ratingReward, 0);
}

TEST_F(ReviewTest, FewerStarsAreAskedWhy) {
  Arrive();
  // The last pause from ads ended a month ago. The gift must therefore count its three days from
  // now and not from that old end.
  AdsManager::Instance()->SetAdsWatchedCooldownEnd(DateTimeCheat::ServerNow().AddDays(-30));
  Give(3);
  Tap("TooManyAds");
  EXPECT_EQ(Text("NoAdsGift/Text"), "We’d like to give you 3 days with no ads on us!");
  Leave("Fine");
  EXPECT_NEAR((AdsManager::AdsCooldownEnd() - DateTimeCheat::ServerNow()).totalDays(), 3, 0.01);

  // After a purchase the complaint about ads is no longer offered.
  App::Player()->num_purchase = 1;
  Give(2);
  EXPECT_FALSE(Sees("TooManyAds"));
  Tap("Other");
  EXPECT_EQ(Opened()["kind"].Text(), "support");
  Leave("Continue");

  Give(4);
  // This reason leads on to the subscription popup once the answer has been closed.
  Tap("NotEnoughCoins");
  Leave("Fine");
  Do("until WGSubscriptionPopup");
  EXPECT_EQ(Reported(), "3 Too Many Ads, 2 Other, 4 Not enough Coins");
}

TEST_F(ReviewTest, SomeGamesAskLessAndReportAtOnce) {
  Choose(GameId::Timberlyn);
  Arrive();
  Give(2);
  Leave("Decline");
  Give(4);
  Leave("Continue");
  Give(5);
  Tap("Share");
  Leave("Collect");
  // A low rating is reported here with "None" for its reason, where the other game above waits for
  // one.
  EXPECT_EQ(Reported(), "2 None, 4 None, 5");
  EXPECT_EQ(DaysToWait(), 16) << "closing is no second answer";
}

class UpdateTest : public DeviceTest {
 protected:
  // Whether the popup comes; it is closed again.
  bool Asks(std::string_view version) {
    // Hands over the version as the server's setting would, and gives the popup half a second to
    // appear.
    UpdatePrompt::Init(Json().Set("android_version_code", version));
    Wait(0.5);
    const bool asks = Sees("WGUpdatePromptPopup");
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(0.5);
    return asks;
  }
};

TEST_F(UpdateTest, AsksOnceForEachNewerVersion) {
  Arrive();
  Device::facts().clientVersion = "120";
  // The rows run in order, because a version that has been asked about is remembered. With 120
  // installed, 124 does not ask but 125 does, once. A version marked skip stays silent. A forced
  // one asks again each time, but not when it is the installed version.
  const std::pair<const char*, bool> steps[] = {
      {"124", false},      {"125", true},       {"125", false},      {"126 skip", false},
      {"119", false},      {"120", false},      {"", false},         {"1205", true},
      {"127 force", true}, {"127 force", true}, {"120 force", false}};
  for (const auto& [version, asks] : steps) EXPECT_EQ(Asks(version), asks) << version;

  // Versions with dots are compared as well, and there a step of one in the last part is enough.
  Device::facts().clientVersion = "1.0.2";
  EXPECT_FALSE(Asks("1.0.1"));
  EXPECT_TRUE(Asks("1.0.3"));
}

TEST_F(UpdateTest, AForcedOneStaysAndOpensOnlyStores) {
  StartServer();
  Arrive();
  // This address leads to no store, so the button opens the game's own store page instead.
  Do(R"(knob update_prompt.android_url "file:///bin/sh")");
  Do(R"(knob update_prompt.android_version_code "2.0 force")");
  Tap("Update");
  EXPECT_EQ(Opened()["url"].Text(), "market://details?id=games.lexomire");
  Do("key Back");
  Wait(0.5);
  EXPECT_TRUE(Sees("Update"));
  EXPECT_FALSE(Sees("Close"));
}

TEST_F(UpdateTest, OneThatCameBeforeAnySceneIsNotLost) {
  UpdatePrompt::DebugResetPlayerStatsVersion();
  const Json knobs = Json().Set("android_version_code", "2.0");
  KnobsModel::Set("update_prompt", knobs);
  // The component exists for this line only and there is no scene to show anything in, so the
  // request has to be kept elsewhere until the game has started.
  UpdatePromptComponent("", "").onInitialServerUpdate();
  Start();
  Tap("WGUpdatePromptPopup/Card/Close");
}

TEST_F(UpdateTest, OneThatComesDuringALevelWaitsForItsEnd) {
  StartServer();
  Arrive();
  Enter(SceneType::Game);
  Do(R"(knob update_prompt.android_version_code "2.0")");
  Wait(1);
  EXPECT_FALSE(Sees("WGUpdatePromptPopup"));
  Enter(SceneType::Lobby);
  // The tap is the check: it can only succeed if the popup that was held back has now come.
  Tap("WGUpdatePromptPopup/Card/Close");
}
