#pragma once
// Stars, the golden currency of the trivia game. Every star that is won goes through AwardStar, so
// that clubs and events count it.

#include "app/KestrelSingleton.h"
#include "engine/data/Json.h"

class QZRStarsManager : public KestrelSingleton<QZRStarsManager> {
 public:
  static Event<int> OnStarAwarded;  // how many, with the loyalty bonus

  // Without a source tracking hears nothing. Those that were `counted` are no news for clubs and
  // events.
  static void AwardStar(int earnedAmount, std::string_view source, std::string_view subSource = {},
                        Json additionalParam = {}, bool counted = false);
  static int WithBonus(int earnedAmount);
};
