#pragma once
// The stars and coins of a quiz, with what tracking is told of them.

#include "engine/data/Json.h"

#include <string_view>

class QZRQuizProgress;

struct QuizReward {
  static constexpr std::string_view kStarSource = "QZR Quiz Complete",
                                    kCoinSource = "QZRQuizComplete";

  static QuizReward Of(const QZRQuizProgress& quiz, int chestMultiplier);
  void Pay() const;

  int stars = 0, coins = 0;
  Json starFacts, coinFacts;
};
