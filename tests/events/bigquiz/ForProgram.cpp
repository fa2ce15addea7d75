/*
 * Registers a way to win BigQuiz: raise the player's level by levelsNeeded, save, then report the
 * category complete.
 */
#include "app/player/Player.h"
#include "events/bigquiz/QZRBigQuizEvent.h"
#include "tests/program/WonEvent.h"

static const WonEvent bigQuizWon({
    "events/bigquiz",
    GameId::Saywheel,
    "BigQuiz",
    [](WGEventHandler& event) {
      App::Player()->SetLevel(App::Player()->level() + As<QZRBigQuizEvent>(event).levelsNeeded);
      App::Player()->SaveState();
      As<QZRBigQuizEvent>(event).OnCategoryComplete();
    },
});
