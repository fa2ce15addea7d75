#pragma once
// A quiz is not saved, but the level that it wins is, some seconds before its chest pays. So what
// the chest holds at the least is kept among the Winnings meanwhile, and the lobby hands it to a
// player who has left it. Clubs and events have counted its stars by then: see QuizReward::Count.

#include <string_view>

class QZRQuizProgress;

class UnopenedChest {
 public:
  static constexpr std::string_view kId = "quiz_chest";  // for the screen that pays it
  static void Win(QZRQuizProgress& quiz);
  // With its first pick, if there is one, or a better one that is certain.
  static void Remember(QZRQuizProgress& quiz, int certainCard = 0);
  static int Stars();  // in the one that waits; none: 0
};
