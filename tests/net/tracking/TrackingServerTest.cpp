// What tracking has to do with the game server.

#include "app/App.h"
#include "engine/data/Clock.h"
#include "engine/scene/SceneObject.h"
#include "net/JsonApiRequester.h"
#include "net/ServerHandler.h"
#include "net/tracking/TrackerManager.h"
#include "net/tracking/TrackingComponent.h"
#include "net/tracking/WGTimelineTracker.h"
#include "tests/net/tracking/TrackingTest.h"
#include "tests/support/GameTest.h"

class TrackingServerTest : public GameTest {
 protected:
  // The server runs before a test body starts, so the tests can queue answers and look at requests
  // at once.
  TrackingServerTest() { StartServer(LocalServer::kBlank); }
};

TEST_F(TrackingServerTest, NothingIsTrackedOnceTheServerForbidsIt) {
  const auto tracker = std::make_shared<NotingTracker>();
  tracker->AddEvent("Level Up");
  App::Tracker()->addTracker(tracker);
  TrackingComponent::FinishInitializing();
  App::Tracker()->track("Level Up");
  EXPECT_EQ(tracker->Take(), "Level Up{} ");

  server().Next(R"({"merge": {"no_server_data": true}})");
  ServerHandler::Instance()->RequestDataFlush();
  // The ban comes with the server's answer some time after the request, so the test has to wait
  // for it before it tracks again.
  ASSERT_TRUE(Until([] { return !ServerHandler::AllowServerConnection(); }));
  App::Tracker()->track("Level Up");
  App::Tracker()->superProperty("Bucket", "A");
  // The ban stops events, but a super property still gets through.
  EXPECT_EQ(tracker->Take(), "Bucket=A ");
}

TEST_F(TrackingServerTest, SendsTheStepsOfALevel) {
  auto* timeline = SceneObject::Make("Timeline")->Add<WGTimelineTracker>();
  timeline->deviceId = "me";
  timeline->apiRequester = std::make_shared<JsonApiRequester>(server().Url());
  const auto play = [&] {
    timeline->LevelStarted("ACT", "ACT|CAT", GameModeForTracking::DailyChallenge, "en");
    // Reported as 1500: t_seconds and seconds hold milliseconds, and the rest of 0.9 is cut off.
    Clock::Advance(TimeSpan::FromSeconds(1.5009));
    timeline->WordSpelled("ACT");
  };
  play();
  // Gives a request that should not exist some frames to show up.
  Frames(5);
  EXPECT_TRUE(server().Requests().empty());  // until a scene switches it on

  timeline->recording = true;
  play();
  // One request for the start of the level and one for the word. The steps played while recording
  // was off are not sent later.
  ASSERT_TRUE(Until([&] { return server().Requests().size() == 2; }));
  Json step;  // requests overtake each other
  for (const Json& request : JsonOf(server().Ask("GET", "/local/requests").body)) {
    if (request["body"]["type"].Text() == "SpellWord") step = request["body"];
  }
  EXPECT_EQ(step["game_mode"].Text(), "DailyChallenge");
  EXPECT_EQ(step["event_data"].Write(),
            R"({"l_index":1,"l_word":"ACT","l_words":"ACT|CAT","t_seconds":1500,)"
            R"("is_level_word":true,"seconds":1500,"word":"ACT"})");
  EXPECT_FALSE(timeline->ShouldFlush());

  // Left in the middle: reported when the game starts again a day later.
  for (const double hours : {23, 2}) {
    Clock::Advance(TimeSpan::FromHours(hours));
    timeline->LoadData();
  }
  ASSERT_TRUE(Until([&] { return server().Requests().size() == 3; }));
  EXPECT_EQ(server().LastBody("/")["type"].Text(), "Dropoff");
  // The result is ignored on purpose, because the message may or may not have arrived.
  Logged("WebException: 404");  // this server has no timeline; it may have said so by now
}
