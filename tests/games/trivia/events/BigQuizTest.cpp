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
  Do("offline on");
  Tap("\"COLLECT\"");
  Do("gone QZRBigQuizEventPopup");
  Do("offline off");
  ComeBack();
  EXPECT_FALSE(QZRBigQuizEvent::Instance);
  EXPECT_EQ(Gems(), gems + 70);

  Do("idle");
  CKeystash::DeleteKey("BigQuiz");  // by now the server knows
  ComeBack();
  EXPECT_FALSE(QZRBigQuizEvent::Instance);
}

TEST_F(BigQuizTest, ItsWindowComesOnceADayAndNeverWithoutAGoal) {
  BeginWith("BigQuiz");
  for (const auto& [later, comes] : {std::pair{"+1s", true}, {"+1h", false}, {"+1d", true}}) {
    Do(Concat("clock ", later));
    WGWindowManager::Instance()->CloseAllWindows();
    Wait(1);
    QZRBigQuizEvent::Instance->OnGameSceneBegan();
    Wait(0.5);
    EXPECT_EQ(Sees("QZRBigQuizEventPopup"), comes) << later;
  }
  Do(R"(event BigQuiz {"economy": null})");
  EXPECT_FALSE(QZRBigQuizEvent::Instance);
}
