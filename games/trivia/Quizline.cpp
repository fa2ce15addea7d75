// The trivia game: three categories to choose from, a few questions, a chest.

#include "app/AppConfigs.h"
#include "app/GameTypes.h"
#include "games/trivia/QZRGameplayBehavior.h"
#include "games/trivia/QZRMetaGameBehavior.h"
#include "games/trivia/econ/QZREcon.h"

static const GameTypes::Entry quizline({
    .id = GameId::Quizline,
    .econ = GameTypes::Make<GameEcon, QZREcon>,
    .gameplayBehavior = GameTypes::Make<GameplayBehavior, QZRGameplayBehavior>,
    .metaGameBehavior = GameTypes::Make<MetaGameBehavior, QZRMetaGameBehavior>,
    .hackBehavior = GameTypes::Make<HackBehavior, QZRHackBehavior>,
    .configure =
        [](AppConfigs& configs) {
          configs.appConfig->gameName = "Quizline";
          configs.appConfig->deeplinkScheme = "quizline";
          configs.appConfig->Free_Android.appName = "Quizline";
          configs.appConfig->Free_Android.packageName = "games.quizline";
        },
});
