/*
 * Describes the mystery gift as something won: the first function keeps a gift for the player and
 * enters the game, the second enters again, collects it and returns the gain.
 */
#include "app/due/Winnings.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace giftsWon({
    "events/gifts",
    GameId::Pocketril,
    50,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) {
      // As from the win of the level before.
      Winnings::Keep({.id = "mystery gift", .things = {{"mystery_gift", 1}}});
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
