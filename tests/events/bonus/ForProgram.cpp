#include "app/due/Winnings.h"
#include "events/frame/EventHooks.h"
#include "events/frame/kit/EventReward.h"
#include "tests/program/WonAndPaid.h"
#include "ui/windows/WGWindowManager.h"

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
      EventHooks::Get().playBonusGame({GameEventRewardType::BonusWheel, "Test", {}, {}});
      player.Wait(1);
    },
    [](WonAndPaidTest& player) {
      WGWindowManager::Instance()->CloseAllWindows();
      player.Wait(1);
      return ToText(WheelsToPlay());
    },
    "1",
});
