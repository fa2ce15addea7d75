/*
 * Puts the level challenge one level short of its goal, then lets its handler complete that last
 * level.
 */
#include "events/levelchallenge/LevelChallengeHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent levelChallengeWon({
    "events/levelchallenge",
    GameId::Lexomire,
    "LevelChallenge",
    [](WGEventHandler& event) {
      LevelChallengeHandler::CompletedLevels.Set(LevelChallengeHandler::RequiredLevels() - 1);
      event.OnLevelComplete(1);
    },
});
