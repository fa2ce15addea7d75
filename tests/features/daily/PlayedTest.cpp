/*
 * Plays the challenge in a started game by text commands, to see what is kept when the game is
 * killed or the device reboots. A test starts the game, finds marked words until none is left,
 * breaks off, starts again and reads the numbers on the screen.
 */
#include "tests/support/PlayedTest.h"

#include "engine/data/Text.h"

class DailyPlayedTest : public PlayedTest {
 protected:
  void PassWindows() {
    while (Does("on")) Do({"wait 1"});
  }
  // Windows may cover the button or take the first tap, so the way to the calendar is tried up to
  // ten times.
  void OpenCalendar() {
    for (int tries = 0; tries < 10; ++tries) {
      Do({"wait 2", "idle"});
      PassWindows();
      if (Does("tap DailyChallenge") && Does("idle") && Does("until Days")) return Do({"wait 0.5"});
    }
    FAIL() << "no calendar";
  }
  void BeginLevel() {
    OpenCalendar();
    Do({"tap Start", "idle", "until StarBar"});
  }
  // The answer is "ok " and then the way across the letters. Anything else means that no marked
  // word is left, which ends the callers' loops.
  bool FindMarked() {
    Do({"wait 1"});
    const std::string marked = game->Do("marked");
    if (!marked.starts_with("ok ")) return false;
    PassWindows();
    return Does("swipe " + Trim(marked.substr(3)));
  }
};

TEST_F(DailyPlayedTest, AChallengeIsPlayedAcrossAKillAndPaidOnce) {
  Start("--clock 2027-03-10T09:00:00Z");
  Do({"until DailyChallenge", "tap DailyChallenge/Lock", "until \"Unlocks at level 6\"",
      R"(player {"level": 7})"});
  BeginLevel();
  ASSERT_TRUE(FindMarked() && FindMarked());
  DoAndKill("wait 5", 5);

  Start();
  BeginLevel();
  for (int word = 0; word < 20 && FindMarked();) ++word;
  Do({"until Reward", "wait 1.5", "idle"});
  const int coins = game->Number("TopBar/Coins");
  // Killed while the reward is being paid. The next start must show it once, 40 more than before.
  DoAndKill("tap Continue", 2);

  Start();
  OpenCalendar();
  Do({"until Perfect", "idle", Concat("until \"", coins + 40, "\"")});  // the counter counts up
  EXPECT_EQ(game->Number("Coins"), coins + 40);
  EXPECT_EQ(game->Number("OfMonth/Count/Have"), 3);
}

// The evening's begins at noon.
TEST_F(DailyPlayedTest, AChallengeIsWonWithItsLastWordThoughItsTimeIsOverAfterAKill) {
  Start("--clock 2027-03-10T11:00:00Z");
  Do({"until DailyChallenge", R"(player {"level": 7})"});
  BeginLevel();
  while (FindMarked()) {
  }
  EXPECT_TRUE(Contains(game->Do("tree"), "Centre/Letter")) << "his last word is still to be seen";
  // 11:00 and two hours make 13:00, when the morning is over. The last word had not been shown to
  // its end, yet the 3 stars must count.
  Do({"reboot +2h"});
  Start();
  OpenCalendar();
  EXPECT_EQ(game->Number("OfMonth/Count/Have"), 3);
}
