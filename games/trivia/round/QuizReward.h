#pragma once
// The stars and coins of a quiz, with what tracking is told of them.

#include "engine/data/Json.h"

class QZRQuizProgress;

struct QuizReward {
  static QuizReward Of(const QZRQuizProgress& quiz, int chestMultiplier);
  void Pay() const;

  int stars = 0, coins = 0;
  Json starFacts, coinFacts;
};
