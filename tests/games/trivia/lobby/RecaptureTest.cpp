/*
 * Leaves the app right after arriving and checks that Quizline then schedules one
 * INSTALL_RECAPTURE notification and Lexomire none.
 */
#include "net/tracking/TrackingComponent.h"
#include "tests/device/DeviceTest.h"

using testing::IsEmpty;
using RecaptureTest = DeviceTest;

TEST_F(RecaptureTest, ATriviaPlayerWhoLeavesAtOnceIsCalledAfter) {
  using Intent = TrackingComponent::AppPauseIntent;
  for (const GameId game : {GameId::Lexomire, GameId::Quizline}) {
    Choose(game);
    StartServer();
    server().Ask("POST", Concat("/games/", game, "/local/knobs"),
                 R"({"installrecapture": {"notification":
                     {"enable": true, "level": 3, "url": "file:///etc/passwd"}}})");
    Arrive();
    // The intent covers one pause only: the first leaving schedules nothing, the second counts as
    // a real one.
    TrackingComponent::SetCurrentIntent(Intent::Share);
    Do("leave");
    EXPECT_THAT(Scheduled("INSTALL_RECAPTURE"), IsEmpty()) << "he left for a reason";
    Do("leave");
    const std::vector<Json> calls = Scheduled("INSTALL_RECAPTURE");
    ASSERT_EQ(calls.size(), game == GameId::Quizline ? 1u : 0u);
    if (calls.empty()) continue;
    // The knobs name a local file, which must not reach the notification.
    EXPECT_EQ(calls[0]["data"]["url"].Text(), "");
    Do("notification INSTALL_RECAPTURE");
    Do("leave");
    EXPECT_THAT(Scheduled("INSTALL_RECAPTURE"), IsEmpty()) << "once a run";
  }
}
