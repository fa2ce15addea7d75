#pragma once
// A quiz is not saved, but the level that it wins is, some seconds before its chest pays. So what
// the chest holds at the least is stored meanwhile, and a player who leaves gets it at the next
// arrival.

class QZRQuizProgress;

class UnopenedChest {
 public:
  // With its first pick, if there is one, or a better one that is certain.
  static void Remember(const QZRQuizProgress& quiz, int certainCard = 0);
  static void Forget();  // in the frame in which the chest pays
  static int Stars();    // in the one that waits; none: 0
};
