/*
 * Runs the whole tracking component and reads back what each service wrote to the tracking file.
 * Start creates the component, initializes it and lets two frames pass; from then on an event
 * given to App::Tracker comes out at Amplitude, Firebase and Adjust, each with its own rules. Sent
 * and Events return the lines since the last call for the same service, so a call with an unused
 * result skips older lines. What the start depends on, such as tokens or the state of Firebase,
 * has to be set before Start.
 */
#include "app/AppConfigs.h"
#include "app/player/Player.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "net/tracking/Events.h"
#include "net/tracking/TrackingComponent.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "net/tracking/plugins/AmplitudePlugin.h"
#include "net/tracking/plugins/WebGLTrackingComponent.h"
#include "platform/Analytics.h"
#include "platform/Attribution.h"
#include "platform/Device.h"
#include "platform/PluginObserver.h"
#include "tests/net/tracking/TrackingTest.h"

using Intent = TrackingComponent::AppPauseIntent;

class TrackingComponentTest : public TrackingTest {
 protected:
  // Destroys the component while the rest of the fixture still exists.
  void TearDown() override { component_.reset(); }
  // Not part of SetUp, because some tests must prepare settings or track events first.
  void Start() {
    component_ = std::make_unique<TrackingComponent>("Lexomire", "NativeCallbacks");
    component_->initializeOnMainThread();
    Frames(2);
  }

  std::unique_ptr<TrackingComponent> component_;
};

TEST_F(TrackingComponentTest, ReportsSessionsWithTheirReason) {
  // No component exists yet, so this event is kept. It comes out after the identify line and ahead
  // of the first Start Session.
  App::Tracker()->track(Events::WG_LEVEL_START, "n", 1);
  Start();
  // The 1234.6 seconds are reported rounded and with a thousands separator, as 1,235.
  Clock::Advance(TimeSpan::FromSeconds(1234.6));
  // The intent explains the pause that follows. End Session carries it; after the return the
  // current intent is None again and Ads has become the last one.
  TrackingComponent::SetCurrentIntent(Intent::Ads);
  component_->onApplicationPause(true);
  component_->onApplicationPause(false);

  const std::vector<Json> sent = Sent("Amplitude");
  ASSERT_EQ(sent.size(), 6u);  // started, identified, four events
  EXPECT_TRUE(sent[1].Has("identify"));
  EXPECT_EQ(sent[2]["event"].Text(), "Level Start");  // from before the start
  EXPECT_EQ(sent[2]["player"]["Bucket"].Text(), App::Player()->playerBucket);
  EXPECT_EQ(sent[3]["event"].Text(), "Start Session");
  EXPECT_EQ(sent[3]["properties"]["login_trigger"].Text(), "Organic");
  EXPECT_EQ(sent[4]["event"].Text(), "End Session");
  const Json& end = sent[4]["properties"];
  EXPECT_EQ(end["Session Duration"].Text(), "1,235");
  EXPECT_EQ(end["Intent"].Text(), "Ads");
  EXPECT_TRUE(end["Minimize App"].Bool());
  EXPECT_EQ(sent[5]["event"].Text(), "Start Session");

  EXPECT_EQ(TrackingComponent::CurrentIntent(), Intent::None);
  EXPECT_EQ(TrackingComponent::LastIntent(), Intent::Ads);
}

// At file level, so that the lambda below can read it without a capture and each case can change
// the answer.
static std::string referral;

TEST_F(TrackingComponentTest, NamesWhatBroughtThePlayer) {
  Start();
  auto& answer = TrackingComponent::hooks().moreGamesReferral.answer;
  // The hook is reached through a static function and would keep this answer after the test, so
  // the former one is put back at the end.
  const auto before = std::exchange(answer, [] { return referral; });
  const struct {
    const char *deeplink, *notification, *referral, *trigger, *value;
  } kCases[] = {
      {"Show_Hint", "bonus", "", "Push_Notification", "bonus"},
      {"Show_Hint", "", "x_networkbonus_1", "Deeplink", "Show_Hint"},
      {"", "", "x_networkbonus_1", "MoreGames", "_1"},
      {"", "", "networkbonus_1gameoftheweek_2", "GameOfTheWeek", "_2"},
      {"", "", "friend", "Organic", ""},
  };
  for (const auto& c : kCases) {
    referral = c.referral;
    // Skips the lines of the start and of earlier cases, so that the first line below is this
    // login.
    Sent("Amplitude");
    TrackingComponent::TrackLogin(c.deeplink, c.notification);
    const Json login = Sent("Amplitude")[0]["properties"];
    EXPECT_EQ(login["login_trigger"].Text(), c.trigger);
    EXPECT_EQ(login["login_trigger_value"].Text(), c.value);
  }
  answer = before;
}

