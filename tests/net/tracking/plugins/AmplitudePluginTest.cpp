/*
 * Checks what the Amplitude and Facebook trackers write for an event and when a knob holds it
 * back. The tests call the trackers directly, without the manager and its lists. In the Amplitude
 * tests Send skips older lines, tracks one event and returns its line. Player properties are
 * written again only when they have changed, so the order of the Send calls matters.
 */
#include "app/player/Player.h"
#include "app/support/KnobsModel.h"
#include "net/tracking/plugins/AmplitudePlugin.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "net/tracking/plugins/FacebookTracker.h"
#include "platform/SocialEvents.h"
#include "tests/net/tracking/TrackingTest.h"

class AmplitudePluginTest : public TrackingTest {
 protected:
  // The line that an event leaves.
  Json Send(Json data = Json::EmptyObject()) {
    Sent("Amplitude");
    plugin_.trackEvent("Level Complete", data);
    const std::vector<Json> lines = Sent("Amplitude");
    // A null Json stands for an event that was held back.
    return lines.empty() ? Json() : lines[0];
  }
  AmplitudePlugin plugin_{"key", "device"};
};

TEST_F(AmplitudePluginTest, TheKnobSwitchesEventsOff) {
  // An empty knob lets events through, and "enabled": false stops them. An event's own entry is
  // its name in lower case with underscores, so level_complete stops Level Complete but not Level
  // End.
  const struct {
    const char *knob, *event;
    bool enabled;
  } kCases[] = {
      {"{}", "Level Complete", true},
      {R"({"enabled": false})", "Level Complete", false},
      {R"({"enabled": true, "level_complete": false})", "Level Complete", false},
      {R"({"enabled": true, "level_complete": false})", "Level End", true},
  };
  EXPECT_TRUE(AmplitudePlugin::TrackingEnabled("Level Complete"));
  for (const auto& c : kCases) {
    KnobsModel::Set("amplitude", Json::Parse(c.knob).value());
    EXPECT_EQ(AmplitudePlugin::TrackingEnabled(c.event), c.enabled) << c.knob << c.event;
  }
  KnobsModel::Set("amplitude", Json::Parse(R"({"enabled": false})").value());
  EXPECT_TRUE(Send().IsNull());
}

TEST_F(AmplitudePluginTest, KnowsThePlayer) {
  App::Player()->SetCredits(120);
  // One click short of an ad whale: 29 gives "False", and the 30 below gives "True".
  App::Player()->num_ad_clicks = 29;
  App::Player()->total_purchased = 250;
  Json line = Send();
  EXPECT_EQ(line["player"]["ad_whale"].Text(), "False");
  // Purchaser is sent as text, while super_whale is a real truth value.
  EXPECT_EQ(line["player"]["purchaser"].kind(), Json::Kind::Text);
  EXPECT_FALSE(line["player"]["super_whale"].Bool(true));
  EXPECT_EQ(line["properties"]["coins"].Text(), "120");

  App::Player()->num_ad_clicks = 30;
  // Coins are filled in from the player's credits only if the event brings none, so this 7 stays.
  line = Send(Json().Set("coins", "7"));
  EXPECT_EQ(line["player"].Write(), R"({"ads_clicked":30,"ad_whale":"True"})");  // what is new
  EXPECT_EQ(line["properties"]["coins"].Text(), "7");
}

TEST_F(AmplitudePluginTest, ReportsAnAccessPointOnce) {
  using enum AmplitudePluginHelper::FeatureAccessPoints;
  AmplitudePluginHelper::lastFeatureAccessPoint = pets_lobby_pets_button;
  EXPECT_EQ(Send()["player"]["Access Point"].Text(), "pets_lobby_pets_button");
  // The first event used the access point up, and the next one says EMPTY.
  EXPECT_EQ(Send()["player"]["Access Point"].Text(), "EMPTY");
  EXPECT_EQ(static_cast<int>(letter_bank_event_leagues_entry), 101);
}

TEST_F(AmplitudePluginTest, ReportsRevenueThatCanBeVerified) {
  Sent("Amplitude");
  // Purchase information that is null, or has an empty signature, leaves no revenue line. The
  // third charge has a signature and is written.
  plugin_.trackCharge("4.99", Json::Parse(R"({"Purchase_Info": null})").value());
  plugin_.trackCharge("4.99", Json::Parse(R"({"Purchase_Info": {"signature": ""}})").value());
  EXPECT_EQ(Sent("Amplitude").size(), 0u);
  plugin_.trackCharge(
      "4.99", Json::Parse(R"({"Purchase_Info": {"signature": "s", "product_id": "p"}})").value());
  EXPECT_EQ(Sent("Amplitude")[0]["revenue"].Text(), "4.99");
}

TEST_F(TrackingTest, TheSocialNetworkHearsUnderItsOwnNames) {
  FacebookTracker tracker;
  Json data;
  data.Set("Level", 7).Set("coins", "3");
  tracker.trackEvent("Current Level", data);
  // Nothing is written until SocialEvents has started.
  EXPECT_EQ(Sent("Facebook").size(), 0u);

  SocialEvents::Start();
  tracker.trackEvent("Current Level", data);
  const Json line = Sent("Facebook")[0];
  EXPECT_EQ(line["event"].Text(), "fb_mobile_level_achieved");
  // The event's own Level stays and is repeated as fb_level, the name the service uses.
  EXPECT_EQ(line["properties"].Write(), R"({"Level":7,"coins":"3","fb_level":7,"level":"1"})");

  // The spins entry stops Free Spins, while Sign Up still passes.
  KnobsModel::Set("facebook", Json::Parse(R"({"onlylogin": false, "spins": false})").value());
  EXPECT_FALSE(FacebookTracker::TrackingEnabled("Free Spins"));
  EXPECT_TRUE(FacebookTracker::TrackingEnabled("Sign Up"));
}
