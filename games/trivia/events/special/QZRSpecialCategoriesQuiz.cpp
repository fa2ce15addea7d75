/*
 * Copies the event's question count and difficulties into the quiz at construction, then draws
 * each question by its place in that list.
 */
#include "games/trivia/events/special/QZRSpecialCategoriesQuiz.h"

#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"
#include "games/trivia/round/QZRMainController.h"

#include <algorithm>

DESCRIBE(QZRSpecialCategoriesQuiz, QZRQuizProgress) {}

// It takes all that it needs now: the event may end while it is played.
QZRSpecialCategoriesQuiz::QZRSpecialCategoriesQuiz(std::shared_ptr<QZRSubCategoryData> data,
                                                   const QZRSpecialCategoriesEventHandler& event)
    : QZRQuizProgress(std::move(data)) {
  // The requirement equals the length: a quiz of 5 questions asks for 5 right answers.
  correctAnswerRequirement = quizLength = event.GetQuizLength();
  quizLevel = event.getQuizProgress() + 1;
  starMultiplierIndex = 0;
  myArrayIndex.clear();
  for (int i = 0; i < quizLength; ++i) myArrayIndex.push_back(event.GetQuestionDifficulty(i));
}

bool QZRSpecialCategoriesQuiz::IsBeingPlayed() {
  return dynamic_cast<const QZRSpecialCategoriesQuiz*>(QZRMainController::getCurrentGame());
}

void QZRSpecialCategoriesQuiz::GetNextQuestion(bool extraLifeQuestion) {
  // An extra-life question adds 0 and so repeats the difficulty of the one before. The clamp keeps
  // the index inside the list: with 5 questions it stops at 4.
  quizProgressIndex = std::clamp(quizProgressIndex + !extraLifeQuestion, 0, quizLength - 1);
  DrawQuestion(myArrayIndex[quizProgressIndex]);
}
