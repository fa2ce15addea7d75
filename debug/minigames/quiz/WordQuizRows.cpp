/*
 * Registers a text with the word pool of the quiz minigame and adds rows for that pool and for the
 * current answer to the minigames page. The pool row finds its text by the name GetWordQuizPool,
 * which must match in both places.
 */
#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "minigames/quiz/WordQuizManager.h"

static constexpr const char* kElsewhere = "Only in Word Quiz.";

static const DebugText pool("GetWordQuizPool", [] {
  return KVQ::Minigames::WordQuiz::WordQuizManager::Instance()
             ? KVQ::Minigames::WordQuiz::WordQuizManager::Instance()->ReturnWordPool()
             : kElsewhere;
});

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Word Quiz Hacks");
  rows.Hud("WordQuizShowCurrentLevelPool", "Show Current Level Pool", 25,
           "Current Level Pool + Used Levels", "GetWordQuizPool")
      .Needs(KVQ::Minigames::WordQuiz::WordQuizManager::Instance, kElsewhere)
      .HidesPanel();
  // The answer comes straight from a method of the manager, so this row needs no registered text.
  rows.Shows("WordQuizShowAnswer", "Show Answer", 26,
             &KVQ::Minigames::WordQuiz::WordQuizManager::ReturnCurrentAnswer);
});
