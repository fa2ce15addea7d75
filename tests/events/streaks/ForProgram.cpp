/*
 * Brings each streak event to a won prize by the shortest way, so that the program tests can check
 * that it is paid. Saved data, counters or odds are set directly instead of playing.
 */
#include "app/player/CKeystash.h"
#include "events/streaks/HintManiaEventHandler.h"
#include "events/streaks/SuperStreakEventHandler.h"
#include "tests/program/WonAndPaid.h"
#include "tests/program/WonEvent.h"

static const WonEvent hotStreakWon({
    "events/streaks",
    GameId::Lexomire,
    "HotStreak",
    [](WGEventHandler& event) {
      CKeystash::SetJson("hotStreakData", Json().Set("id", event.myEvent->id).Set("wonAt", 9));
      // Init reads the record just written, so the win arrives as it would from a saved game; the
      // id ties it to this run.
      event.Init(event.myEvent);
    },
});

static const WonEvent superStreakWon({
    "events/streaks",
    GameId::Lexomire,
    "SuperStreak",
    [](WGEventHandler& event) {
      auto& streaks = As<SuperStreakEventHandler>(event);
      // Taking the tier's own requirement keeps this a win whatever number of levels the data ask
      // for.
      streaks.levelsCompletedThisTier = streaks.getCurrentTierReq();
      streaks.SaveData();
    },
});

static const WonEvent wildWordWeekendWon({"events/streaks", GameId::Lexomire, "WildWordWeekend",
                                          [](WGEventHandler& event) { event.HackAddLevels(999); }});

// Its prizes are no part of what it owes.
static const WonPlace hintManiaWon({
    "events/streaks",
    GameId::Lexomire,
    110,
    WonAndPaidTest::Break::kEnd,
    [](WonAndPaidTest& player) {
      player.Do("event HintMania");
      HintManiaEventHandler& hints = *HintManiaEventHandler::Instance;
      // Odds of 100 and a single prize leave the roll one outcome, the 50 coins expected below.
      hints.hintRewardOdds = 100;
      hints.prizes = {{"coins", "credits", GameEventRewardType::Coins, 1, 50}};
      hints.RollForReward();
    },
    [](WonAndPaidTest& player) {
      HintManiaEventHandler* const hints = HintManiaEventHandler::Instance;
      // The handler may be gone after the break, hence the check for null.
      if (hints && hints->IsRewardReadyToCollect()) hints->CollectReward();
      player.TakeWon();
      return player.Gain();
    },
    "50",
});
