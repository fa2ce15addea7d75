#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "tests/program/WonAndPaid.h"

// No game of ours fills this chest, but the next one may.
static const WonPlace extraWordsWon({
    "words/extra",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest&) { Prefs::extraProgress = 12, Prefs::totalExtraAdded = 12; },
    [](WonAndPaidTest& player) {
      player.EnterLevel();
      player.Open("WGExtraWordsPopup");
      player.Tap("Collect");
      player.Wait(1);
      return player.Gain();
    },
    "30",
});
