#include "debug/panel/DebugPage.h"
#include "debug/panel/DebugText.h"
#include "minigames/quiz/WordQuizManager.h"

using Game = KVQ::Minigames::WordQuiz::WordQuizManager;

static constexpr const char* kElsewhere = "Only in Word Quiz.";

static const DebugText pool("GetWordQuizPool", [] {
  return Game::Instance() ? Game::Instance()->ReturnWordPool() : kElsewhere;
});

static const DebugPage::More onMinigames(kAllGames, "DebugOptions_Minigames", [](DebugRows& rows) {
  rows.In("Word Quiz Hacks");
  rows.Hud("WordQuizShowCurrentLevelPool", "Show Current Level Pool", 25,
           "Current Level Pool + Used Levels", "GetWordQuizPool")
      .Needs(Game::Instance, kElsewhere)
      .HidesPanel();
  rows.Shows("WordQuizShowAnswer", "Show Answer", 26, &Game::ReturnCurrentAnswer);
});
