#pragma once
// A quiz is not saved, but the level that it wins is, some seconds before its chest pays. So what
// the chest holds at the least is kept among the Winnings meanwhile, and the lobby hands it to a
// player who has left it.

class QZRQuizProgress;

class UnopenedChest {
 public:
  static void Win(const QZRQuizProgress& quiz);
  // With its first pick, if there is one, or a better one that is certain.
  static void Remember(const QZRQuizProgress& quiz, int certainCard = 0);
  static void Forget();  // right before its screen pays
  static int Stars();    // in the one that waits; none: 0

  // Its stars belong to that run of the Star Championship, whenever it is opened.
  static void CountFor(int run);
  static void HaveCounted(int run);  // they have, there
  static int Run();                  // none: 0
  struct Opened {
    int run = 0, stars = 0;
  };
  static Opened TakeOpened();  // the one whose stars arrive; told once
  // Stars that a notice has given, of which that run never heard: the game was killed, or a clock
  // that was ahead had ended the run. He may have won other chests since.
  static int Unheard(int run);
};
