#pragma once
// The stars and coins of a quiz, with what tracking is told of them.

#include "engine/data/Json.h"

#include <string_view>

class QZRQuizProgress;

struct QuizReward {
  static constexpr std::string_view kStarSource = "QZR Quiz Complete",
                                    kCoinSource = "QZRQuizComplete";

  static QuizReward Of(const QZRQuizProgress& quiz, int chestMultiplier);
  static int TimesStars();  // the stars come so often, in a crazy category
  // Clubs and events hear of stars as soon as they are certain, for they may be over when the chest
  // is opened, and then only of what comes on top.
  void Count(QZRQuizProgress& quiz) const;
  void Pay() const;

  int stars = 0, coins = 0;
  Json starFacts, coinFacts;
};
