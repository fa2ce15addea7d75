// The Big Quiz lives a floor lower, but needs a game with quizzes.

#include "app/player/CKeystash.h"
#include "events/bigquiz/QZRBigQuizEvent.h"
#include "tests/games/trivia/events/QuizEventTest.h"

using BigQuizTest = QuizEventTest;

TEST_F(BigQuizTest, APrizeCollectedOfflineIsPaidOnceAndReportedLater) {
  BeginWith(R"(BigQuiz {"economy": {"lvls": 1, "g_rew": 70}})");
  ReachOffer();
  const int gems = Gems();
  Choose("Animals");
  AnswerUpTo();
  Await("QZRBigQuizEventPopup");
  EXPECT_EQ(Text("Prize/Amount"), "+70");
  EXPECT_THAT(Text("QZRBigQuizEventPopup"), testing::HasSubstr("completed 1 level!"));
  // The connection goes before the tap, so the prize must be paid here without the server's
  // answer.
  Do("offline on");
  Tap("\"COLLECT\"");
  Do("gone QZRBigQuizEventPopup");
  Do("offline off");
  ComeBack();
  EXPECT_FALSE(QZRBigQuizEvent::Instance);
  EXPECT_EQ(Gems(), gems + 70);

  Do("idle");
  // With the local record deleted, only the server's knowledge can keep the finished event from
  // starting again.
  CKeystash::DeleteKey("BigQuiz");  // by now the server knows
  ComeBack();
  EXPECT_FALSE(QZRBigQuizEvent::Instance);
}

TEST_F(BigQuizTest, NoQuizCountsAfterTheEnd) {
  BeginWith(R"(BigQuiz {"economy": {"lvls": 1}})");
  // Being offline keeps the feed from removing the event, so its own end has to stop the count.
  // The last line needs the instance to be there.
  Do("offline on");
  Do("clock +8d");
  ReachOffer();
  Choose("Animals");
  AnswerUpTo();
  EXPECT_FALSE(QZRBigQuizEvent::Instance->IsRewardReadyToCollect());
}

TEST_F(BigQuizTest, ItsWindowComesOnceARunAndNeverWithoutAGoal) {
  BeginWith("BigQuiz");
  for (const auto& [command, comes] :
       {std::pair{"clock +1s", true}, {"clock +1d", false}, {"event BigQuiz", true}}) {
    Do(command);
    // A window left from the pass before would be taken for a new one, so all are closed before
    // the scene begins again.
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(1);
    QZRBigQuizEvent::Instance->OnGameSceneBegan();
    Wait(0.5);
    EXPECT_EQ(Sees("QZRBigQuizEventPopup"), comes) << command;
  }
  // Null instead of an economy gives no goal, so no event may be created.
  Do(R"(event BigQuiz {"economy": null})");
  EXPECT_FALSE(QZRBigQuizEvent::Instance);
}

TEST_F(BigQuizTest, WithoutAPrizeItEndsAllTheSame) {
  BeginWith(R"(BigQuiz {"economy": {"lvls": 1, "g_rew": 0}})");
  QZRBigQuizEvent& quiz = *QZRBigQuizEvent::Instance;
  // One level past the start meets the goal of 1 without playing a quiz.
  quiz.reachedLevel = quiz.startLevel + 1;
  quiz.OnCollect();
  EXPECT_TRUE(quiz.EventCompleted());
}
