/*
 * Rounds the trivia store's bonus to even steps and writes the current quiz and the open
 * categories as text for the debug panel. The text methods append, so whatever the caller has
 * already put in the string stays.
 */
#include "games/trivia/QZRGameplayBehavior.h"

#include "app/behavior/MetaGameBehavior.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/round/QZRMainController.h"

Decimal QZRGameplayBehavior::CalculateStoreBonusPercent(const Decimal& credits, float salePrice,
                                                        int) const {
  // Twenty steps make a whole: a bonus of 0.37 is 7.4 steps, rounds to 7 and comes out as 0.35.
  // The base gets a fixed 2 as its last argument, whatever the caller passed.
  constexpr int kStepsInAWhole = 20;
  const Decimal bonus = GameplayBehavior::CalculateStoreBonusPercent(credits, salePrice, 2);
  return (bonus * kStepsInAWhole).Round() / kStepsInAWhole;
}

void QZRHackBehavior::AppendGameLevelInfo(std::string& text) const {
  const QZRQuizProgress* const quiz = QZRMainController::getCurrentGame();
  if (!quiz) {
    text += "NO DATA WHILE NOT IN GAMEPLAY\n";
    return;
  }
  std::string order;
  for (const int difficulty : quiz->myArrayIndex)
    order += Concat(order.empty() ? "" : ",", difficulty);
  text += Concat("CURRENT QUIZ DATA\n", "Category : ", quiz->quizCategory, "\n");
  // Counted from 1: after two counted answers this shows 3.
  text += Concat("current question : ", quiz->countedAnswers() + 1, "\n");
  text += Concat("current difficulty array : [", order, "]\n");
  text += Concat("current quiz length ", quiz->quizLength, "\n_____\nCURRENT QUESTION DATA\n");
  if (const QuestionData& question = quiz->currentQuestionData; !question.questionID.empty())
    text += Concat("question ID ", question.questionID, "\ndifficulty ", question.difficulty, "\n");
}

void QZRHackBehavior::AppendCategoriesInfo(std::string& text) const {
  text += Format("Current Level: {0}\n", MetaGame().PlayerLevel());
  for (const auto& [name, subCategories] : QZRDataParser::Instance()->getAvailableSubCategories()) {
    if (subCategories.empty()) continue;
    text += Concat("\n", name, "\n");
    for (size_t i = 0; i < subCategories.size(); ++i)
      text += Format("{0} - {1}\n", i + 1, subCategories[i]);
  }
}
