#include "app/player/Prefs.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace giftsWon({
    "events/gifts",
    GameId::Pocketril,
    50,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) {
      Prefs::SetInt("mystery_gift_waiting",
                    1);  // as from the win of the level before
      player.Enter(SceneType::Game);
      player.Wait(1);
    },
    [](WonAndPaidTest& player) {
      player.Enter(SceneType::Game);
      player.TapIn("WGMysteryGiftPopup", "Collect");
      return player.Gain();
    },
    "200",
});
