#pragma once
// Stars, the golden currency of the trivia game. Those of quizzes go through AwardStar; clubs and
// events have counted them before, see QuizReward::Count.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"

class QZRStarsManager : public KestrelSingleton<QZRStarsManager> {
 public:
  static Event<int>& OnStarAwarded;  // how many, with the loyalty bonus

  // Without a source tracking hears nothing.
  static void AwardStar(int earnedAmount, std::string_view source, std::string_view subSource = {},
                        Json additionalParam = {});
  static int WithBonus(int earnedAmount);
};
