/*
 * Stops, resumes and fails a running Whack round through debug rows, reading the clock from the
 * screen.
 */
#include "engine/play/Options.h"
#include "minigames/whack/WhackUIController.h"
#include "tests/minigames/frame/MinigameTest.h"

using WhackRowsTest = MinigameTest;

TEST_F(WhackRowsTest, AStoppedClockStaysSoAndALevelFailsOnlyOnce) {
  Options::current().testDevice = true;
  Play("Whack");
  Do("solve");
  const auto& screen = *KVQ::Minigames::Whack::WhackUIController::Instance();
  // The rows are tried only once the round takes hits.
  ASSERT_TRUE(Until([&] { return screen.takesHits(); }));
  Do("debug open DebugOptions_Minigames");
  Do("debug close");
  Do("debug press Pause15Seconds");
  // The stop follows a timed pause, so the clock must not start again when that pause runs out.
  Do("debug press StopTimer");
  const std::string stopped = Text("Clock/Time");
  WaitAt(10, 16);
  EXPECT_EQ(Text("Clock/Time"), stopped);
  Do("debug press ResumeTimer");
  Wait(0.5);
  EXPECT_NE(Text("Clock/Time"), stopped);

  Do("debug press FailLevel");
  EXPECT_FALSE(Does("debug press FailLevel"));
}
