/*
 * Checks the debug pages of the Quizline game: answering aids, locales, forced categories and the
 * nearly used-up question pool. The fixture starts the game in its constructor, and each test
 * opens the page it needs. Results are read back through the rows or from QZRDataParser, whose
 * progress the tests also write directly.
 */
#include "app/player/Player.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRMainController.h"
#include "games/trivia/round/QZRQuizProgress.h"
#include "tests/debug/panel/DebugTest.h"

class TriviaPagesTest : public DebugTest {
 protected:
  TriviaPagesTest() : DebugTest(GameId::Quizline) { StartOnTestDevice(); }
};

TEST_F(TriviaPagesTest, AutoAnswerBringsFastModeAndTheShareIsRounded) {
  Open("");
  Use("AutoAnswer");
  // The second press turns AutoAnswer off again, but FastMode, which came with it, stays on.
  Use("AutoAnswer");
  EXPECT_EQ(Get("AutoAnswer"), "False");
  EXPECT_EQ(Get("FastMode"), "True");

  EXPECT_EQ(Get("AnswerPct"), "0 / 0 = 0");
  QZRDataParser::Progress().totalSeenQuestions = 8;
  // Halves go to the even number: 3 of 8 is 37.5 and shows as 38, while 1 of 8 is 12.5 and shows
  // as 12. With no questions seen the share is 0, not a division by zero.
  for (const auto& [correct, text] : {std::pair(3, "3 / 8 = 38"), std::pair(1, "1 / 8 = 12")}) {
    QZRDataParser::Progress().totalCorrectQuestions = correct;
    EXPECT_EQ(Get("AnswerPct"), text);
  }
}

TEST_F(TriviaPagesTest, TheLocalesGoRound) {
  Open("DebugOptions_Locales_QZR");
  for (const char* locale : {"en-ca", "en-gb", "en-in", "en-ph", "en-au", "es-419", "en-us"}) {
    Use("HackLocale");
    EXPECT_EQ(Get("LocaleFromEcon"), locale);
  }
}

TEST_F(TriviaPagesTest, ASelectionForcesItsSlotUntilItIsCleared) {
  App::Player()->SetLevel(300);
  Open("DebugOptions_QZRCategoryHack");
  const QZRCategoryLists& lists = QZRDataParser::Instance()->getAvailableSubCategories();
  const std::string first =
      std::ranges::find(lists, "Sports", &QZRPrimaryCategory::name)->subCategories.at(0);
  // The number counts from one, and 0 or 999, which lie outside the list, fall back to the first
  // subcategory. Only -1 clears the slot.
  for (const char* number : {"1", "0", "999"}) {
    Set("SportsCategorySelected", number);
    EXPECT_EQ(QZRDataParser::Instance()->HackCategories[1], first) << number;
  }
  Set("SportsCategorySelected", "-1");
  EXPECT_EQ(QZRDataParser::Instance()->HackCategories[1], "");
}

TEST_F(TriviaPagesTest, NearlyExhaustingLeavesTwoQuestionsAndTakesNoneBack) {
  Open("DebugOptions_QZRCategoryHack");
  EXPECT_EQ(Get("CatInfo"), "no current quiz");
  Enter(SceneType::Game);
  Do("debug close");
  ASSERT_TRUE(Until([this] {
    const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
    // Until a quiz exists, each poll plays on with "solve". Once there is one, the poll only waits
    // for its question to be loaded.
    if (!quiz) Does("solve");
    return quiz && !quiz->currentQuestionData.questionID.empty();
  }));
  const QZRQuizProgress& quiz = *QZRMainController::getCurrentGame();
  const int difficulty = quiz.currentQuestionData.difficulty;
  const int all = int(quiz.myData->OfDifficulty(difficulty)->size());
  // A reference into the stored progress, so that writing to it below changes what the row works
  // on.
  int& seen =
      QZRDataParser::Progress().GetSubCatProgress(quiz.quizCategory).seenQuestions[difficulty];
  Open("DebugOptions_QZRCategoryHack");
  // The row raises the count to two below the total but never lowers it. With 20 questions, 1
  // becomes 18, while 19 stays 19.
  for (const int before : {1, all - 1}) {
    seen = before;
    Use("NearlyCompleteCat");
    EXPECT_THAT(Get("CatInfo"),
                testing::EndsWith(Format(" {}/{} Completed", std::max(before, all - 2), all)));
  }
}
