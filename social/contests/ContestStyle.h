#pragma once
// All in which tournaments and the leaderboard differ from game to game. A game with another style
// answers from its own folder; every other one has the usual.

#include "app/Steps.h"

#include <string_view>

struct ContestStyle {
  static inline Lasting<Question<ContestStyle>> OfThisGame{"ContestStyle.OfThisGame"};

  bool paysGems = false;      // in place of the leaderboard's coins and the tournament's pet food
  bool scoresInFull = false;  // "12,345", not "12.3K"
  bool spellsTime = false;    // "1d 02h 03m 04s", not "1:02:03:04"
  bool pluralName = false;    // "LEADERBOARDS", and no rank on its button in the lobby
  bool playsQuizzes = false;  // for the line that tells how points are earned
  std::string_view leaderboardIntro;  // a door, opened in place of the list the first time
};
