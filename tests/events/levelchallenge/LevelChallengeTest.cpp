/*
 * Checks how the level challenge reads its settings, counts down its prizes, shows its banner and
 * pays. Meet hands the event's data to the game; after that the tests compare the handler's static
 * state with what the screen shows. ComeBack restarts the game, so what is expected after it must
 * have been stored.
 */
#include "events/levelchallenge/LevelChallengeHandler.h"
#include "tests/events/board/GoalTest.h"

using Handler = LevelChallengeHandler;

class LevelChallengeTest : public GoalTest {
 protected:
  // Both buckets get the same settings, so a test holds whichever of them the player is in.
  static std::string With(std::string_view bucket) {
    return Replace(
        R"(LevelChallenge {"economy": {"num_winners": 7, "buckets": {"A": {$}, "B": {$}}}})", "$",
        bucket);
  }
  void Announce() {
    EnterLevel();
    ASSERT_TRUE(Shows("WGLevelChallengePopup"));
    CloseWindows();
  }
};

TEST_F(LevelChallengeTest, EachCycleImportsOnceAndWhatIsMissingOrWrongKeepsItsDefault) {
  // The text and the negative number cannot be used, so the reward stays 225 and the interval 90,
  // while the sound 3 beside them is taken.
  Meet(With(R"("levels_required": 3, "reward": "many", "cd_min": -5)"));
  EXPECT_EQ(Handler::NumWinners(), 7);
  EXPECT_EQ(Handler::Reward(), 225);
  EXPECT_EQ(Handler::WinsRemaining(), 97);
  EXPECT_EQ(Handler::WinsRemainingCounterIntervalMin(), 90);
  Handler::CompletedLevels.Set(2);
  // This cycle was imported already, so the 9 is passed over and the 7 outlasts the restart.
  Hear(R"({"economy": {"num_winners": 9}})");
  ComeBack();
  EXPECT_EQ(Handler::NumWinners(), 7);
  EXPECT_EQ(Handler::Instance->GetGameButtonText(), "2/3");

  // The count may come out as 1, 2 or 3 for a given 1, so several fresh cycles are looked at. Each
  // must also start again from no completed levels.
  for (int run = 0; run < 8; ++run) {
    Do("event " + With(R"("num_prizes_remaining": 1)"));
    EXPECT_EQ(Handler::Instance->GetGameButtonText(), "0/100");
    EXPECT_THAT(Handler::WinsRemaining(), testing::AnyOf(1, 2, 3));
  }
  Do("event none");
  EXPECT_FALSE(Handler::Instance);
}

TEST_F(LevelChallengeTest, PrizesGoStepByStepAlsoWhileTheGameIsClosedUntilItIsLost) {
  Meet(With(R"("cd_min": 600, "cd_max": 600)"));
  EXPECT_EQ(Handler::GetWinsRemaining(), 97);
  // With both bounds at 600 seconds a prize goes every ten minutes. After 15 minutes one is gone,
  // 97 to 96, and five minutes are left over; six more make 21, which is the second step.
  Do("clock +15m");
  EXPECT_EQ(Handler::GetWinsRemaining(), 96);
  Do("clock +6m");  // the half step before it counts
  ComeBack();
  EXPECT_EQ(Handler::GetWinsRemaining(), 95);

  Handler::CompletedLevels.Set(100);
  // Twenty hours hold 120 steps, more than the 95 prizes left. The count stops at 0, and the 100
  // completed levels no longer bring a prize window.
  Do("clock +20h");
  EnterLevel();
  EXPECT_EQ(Handler::GetWinsRemaining(), 0);
  EXPECT_TRUE(Handler::Instance->EventCompleted());
  EXPECT_FALSE(WGWindowManager::Instance()->HasQueuedWindows());
}

TEST_F(LevelChallengeTest, TheBannerComesOverTheCardAndATouchSendsItAway) {
  Meet(With(R"("levels_required": 3, "reward": 1500)"));
  Announce();
  EXPECT_EQ(MainController::instance()->CurrentGameModeForTracking(), 5);
  Finish();
  Wait(2);
  EXPECT_TRUE(Sees("LevelCompletePopup"));
  EXPECT_FALSE(Sees("Banner/Levels"));
  Wait(1.2);
  EXPECT_EQ(Text("Banner/Levels"), "1/3 Levels");
  EXPECT_EQ(Text("Banner/Prize/Coins"), "1,500");
  Wait(4);
  EXPECT_FALSE(Sees("WGLevelChallengeProgressPopup"));
  EXPECT_TRUE(Shows("LevelCompletePopup"));

  Play();
  Finish();
  Do("until Banner/Levels");
  Do("tap 20,900");
  Frames(2);
  EXPECT_FALSE(Sees("WGLevelChallengeProgressPopup"));
}

TEST_F(LevelChallengeTest, APrizeThatWasOfferedWaitsAndIsPaidOnce) {
  Meet(With(R"("levels_required": 2, "reward": 300, "golden_currency_reward": 40)"));
  Announce();
  for (int level = 0; level < 3; ++level) events().OnLevelComplete(1);  // one too many
  EnterLevel();
  ASSERT_TRUE(Shows("WGLevelChallengeCompletePopup"));

  Do("clock +10h");  // all prizes are gone
  ComeBack();
  EnterLevel();
  const Decimal coins = Coins();
  const int golden = App::Player()->stars();
  Tap("Body/Collect");
  // The second tap comes while the first is being handled and must not pay again. Does is used
  // because the button may be gone by then.
  Does("tap Body/Collect");
  Do("gone WGLevelChallengeCompletePopup");
  Wait(2);
  EXPECT_EQ(Text("TopBar/Coins"), ToText(coins + 300));
  ComeBack();
  EnterLevel();
  EXPECT_FALSE(Shows("WGLevelChallengeCompletePopup"));
  EXPECT_EQ(Coins(), coins + 300);
  EXPECT_EQ(App::Player()->stars(), golden + 40);
}

TEST_F(LevelChallengeTest, FromTheLobbyItsWindowLeadsToTheLevel) {
  Meet("LevelChallenge");
  Tap("Cards/Events/Event");
  Do("until WGLevelChallengePopup");
  EXPECT_EQ(Text("Body/Text"), "First 100 players to complete 5 levels win!");
  EXPECT_EQ(Text("Body/Play"), "LEVEL 25");
  Tap("Body/Play");
  EXPECT_TRUE(Until(Handler::InGame));
}
