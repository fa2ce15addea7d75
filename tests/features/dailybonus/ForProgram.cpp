/*
 * Wins a daily bonus by opening a box, notes the drawn gift, and after the break compares it with
 * what the player gains.
 */
#include "app/due/Winnings.h"
#include "features/dailybonus/WGDailyBonusManager.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace dailybonusWon({
    "features/dailybonus",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kBack,
    [](WonAndPaidTest& player) {
      WGDailyBonusManager::Instance()->ShowDailyBonusPopup();
      player.Tap("Box3");
      player.Do("until GiftBox");
      player.noted = Winnings::Drawn("DailyBonusRegular").Write();
    },
    [](WonAndPaidTest& player) {
      // If no gift box shows after the break, a different box is tapped on purpose: the gift must
      // be the one already drawn, whichever box is chosen.
      if (!player.Sees("GiftBox") && WGDailyBonusManager::isReadyToCollect()) {
        player.GoTo(SceneType::Lobby);
        WGDailyBonusManager::Instance()->ShowDailyBonusPopup();
        player.Tap("Box1");
      }
      const Json gift = JsonOf(player.noted);
      player.Wait(1);  // it opens by itself
      return ToText(gift[size_t{0}][size_t{1}].Text() == player.Gain());
    },
    "True",
});
