/*
 * Checks what the game reports about itself: logged errors, requests to the server, loading times
 * and a short history of events. Errors and request records go to the same server path, where the
 * tests count the requests and read the last body. Errors are picked up in frames, so the tests
 * let frames pass after logging.
 */
#include "app/App.h"
#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "engine/scene/Scenes.h"
#include "net/JsonApiRequester.h"
#include "net/reports/ErrorReporter.h"
#include "net/reports/LoadTimer.h"
#include "net/reports/LogStash.h"
#include "net/reports/ServerRequestTracker.h"
#include "tests/support/GameTest.h"

class ReportsTest : public GameTest {
 protected:
  ReportsTest() { StartServer(LocalServer::kBlank); }
  size_t Reports() { return std::ranges::count(server().Requests(), "POST /api/errors"); }
};

TEST_F(ReportsTest, SendsErrorsWithoutRepeatingThem) {
  SceneObject::Make("Reporter")->Add<ErrorReporter>();
  Log::Warning("only a warning");
  Frames(2);
  EXPECT_EQ(Prefs::GetInt("runkit_crashed"), 0);
  for (int i = 0; i < 3; ++i) {
    // Logged on another thread, which has ended before the frame runs. The three errors come from
    // the same line, so they make one report.
    std::thread([] { Log::Error("The store is empty"); }).join();
    Frames(1);
  }
  EXPECT_TRUE(Until([&] { return Reports() == 1; }));
  const Json report = server().LastBody("/api/errors");
  ASSERT_EQ(report["errorLog"].size(), 1u);
  EXPECT_TRUE(
      report["errorLog"][0]["exception"].Text().ends_with("_[Engine 1.1]The store is empty"));
  EXPECT_NE(report["errorLog"][0]["stack"].Text(), "");
  EXPECT_EQ(Prefs::GetInt("runkit_crashed"), 1);

  Frames(30);  // the answer came
  for (int i = 0; i < 9; ++i) Log::Error("Error ", i);
  // Eighteen further errors, first in one burst and then one per frame, bring just four more
  // reports, five with the first.
  for (int i = 0; i < 9; ++i, Frames(1)) Log::Error("Later error ", i);
  EXPECT_TRUE(Until([&] { return Reports() == 5; }));
  int frames = 0;
  // Lets twenty more frames pass, as a sixth report would otherwise come unnoticed.
  Until([&] { return ++frames == 20; });
  EXPECT_EQ(Reports(), 5u) << "no more than five in a run";
  EXPECT_TRUE(Logged("The store is empty"));
  EXPECT_TRUE(Logged("Error "));
  EXPECT_TRUE(Logged("Later error"));
}

TEST_F(ReportsTest, TheSameWordsFromAnotherPlaceAreNews) {
  SceneObject::Make("Reporter")->Add<ErrorReporter>();
  Log::Error("The store is empty");
  // The words are equal but the line is not, and the place counts when repetitions are sorted out.
  Log::Error("The store is empty");
  Frames(1);
  EXPECT_TRUE(Until([&] { return Reports() == 2; }));
  EXPECT_TRUE(Logged("The store is empty"));
}

TEST_F(ReportsTest, AFailedReportIsNoNewError) {
  SceneObject::Make("Reporter")->Add<ErrorReporter>();
  server().Next(R"({"status": 500})");
  Log::Error("Something");
  // The failed report is logged as an error itself. If it became LastError, each failure would
  // cause the next report.
  EXPECT_TRUE(Until([&] { return Logged("WebException"); }));
  Frames(2);
  EXPECT_TRUE(ErrorReporter::LastError.ends_with("Something"));
  EXPECT_TRUE(Logged("Something"));
}

TEST_F(ReportsTest, CountsRequestsInGroupsOfFive) {
  auto* tracker = SceneObject::Make("Tracker")->Add<ServerRequestTracker>();
  tracker->apiRequester = std::make_shared<JsonApiRequester>(server().Url("/api/errors"));
  tracker->deviceId = "phone";
  for (int i = 0; i < 4; ++i)
    tracker->TrackResponse({"GET", "https://x/y?a=1", 2.6, 200}, JsonOf(R"({"success": true})"));
  tracker->TrackResponse(
      {"PUT", "https://x/y", 1, 200, R"({"user": {"fb_access_token": "secret", "level": "2"}})"},
      {});
  // Five records are waiting and have been saved, but nothing is sent yet; it is the sixth
  // response that sends off a group of five.
  tracker->SaveData();
  EXPECT_EQ(JsonOf(Prefs::GetString("request_events_key")).size(), 5u);
  EXPECT_EQ(server().Requests().size(), 0u);
  tracker->TrackResponse({"POST", "https://x/y", 1, 500, "{}"}, {});
  EXPECT_TRUE(Until([&] { return server().Requests().size() == 1; }));
  const Json events = server().LastBody("/api/errors")["events"];
  ASSERT_EQ(events.size(), 5u);
  // The query moves from the address into "params" as JSON text, and a duration of 2.6 is rounded
  // to 3.
  EXPECT_EQ(events[0].Write(),
            R"({"method":"GET","url":"https://x/y","params":"{\"a\":\"1\"}","duration_ms":3,)"
            R"("response_code":200,"success":true,"device_id":"phone"})");
  // For a request with a body, "params" holds the body, here without its access token.
  EXPECT_EQ(events[4]["params"].Text(), R"({"user":{"level":"2"}})") << "no log holds a secret";
}

TEST_F(ReportsTest, TimesLoads) {
  LoadTimer* timer = LoadTimer::Instance();
  timer->StartTimer("scene", true);
  timer->StartTimer("long");
  Clock::Advance(TimeSpan::FromSeconds(0.0125));
  // Starting a running timer again changes nothing: otherwise "long" would show 0 and not 12.5 ms.
  timer->StartTimer("long");
  Scenes::Register("empty", [] {});
  Scenes::Load("empty");
  // Frames of no length, so the clock stands still. "scene" is never stopped by hand and ends with
  // the loading of the scene.
  for (int i = 0; i < 5; ++i) Frame(0);
  timer->StopTimer("long");
  // Stopping a timer that no longer runs adds an "error" entry of -1 second, shown as -1000 ms.
  timer->StopTimer("long");
  EXPECT_EQ(timer->GetLoadTimeInfo(), "scene, 12.5000ms\nlong, 12.5000ms\nerror, -1000.0000ms\n");
}

TEST_F(ReportsTest, StashesTheLastTwentyEvents) {
  for (int i = 1; i <= 21; ++i) LogStash::Stash("tracker", Concat("event ", i), {});
  const auto& events = *LogStash::GetStash("tracker");
  EXPECT_EQ(events.size(), 20u);
  // The newest event comes first. Its index goes on counting beyond twenty, while "event 1" has
  // dropped out at the other end.
  EXPECT_EQ(events.front().index, 21);
  EXPECT_EQ(events.back().eventName, "event 2");
  EXPECT_EQ(LogStash::GetStash("other"), nullptr);
}
