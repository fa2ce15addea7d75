#pragma once
// A level of the Special Categories event: the event gives its length and its difficulties, and the
// player's own level stays as it is.

#include "games/trivia/round/QZRQuizProgress.h"

class QZRSpecialCategoriesEventHandler;

class QZRSpecialCategoriesQuiz : public QZRQuizProgress {
 public:
  QZRSpecialCategoriesQuiz(std::shared_ptr<QZRSubCategoryData> data,
                           const QZRSpecialCategoriesEventHandler& event);
  static bool IsBeingPlayed();

  bool quizLevelsPlayer() const override { return false; }
  void GetNextQuestion(bool extraLifeQuestion) override;
};
