/*
 * Registers the bonus wheel as a place where a win must outlive a kill: one step notes the wealth
 * and opens a wheel, the other counts what is left of it.
 */
#include "app/App.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "tests/program/WonAndPaid.h"
#include "ui/windows/WGWindowManager.h"

static Decimal Wealth() {
  return App::Player()->credits() + App::Player()->stars();
}

static int WheelsToPlay() {
  int wheels = 0;
  for (const WonPrize& prize : Winnings::Abandoned())
    for (const auto& [type, amount] : prize.things) wheels += type == "bonus_wheel";
  return wheels;
}

static const WonPlace bonusWon({
    "events/bonus",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kKill,
    [](WonAndPaidTest& player) {
      player.noted = ToText(Wealth());
      Rewards::PlayFor("bonus_wheel", "Test", {}, {});
      player.Wait(1);
    },
    [](WonAndPaidTest& player) {
      WGWindowManager::Instance()->CloseAllWindows();
      player.Wait(1);
      const bool played = ToText(Wealth()) != player.noted;  // Back spins it, and that pays
      // An unspun wheel gives 1 + 0 and a paid one 0 + 1; a lost one would give 0.
      return ToText(WheelsToPlay() + played);
    },
    "1",
});
