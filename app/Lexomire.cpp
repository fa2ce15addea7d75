// The default game: words from a wheel of letters, found in a crossword. Its classes are the ones
// that every game starts from.

#include "app/AppConfigs.h"
#include "app/GameTypes.h"

static const GameTypes::Entry lexomire({
    .id = WordGames::GameNames::Lexomire,
    .configure =
        [](AppConfigs& configs) {
          configs.appConfig->gameName = "Lexomire";
          configs.appConfig->deeplinkScheme = "lexomire";
          configs.appConfig->Free_Android.appName = "Lexomire";
          configs.appConfig->Free_Android.packageName = "games.lexomire";
        },
});
