/*
 * Plays rounds of the quiz from the offer of categories to the end of a level. Begin leaves a test
 * at QZRQuestionComplete, ahead of the first question; the verbs then open and answer questions,
 * and the outcome is read from quiz(), progress() and player(). Some tests set the stored state
 * first and let Offer build the screen from it, so the order of these calls matters. KeptQuizTest
 * restarts the game in the middle of a quiz to see what is taken up again.
 */
#include "engine/data/Clock.h"
#include "games/trivia/categories/QZRCategorySelection.h"
#include "games/trivia/popups/QZRCategoryUnlockPopup.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRStarsManager.h"
#include "games/trivia/round/QZRStreakManager.h"
#include "games/trivia/screen/QZRCountdownOverlay.h"
#include "games/trivia/screen/QZRGameplayUI.h"
#include "games/trivia/screen/QZRQuestionButton.h"
#include "net/ServerHandler.h"
#include "tests/games/trivia/round/QuizTest.h"

namespace {

using RoundTest = QuizTest;
using testing::HasSubstr;

TEST_F(RoundTest, ARightAnswerWinsWhatTheClockShows) {
  Begin(12);
  for (const double seconds : {0.0, 10.0, 29.0}) {
    // Opens the next question and leaves it unanswered, so that the Wait below runs on its clock.
    Do("answer wait");
    Wait(seconds);
    Do("answer right");
    EXPECT_EQ(quiz().previousQuestions.back().pointsGained, Points());
    // A point goes with each whole second: 30 at once, 20 after ten seconds and 1 after 29.
    EXPECT_EQ(Points(), 30 - int(seconds));
  }
  EXPECT_EQ(QZRTimerDisplay::PointsLeft(30, 10), 20);
  EXPECT_EQ(QZRTimerDisplay::PointsLeft(30, 3600), 0);  // back from another app
  // The result is held between 0 and the full points, so a negative time wins nothing extra.
  EXPECT_EQ(QZRTimerDisplay::PointsLeft(30, -5), 30);
}

TEST_F(RoundTest, TimeRunsOutOnce) {
  Begin(12);
  Do("answer wait");
  Wait(1);
  // Takes away the sounds of the way here, so that the next call begins with the countdown.
  Do("heard");
  Wait(30);
  // A second more than the clock's 30 has passed, and the question must have been recorded once.
  ASSERT_EQ(quiz().previousQuestions.size(), 1u);
  EXPECT_TRUE(quiz().previousQuestions[0].ranOutOfTime);
  EXPECT_THAT(Do("heard"),
              testing::StartsWith("Counting Down Counting Down Counting Down Time Up"));
}

TEST_F(RoundTest, WaitsCanBeTappedAwayAndAnImpatientFingerChoosesNothing) {
  Begin(12);
  Do("answer right");
  // The place of the third answer is taken once and tapped throughout, like a finger that stays
  // where it is. What a tap there does depends on what the screen is ready for.
  const Vec2 answer = QZRGameplayUI::Instance()->questionButtons[2]->object()->worldPosition();
  const auto tap = [&] { Press(answer), Lift(answer), Wait(0.2); };
  Wait(0.2);
  EXPECT_EQ(Window(), "");
  // This tap cuts the wait after the answer short and brings the window up at once.
  tap();
  EXPECT_EQ(Window(), "QZRQuestionComplete");
  Wait(0.5);
  Tap("NextQuestionButton");
  Wait(0.5);
  // Five taps of 0.2 seconds cover the time from 0.5 to 1.5 seconds after the button. None may
  // count as an answer, though the finger is on one.
  for (int taps = 0; taps < 5; ++taps) tap();
  EXPECT_GE(Points(), 29);
  EXPECT_FALSE(quiz().currentGameplayState.hasSelectedAnswer());
  // By now the answers take taps, so the same tap that did nothing before chooses one.
  Wait(0.6);
  tap();
  EXPECT_TRUE(quiz().currentGameplayState.hasSelectedAnswer());
}

TEST_F(RoundTest, OnlyTheFirstQuestionWaitsForWhoIsAway) {
  Begin(5);
  Do("answer wait");
  const int points = Points();
  Do("leave +1d");
  Do("wait 0.5");
  // A day away costs the first question one point at most.
  EXPECT_GE(Points(), points - 1);
  Do("answer right");
  Do("answer wait");
  Do("leave +1h");
  Do("wait 0.5");
  // The hour away did run on the second question's clock: it is recorded without an answer from
  // the player, and as not right.
  ASSERT_EQ(quiz().previousQuestions.size(), 2u);
  EXPECT_FALSE(quiz().previousQuestions.back().answeredCorrectly());
}

TEST_F(RoundTest, AServerThatKnowsAnotherDayChangesNoSecond) {
  for (const int days : {2, -2}) {
    StartOver();
    Begin(5);
    Do("answer wait");
    const int points = Points();
    // Moves the server's time by two days either way while a question is open. The points must go
    // on falling by the seconds that pass here.
    Clock::SetServerNow(Clock::utcNow().AddDays(days));
    Wait(2);
    EXPECT_NEAR(Points(), points - 2, 1);
    Do("leave +5s");
    Do("wait 1");
    // Two seconds before and one after the absence make three. The five seconds away cost nothing,
    // as this is the first question.
    EXPECT_NEAR(Points(), points - 3, 1);
    Do("answer right");
    EXPECT_NEAR(quiz().previousQuestions.at(0).pointsGained, points - 3, 2);
    EXPECT_LT(quiz().previousQuestions.at(0).questionTimeTaken(), 10);
  }
}

TEST_F(RoundTest, AWinRaisesTheLevelAndPaysOnce) {
  Begin(12);
  QZRMainController::SetCurrentMultiplier(1);
  // Set by hand because the prize below depends on the streak: 5 and the four right answers make
  // 9.
  QZRStreakManager::SetCurrentStreak(5);
  const Decimal coins = player().credits();
  Do("solve 4");
  EXPECT_EQ(player().level(), 13);
  EXPECT_EQ(progress().GetSubCatProgress("Animals").crownsCollected, 1);
  const Json ended = Lines("tracked QZR Level Complete").at(0);
  EXPECT_THAT(ended.Write(), HasSubstr(R"("Stars Earned":480)"));

  int heard = 0;
  QZRStarsManager::OnStarAwarded.Add([&heard](int stars) { heard += stars; });
  round().RewardMultiPicked(3);
  // Picking again must pay nothing.
  round().RewardMultiPicked(3);
  // Four answers at 30 points make 120, and the streak adds 9. The sum is 774; a second payment
  // would make it 1548.
  EXPECT_EQ(heard, 3 * (120 + 9) * 2);
  // The listener holds a reference to the local counter, so it must be gone before the test
  // returns.
  QZRStarsManager::OnStarAwarded.Clear();
  EXPECT_EQ(player().stars(), heard);
  EXPECT_EQ(player().credits(), coins + 150);
}

TEST_F(RoundTest, LivesRescueAQuizButNotItsCrown) {
  // 50 gems pay for exactly one life.
  Begin(12, 50);
  Do("answer right");
  Do("answer wrong");  // the free life
  Do("answer wrong");
  Tap("BuyLife");
  // The second half of a double tap. The button may have gone by then, so the result is not
  // checked.
  Does("tap BuyLife");
  Do("until QZRQuestionComplete");
  EXPECT_EQ(player().gems(), 0);
  EXPECT_FALSE(round().freeLifeAvailable());
  // Neither wrong answer broke the streak, as a life followed both.
  EXPECT_EQ(QZRStreakManager::currentStreak(), 1);
  Do("solve 3");
  EXPECT_TRUE(quiz().won());
  EXPECT_EQ(quiz().incorrecctAnswers(), 2);
  EXPECT_EQ(progress().GetSubCatProgress("Animals").crownsCollected, 0);
  // One right answer and three more; the two wrong ones add nothing.
  EXPECT_EQ(progress().totalSeenQuestions, 4);
}

TEST_F(RoundTest, GivingUpBreaksTheStreakAndPaysThePoints) {
  Begin(12, 49);
  // With the free life used up beforehand, the wrong answer leads straight to the offer to buy
  // one.
  progress().UseFreeLife(ServerHandler::ServerTime());
  Do("solve 2");
  Do("answer wrong");
  Tap("BuyLife");  // one gem short
  Tap("CloseStore");
  GetTo("QZRLossAversionPopup");
  EXPECT_EQ(player().gems(), 49);
  Tap("GiveUp");
  EXPECT_EQ(QZRStreakManager::currentStreak(), 0);
  // Two answers at 30 points are paid although the quiz is lost, while the level stays at 12.
  EXPECT_EQ(player().stars(), 60);
  EXPECT_EQ(player().level(), 12);
  // The event has to carry the streak as it was before it fell to 0.
  EXPECT_THAT(Lines("tracked QZR Level Complete").at(0).Write(),
              testing::AllOf(HasSubstr(R"("Broken Streak":2)"), HasSubstr("Incorrect Answer")));
  EXPECT_TRUE(Until([] { return Sees("QZRLevelComplete"); }));
}

TEST_F(RoundTest, WhoGivesUpWithoutAStreakSeesNoneLost) {
  Begin(12);
  progress().UseFreeLife(ServerHandler::ServerTime());
  Do("answer wrong");
  GetTo("QZRLossAversionPopup");
  Tap("GiveUp");
  // Leaves time for a broken streak to show, so that its absence means something.
  Wait(0.7);
  EXPECT_FALSE(Sees("Broken"));
  EXPECT_TRUE(Until([] { return Sees("QZRLevelComplete"); }));
}

TEST_F(RoundTest, AQuizThatHasBegunDrawsOnFromTheStartOfItsPool) {
  // Two questions for a quiz of four: the pool runs out halfway, and the quiz can be won only if
  // it starts over.
  WriteResource("game/Quizline/Levels/android/en/General/Animals.txt",
                "a\tAnimals\t0\tWho?\tA\tB\tC\tD\nb\tAnimals\t1\tHow?\tA\tB\tC\tD\n");
  Begin(12);
  Do("solve 4");
  EXPECT_TRUE(quiz().won());
  EXPECT_EQ(player().level(), 13);
  EXPECT_TRUE(progress().GetSubCatProgress("Animals").isFinished);
}

TEST_F(RoundTest, WhoLeavesAtTheLastQuestionIsNotOfferedItsCategoryAgain) {
  WriteResource("game/Quizline/Levels/android/en/General/Animals.txt",
                "a\tAnimals\t0\tWho?\tA\tB\tC\tD\nb\tAnimals\t1\tHow?\tA\tB\tC\tD\n");
  Begin(12);
  Do("answer right");
  EXPECT_FALSE(progress().GetSubCatProgress("Animals").isFinished);
  // Opens the second and last question of the pool. Leaving it unanswered is enough for the
  // category to count as finished after the restart.
  Do("answer wait");
  Restart();
  EXPECT_TRUE(progress().GetSubCatProgress("Animals").isFinished);
}

TEST_F(RoundTest, ARankIsPaidWhenItIsReached) {
  Begin(12);
  // One right answer short of the next rank, which is reached at 7.
  progress().GetSubCatProgress("Animals").rankProgress = 6;
  const Decimal coins = player().credits();
  Do("answer right");
  // The ten coins are there before the popup is seen. Collect adds nothing, as the same sum
  // further down shows.
  EXPECT_EQ(player().credits(), coins + 10);
  GetTo("QZRCategoryRankPopup");
  EXPECT_THAT(Text("QZRCategoryRankPopup"), HasSubstr("15 Correct Answers"));
  Tap("Collect");
  Do("answer wait");
  EXPECT_EQ(player().credits(), coins + 10);
  EXPECT_EQ(progress().GetSubCatProgress("Animals").rank, 1);
}

TEST_F(RoundTest, AHigherEntryHardensOneQuestion) {
  Begin(20);
  const std::vector<int> usual = quiz().myArrayIndex;
  QZRMainController::SetCurrentMultiplier(2);
  // The multiplier takes effect when a QZRQuizProgress is built. A second one from the same data
  // can therefore be compared with the first: it has one index of 0 less.
  const QZRQuizProgress dearer(quiz().myData);
  EXPECT_EQ(std::ranges::count(dearer.myArrayIndex, 0), std::ranges::count(usual, 0) - 1);
}

TEST_F(RoundTest, TheStreakStopsAtItsMaximum) {
  Begin(12);
  QZRStreakManager::SetCurrentStreak(19);
  // 19 and two more would be 21, but the display ends at 20.
  Do("solve 2");
  Wait(1.3);
  EXPECT_EQ(Text("Streak"), "20 MAX");
}

TEST_F(RoundTest, ACountdownEndsOnGoAndLeaves) {
  Begin(12);
  QZRGameplayUI& screen = *QZRGameplayUI::Instance();
  screen.StartRoutine(screen.countDown->countDown(3));
  // The checks fall at 1.5, 3 and 3.5 seconds: in the middle of the 2, at GO, and after it has
  // left.
  Wait(1.5);
  EXPECT_EQ(Text("Countdown"), "2");
  Wait(1.5);
  EXPECT_EQ(Text("Countdown"), "GO");
  Wait(0.5);
  EXPECT_FALSE(Sees("Countdown"));
}

// ---- left and gone on with ----

class KeptQuizTest : public QuizTest {
 protected:
  // Enters through KeptQuiz first, because Begin goes straight to the game scene and makes no such
  // call itself.
  void BeginToKeep() {
    Start();
    KeptQuiz::Enter(false, 0, {});
    Begin(12);
  }
  // Returns without Offer, which would set the level and the gems anew. What Offer does against
  // the daily bonus is therefore repeated here.
  void ComeBack() {
    Restart();
    QZREcon::Get().dbFtuxLevel = 1000000;  // no daily bonus
    Enter(SceneType::Game);
  }
};

TEST_F(KeptQuizTest, ItsEntryBuysAnotherWhereItsCategoryIsGone) {
  BeginToKeep();
  // Rewrites the stored quiz to a category that does not exist, before the restart reads it.
  CKeystash::SetString("qzrQuiz", Replace(CKeystash::GetString("qzrQuiz"), "Animals", "Beasts"));
  ComeBack();
  GetTo("QZRCategorySelection");
  // The quiz is lost but its entry is not: it still waits to be used for another category.
  EXPECT_TRUE(KeptQuiz::Waits(false));
}

TEST_F(KeptQuizTest, WhoComesBackToAnOpenQuestionHasItsAnswersAtOnce) {
  BeginToKeep();
  Do("answer right");
  Do("answer wait");
  ComeBack();
  GetTo("QZRQuestionComplete");
  // The way back leads over the window between questions, and the question left open comes after
  // it.
  Tap("NextQuestionButton");
  Wait(0.5);
  EXPECT_TRUE(Sees("Answer4")) << "its clock runs";
}

// ---- the offer ----

TEST_F(RoundTest, ANewOfferCostsGemsFromLevelTen) {
  // At level 9 the 30 gems stay untouched; at level 40 a new offer takes 20 of them.
  for (const auto& [level, left] : {std::pair{9, 30}, {40, 10}}) {
    Offer(level, 30);
    const QZRMainController::Names first = progress().getCurrentAvailableCategories();
    Tap("Reroll");
    EXPECT_EQ(player().gems(), left);
    for (const std::string& name : progress().getCurrentAvailableCategories())
      EXPECT_THAT(first, testing::Not(testing::Contains(name)));
  }
  const QZRMainController::Names kept = progress().getCurrentAvailableCategories();
  // Ten gems are too few for the price of 20, so the store opens. Closing it must leave both the
  // gems and the offer as they were.
  Tap("Reroll");
  Tap("CloseStore");
  GetTo("QZRCategorySelection");
  EXPECT_EQ(player().gems(), 10);
  EXPECT_EQ(progress().getCurrentAvailableCategories(), kept);
  Tap("Category2");
  // The buttons count from 1 and the names from 0.
  EXPECT_EQ(quiz().quizCategory, kept[1]);
  EXPECT_TRUE(round().rerolled);
}

TEST_F(RoundTest, ATapRevealsWhatIsOfferedAndTheNextOfADoubleOneChoosesNothing) {
  Offer(10);
  Wait(0.3f);
  Do("tap 540,1090");
  Wait(0.25f);
  EXPECT_EQ(Text("Table/Header"), "Tap to choose a Category!");
  // A quarter of a second after the first tap this one lands on a category, and must not choose
  // it.
  Do("tap 540,1090");
  Wait(0.5f);
  EXPECT_EQ(Window(), "QZRCategorySelection");
  Tap("Category2");
  EXPECT_TRUE(Until([] { return Window() == "QZRQuestionComplete"; }));
}

TEST_F(RoundTest, ADoubleTapRevealsANewCategoryAndLeavesItToBeRead) {
  Offer(18);
  MetaGame().ShowNext<QZRCategoryUnlockPopup>();
  // The popup was asked for behind the open window, and closing that one lets it come up.
  WGWindowManager::Instance()->CloseCurrentWindow();
  Tap("QZRCategoryUnlockPopup/Card/Continue");
  // The second half of a double tap. Were it taken as Continue, the popup would be gone before its
  // label is read.
  Do("tap QZRCategoryUnlockPopup/Card/Continue");
  Wait(0.6f);
  EXPECT_EQ(Text("QZRCategoryUnlockPopup/Card/Night/Category/Label"), "Hockey");
  Tap("QZRCategoryUnlockPopup/Card/Continue");
  EXPECT_TRUE(Until([] { return Window() == "QZRCategorySelection"; }));
}

TEST_F(RoundTest, TheLastCategoryIsPlayedAgainForGems) {
  Start();
  CKeystash::SetString("lstCatPlayed", "Animals");
  // Animals is not among the three offered, so it can be sold apart from them as the last
  // category.
  progress().SetCurrentAvailableCategories({"Food", "Pop Culture", "Animated Movies"});
  Offer(13, 30);
  EXPECT_THAT(Text("NextText"), HasSubstr("unlocks at Level"));
  Tap("LastCategory");
  EXPECT_EQ(quiz().quizCategory, "Animals");
  // Playing it again costs 30 gems, all there are.
  EXPECT_EQ(player().gems(), 0);
}

TEST_F(RoundTest, ANewCategoryIsOfferedOnceAndNotSoldBesides) {
  Start();
  // Hockey is both the last category played and the new one at level 18. It must show as new and
  // not be sold as well.
  CKeystash::SetString("lstCatPlayed", "Hockey");
  progress().SetCurrentAvailableCategories({"Food", "Pop Culture", "Animated Movies"});
  Offer(18);
  EXPECT_EQ(Text("NewName"), "HOCKEY");
  EXPECT_FALSE(Does("tap LastCategory"));
  progress().SetCurrentAvailableCategories({"Food", "Pop Culture", "Hockey"});
  // Builds the offer again from the changed categories. With Hockey among them, its place goes to
  // the next one to unlock.
  round().Init();
  Wait(1);
  EXPECT_FALSE(Sees("NewName"));
  EXPECT_THAT(Text("NextText"), HasSubstr("unlocks at Level"));
}

TEST_F(RoundTest, NoTwoQuestionsOfAQuizHaveTheSameAnswer) {
  Start();
  progress().GetSubCatProgress("Animals").seenQuestions = {{0, 18}, {1, 8}};
  Begin(60);
  std::set<std::string> answers;
  for (int i = 0; i < quiz().quizLength; ++i) {
    Do("answer wait");
    // The insertion fails on the first answer that has come up before in this quiz.
    EXPECT_TRUE(answers.insert(quiz().currentQuestionData.answer).second);
    Do("answer right");
  }
}

TEST_F(RoundTest, ACategoryWhoseQuestionsAreAllKnownIsNotPlayedAgain) {
  Start();
  CKeystash::SetString("lstCatPlayed", "Animals");
  // Apart from this the setup is that of a category sold for gems, so the flag alone takes the
  // button away.
  progress().GetSubCatProgress("Animals").isFinished = true;
  progress().SetCurrentAvailableCategories({"Food", "Pop Culture", "Animated Movies"});
  Offer(13, 30);
  EXPECT_FALSE(Sees("LastCategory"));
}

TEST_F(RoundTest, NamesAreUpperCaseButForADecade) {
  EXPECT_EQ(QZRCategorySelection::ToUpperCategory("Movies 00s"), "MOVIES 00s");
  EXPECT_EQ(QZRCategorySelection::ToUpperCategory("Música 90s pop"), "MÚSICA 90s POP");
  // The s stays small after two digits, as in 90s. A single digit makes no decade, so 5s becomes
  // 5S.
  EXPECT_EQ(QZRCategorySelection::ToUpperCategory("Top 5s"), "TOP 5S");
}

// ---- between two questions ----

TEST_F(RoundTest, EveryShortcutLeadsBackToTheQuiz) {
  StartServer();
  Start();
  Do("event none");
  Begin(60);
  Do("solve 1");
  for (const char* shortcut : {"TopBar/Menu", "CoinStore", "GemStore", "Shortcuts/FreeCoins",
                               "RemoveAds", "Shortcuts/Experts", "Shortcuts/Club"}) {
    SCOPED_TRACE(shortcut);
    GetTo("QZRQuestionComplete");
    Tap(shortcut);
    // The quiz must first be out of sight, or the loop below would end before the shortcut has
    // done anything.
    ASSERT_TRUE(Until([] { return !Sees("QZRQuestionComplete"); }));
    // A shortcut may open several windows, so Back is pressed up to eight times. It is not pressed
    // once the quiz shows, where it would open the menu.
    for (int tries = 0; tries < 8 && !Sees("QZRQuestionComplete"); ++tries) {
      Wait(2);
      if (!Sees("QZRQuestionComplete")) Do("key Back");
    }
    ASSERT_TRUE(Sees("QZRQuestionComplete"));
    EXPECT_EQ(quiz().countedAnswers(), 1);
  }
}

}  // namespace
