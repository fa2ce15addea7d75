/*
 * Uses each powerup, the lives and the tutorials in a running quiz, and checks what they cost,
 * what they do to the question and whether the clock runs meanwhile. Points fall from 30 as the
 * seconds pass, so the tests read Points() to see how much time was taken. Gems are set by Begin()
 * or Offer() and compared afterwards. The tests of lives begin with a server and a free life that
 * is already used up.
 */
#include "app/player/JoinedMeter.h"
#include "common/Localization.h"
#include "games/trivia/round/KeptQuiz.h"
#include "net/ServerHandler.h"
#include "tests/games/trivia/round/QuizTest.h"
#include "tests/support/OtherDevice.h"

namespace {

class PowerupsTest : public QuizTest {
 protected:
  // Uses up the free life by the server's time and opens the window of the lives, where the count
  // then stands at 0. The server has to run before anything asks for its time.
  void WaitForTheFreeLife() {
    StartServer();
    Start();
    Do("event none");
    Begin(30);
    progress().UseFreeLife(ServerHandler::ServerTime());
    Tap("Lives");
  }
};

TEST_F(PowerupsTest, FiftyFiftyTakesTwoWrongAnswersForItsPrice) {
  Begin(12, 100);
  Do("answer wait");
  Wait(5);
  const int points = Points();
  Tap("FiftyFifty");
  // The second tap must neither cost another 30 gems nor remove more answers.
  Does("tap FiftyFifty");
  EXPECT_EQ(player().gems(), 70);
  EXPECT_EQ(Points(), points);
  const auto& left = quiz().currentGameplayState.activeButtons;
  EXPECT_EQ(left.size(), 2u);
  EXPECT_THAT(left, testing::Contains(quiz().currentQuestionData.answer));
  EXPECT_EQ(CKeystash::GetInt("lastPowerupUsedLevel"), 12);
}

TEST_F(PowerupsTest, ARerolledQuestionKeepsTheTimeAndIsNotRerolledAgain) {
  Begin(12, 100);
  Do("answer wait");
  Wait(10);
  const int points = Points();
  const std::string first = quiz().currentQuestionData.questionID;
  Tap("RerollQuestion");
  Do("answer wait");
  EXPECT_NE(quiz().currentQuestionData.questionID, first);
  EXPECT_EQ(Points(), points);
  Does("tap RerollQuestion");
  EXPECT_EQ(player().gems(), 70);
  // The question that was swapped away doesn't count as one that was asked.
  EXPECT_TRUE(quiz().previousQuestions.empty());
}

TEST_F(PowerupsTest, PaidHelpComesBackUntilItsQuizIsOver) {
  // Enters the game anew in the other language, without clearing what was kept there.
  const auto speak = [this](const char* language) {
    Localization::instance()->SetCurrentLanguage(language);
    KeptQuiz::Enter(false, 0, {});
    Enter(SceneType::Game);
  };
  KeptQuiz::Enter(false, 0, {});
  Offer(12, 200);
  const OtherDevice tablet;
  Tap("Reroll");
  Tap("Category2");
  Do("answer wait");
  Tap("FiftyFifty");
  Tap("RerollQuestion");
  Do("answer wrong");  // the free life
  Do("answer wrong");
  Tap("BuyLife");
  Do("until QZRQuestionComplete");
  EXPECT_EQ(player().gems(), 70);
  // The other device still counts the 200 gems while the quiz is open. The Spanish quiz is a
  // different one, so winning it changes nothing there; only the end of the English one settles
  // the 130 spent.
  EXPECT_EQ(tablet.Gems(), 200);
  speak("es");
  Tap("Category1");
  Do("solve");
  EXPECT_EQ(tablet.Gems(), 200);
  speak("en");
  Do("solve");
  EXPECT_EQ(tablet.Gems(), 70);
}

TEST_F(PowerupsTest, TheClockWaitsWhileThePlayerIsInTheStore) {
  Begin(12, 29);
  Do("answer wait");
  Wait(5);
  const int points = Points();
  Tap("FiftyFifty");
  // Twice the time of a question, yet only the second after the store is closed may be missing
  // from the points. With 29 gems the price of 30 is one short, so all four answers remain.
  Wait(60);
  Tap("CloseStore");
  Wait(1);
  WGWindowManager::Instance()->CloseAllWindows();  // a video for gems
  Do("answer wait");
  EXPECT_NEAR(Points(), points - 1, 1);
  EXPECT_EQ(player().gems(), 29);
  EXPECT_EQ(quiz().currentGameplayState.activeButtons.size(), 4u);
}

TEST_F(PowerupsTest, ATutorialStopsTheClockAndComesOnce) {
  for (const auto& [level, button] : {std::pair{3, "FiftyFifty"}, {7, "RerollQuestion"}}) {
    Begin(level, 0);
    Tap("NextQuestionButton");
    // Longer than a question lasts: all 30 points are still there only if the clock stands.
    Wait(45);
    EXPECT_EQ(Window(), "QZRPowerupFtuxWindow");
    EXPECT_EQ(Points(), 30);
    Tap(button);
    Do("answer right");
    Tap("NextQuestionButton");
    Wait(6);
    EXPECT_EQ(Window(), "");
    // On the next question no window comes, so time runs again.
    EXPECT_LT(Points(), 30);
    EXPECT_EQ(quiz().hintsUsedThisQuiz() + quiz().rerollsUsedThisQuiz(), 1);
  }
}

TEST_F(PowerupsTest, TheDriverPlaysThroughTheExpertsTutorial) {
  Begin(5, 0);
  Do("solve 4");
  EXPECT_EQ(quiz().incorrecctAnswers(), 0);
  EXPECT_EQ(quiz().expertHintWasUsed(), 1);
}

TEST_F(PowerupsTest, AChallengeHasNoTutorialForWhatItForbids) {
  // At this level the tutorial for RerollQuestion would come otherwise.
  Begin(7);
  round().PlayingChallenge = [] { return true; };
  Tap("NextQuestionButton");
  Wait(6);
  EXPECT_EQ(Window(), "");
}

TEST_F(PowerupsTest, TheReminderGivesOneAwayWithAllTheTime) {
  Begin(12, 0);
  Do("answer wait");
  Wait(25);
  Do("answer right");
  // Five levels without a powerup make the reminder due.
  CKeystash::SetInt("lastPowerupUsedLevel", 7);
  Tap("NextQuestionButton");
  Wait(45);
  EXPECT_EQ(Window(), "QZRHintReminderPopup");
  Tap("FiftyFifty");
  Wait(1.5);
  EXPECT_EQ(quiz().currentGameplayState.activeButtons.size(), 2u);
  // The gift starts from the full 30, not from what the slow question before had left, and the 45
  // seconds behind the window don't count.
  EXPECT_EQ(Points(), 29);
  EXPECT_EQ(Text("RerollQuestion"), "30");
  EXPECT_EQ(Text("FiftyFifty"), "30") << "only once for nothing";
  Do("answer right");
  Tap("NextQuestionButton");
  Wait(6);
  EXPECT_EQ(Window(), "");
  EXPECT_EQ(CKeystash::GetInt("hintReminderNum"), 1);
}

TEST_F(PowerupsTest, WhoMayNotWatchVideosIsOfferedNone) {
  StartServer();
  Start();
  Do(R"(knob ad_display.video_ads {"enabled": true, "level": 3})");
  // One level below the one from which the knob allows videos.
  Begin(2);
  Tap("Lives");
  ASSERT_TRUE(Until([] { return Sees("QZRExtraLifePopup"); }));
  EXPECT_FALSE(Sees("QZRExtraLifePopup/Videos"));
}

TEST_F(PowerupsTest, TheFreeLifeComesWhileItIsWaitedFor) {
  WaitForTheFreeLife();
  ASSERT_TRUE(Until([] { return Text("Heart/Count") == "0"; }));
  // A day brings the next free life, and the open window has to show it by itself.
  Do("clock +1d");
  EXPECT_TRUE(Until([] { return Text("Heart/Count") == "1"; }));
}

TEST_F(PowerupsTest, TwoVideosEarnALife) {
  WaitForTheFreeLife();
  // After the first video the meter holds 1 and there is no life; the second empties it and gives
  // one.
  for (const int lives : {0, 1}) {
    Do("ad watched");
    Tap("Watch");
    ASSERT_TRUE(Until([&] { return JoinedMeter("trvELP").Count(2) == 1 - lives; }));
    EXPECT_EQ(progress().TotalFreeLivesAvailable(), lives);
  }
  Tap("QZRExtraLifeAwarded/Card/Collect");
  Tap("Done");
  EXPECT_TRUE(Until([] { return Sees("QZRQuestionComplete"); }));
}

TEST_F(PowerupsTest, ALifeIsShownThoughVideosOfAnotherDeviceAreLeftOver) {
  WaitForTheFreeLife();
  // Two videos are left over from two devices and one more is watched. A life takes two of the
  // three, so one remains.
  CKeystash::SetJson("trvELP", JsonOf(R"({"phone": 1, "tablet": 1})"));
  Do("ad watched");
  Tap("Watch");
  EXPECT_TRUE(Until([] { return Sees("QZRExtraLifeAwarded"); }));
  EXPECT_EQ(JoinedMeter("trvELP").Count(2), 1);
}

}  // namespace
