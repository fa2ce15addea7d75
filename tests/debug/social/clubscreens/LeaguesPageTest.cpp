/*
 * Opens the leagues panel outside the clubs, where the trace HUD cannot be pressed, then enters
 * the club screens, where the same row works and the HUD shows its log to the end.
 */
#include "app/player/Player.h"
#include "social/clubs/LeaguesManager.h"
#include "tests/debug/panel/DebugTest.h"
#include "tests/support/GetOn.h"

using LeaguesPageTest = DebugTest;

TEST_F(LeaguesPageTest, TheHudIsInSightAboveTheClubs) {
  App::Player()->SetLevel(8);
  WithoutDailyWindows(StartServer());
  StartOnTestDevice();
  ASSERT_TRUE(Until(
      [] { return KVQ::Social::Leagues::LeaguesManager::Instance()->InitialResponseSuccess(); }));
  Open("DebugOptions_Leagues");
  EXPECT_FALSE(Does("debug press QueuedWindowsTraceHUD"));
  Do("debug close");
  ASSERT_TRUE(GetTo("tap Dock/Club"));
  Do("until LeaveClubs");
  Use("QueuedWindowsTraceHUD");
  Frames(2);
  EXPECT_THAT(Text("HUD/Panel"), testing::HasSubstr("{end of log}"));
}
