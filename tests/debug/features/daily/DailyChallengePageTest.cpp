#include "app/player/Player.h"
#include "app/support/DateTimeCheat.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "tests/debug/panel/DebugTest.h"

using DailyChallengePageTest = DebugTest;

TEST_F(DailyChallengePageTest, StarsAreEditedAndFilledAndTheLastPlayIsMoved) {
  StartServer();
  StartOnTestDevice();
  Do("idle");
  Open("DebugOptions_DailyChallenge");
  Set("SetStars", "40");
  Set("SetStars", "abc");
  EXPECT_EQ(Get("SetStars"), "40");
  Use("Minute100Stars");
  EXPECT_EQ(Get("SetStars"), "0");
  EXPECT_FALSE(Does("debug press GrantSunMoonWord"));

  Use("CompleteWithFullStars");
  Do("idle");
  EXPECT_EQ(App::Player()->dcStars, 42);
  EXPECT_EQ(server().LastBody("/api/word/daily_challenges/1")["fill_stars"].Int(), 7);

  Use("SetLastPlayedTime");
  const DateTime played = WGDailyChallengeManager::Instance()->LastPlayedDailyChallenge();
  EXPECT_NEAR((DateTimeCheat::Now() - played).totalDays(), 30, 0.001);
}