TEST_F(TrackingComponentTest, FeedsMilestonesToBothCountingServices) {
  Start();
  App::Tracker()->track(Events::RETENTION_D7);
  App::Tracker()->track("level_100");
  // Not a milestone, so it must be missing from both lists below.
  App::Tracker()->track(Events::WG_LEVEL_START);
  EXPECT_EQ(Events("Firebase"), "retention_d7, level_100");
  EXPECT_EQ(Events("Adjust"), "retention_d7, level_100");
}

TEST_F(TrackingComponentTest, GoesOnWithoutAServiceThatFails) {
  // Has to be set before Start, which is when Firebase is found unusable. Adjust must still get
  // its events.
  MobileAnalytics::status = MobileAnalytics::Status::UpdateRequired;
  Start();
  App::Tracker()->track(Events::RETENTION_D7);
  EXPECT_EQ(Events("Firebase"), "");
  EXPECT_EQ(Events("Adjust"), "retention_d7");
  EXPECT_TRUE(Logged("Could not resolve all Firebase dependencies: UpdateRequired"));

  const auto status = PluginObserverManager::Status(PluginObserverManager::ObserverType::Tracker);
  EXPECT_EQ(status.at("Firebase"), "Not initialized!");
  EXPECT_EQ(status.at("Adjust"), "Plugin initialized. Event Tracking is working correctly. ");
}

TEST_F(TrackingComponentTest, AttributionCountsByToken) {
  // The first token of a name stays, so sound_on keeps abc123 and "again" is only logged. The word
  // "token" is the default and counts as none, which leaves sound_off untracked.
  App::Configuration()->adjustConfig->tokens = {
      {"sound_on", "abc123"}, {"sound_off", "token"}, {"sound_on", "again"}, {"revenue_iap", "r1"}};
  Start();
  EXPECT_TRUE(Logged("sound_on's token was already added before!"));
  EXPECT_TRUE(Logged("Token for sound_off is the default one. Not Adding."));

  Device::facts().model = "Pixel 7 Pro";
  App::Tracker()->track(Events::SOUND_ON);
  App::Tracker()->track(Events::SOUND_OFF);
  App::Tracker()->trackCharge("4.99", Json::EmptyObject());
  const std::vector<Json> sent = Sent("Adjust");
  // One line from the start, then sound_on and the charge; sound_off leaves none.
  ASSERT_EQ(sent.size(), 3u);
  EXPECT_EQ(sent[1]["event"].Text(), "abc123");
  // The brand is the first word of the model, and the spaces in the model are percent-encoded.
  EXPECT_EQ(sent[1]["properties"].Write(), R"({"brand":"Pixel","model":"Pixel%207%20Pro"})");
  EXPECT_EQ(sent[2]["event"].Text(), "r1");
  EXPECT_EQ(sent[2]["revenue"].Text(), "4.99");
  EXPECT_TRUE(Logged("sound_off has no token for Adjust, not tracking."));
}

// At file level because the static step that writes to it outlasts the test.
static std::string openedLink;

TEST_F(TrackingComponentTest, RemembersWhereTheInstallCameFrom) {
  Start();
  Attribution::Report({.campaign = "spring", .clickLabel = "FRIEND7"});
  // This report has no click label. The campaign is replaced, but the label of the first report
  // must remain.
  Attribution::Report({.campaign = "summer"});
  EXPECT_EQ(AdjustPlugin::Attribution_campaign, "summer");
  EXPECT_EQ(AdjustPlugin::clickLabelInstall, "FRIEND7");

  static const Step open(kAllGames, AdjustPlugin::DeeplinkArrived(), 0,
                         [](const std::string& url) { openedLink = url; });
  Attribution::ReportDeeplink("game://invite");
  EXPECT_EQ(openedLink, "game://invite");
}

TEST_F(TrackingComponentTest, ABrowserTracksEachReturnAsALogin) {
  WebGLTrackingComponent browser("Lexomire", "NativeCallbacks");
  browser.initializeOnMainThread();
  browser.onApplicationPause(true);
  browser.onApplicationPause(false);
  EXPECT_EQ(Events("Amplitude"), "Start Session, End Session, Start Session");
}
