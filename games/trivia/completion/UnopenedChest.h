#pragma once
// A quiz is not saved, but the level that it wins is, some seconds before its chest pays. So what
// the chest holds at the least is stored meanwhile, and a player who leaves gets it at the next
// arrival.

class QZRQuizProgress;

class UnopenedChest {
 public:
  static void Remember(const QZRQuizProgress& quiz);  // with its first pick, if there is one
  static void Forget();                               // in the frame in which the chest pays
};
