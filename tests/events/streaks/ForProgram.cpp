#include "app/player/CKeystash.h"
#include "events/streaks/HintManiaEventHandler.h"
#include "events/streaks/SuperStreakEventHandler.h"
#include "tests/program/WonEvent.h"

static const WonEvent hotStreakWon({
    "events/streaks",
    GameId::Lexomire,
    "HotStreak",
    [](WGEventHandler& event) {
      CKeystash::SetJson("hotStreakData", Json().Set("id", event.myEvent->id).Set("wonAt", 9));
      event.Init(event.myEvent);
    },
});

static const WonEvent superStreakWon({
    "events/streaks",
    GameId::Lexomire,
    "SuperStreak",
    [](WGEventHandler& event) {
      auto& streaks = As<SuperStreakEventHandler>(event);
      streaks.levelsCompletedThisTier = streaks.getCurrentTierReq();
      streaks.SaveData();
    },
});

static const WonEvent hintManiaWon({
    "events/streaks",
    GameId::Lexomire,
    "HintMania",
    [](WGEventHandler& event) {
      auto& hints = As<HintManiaEventHandler>(event);
      hints.hintRewardOdds = 100;
      hints.RollForReward();
    },
    WonEvent::Comes::kByNotice,
});

static const WonEvent wildWordWeekendWon({"events/streaks", GameId::Lexomire, "WildWordWeekend",
                                          [](WGEventHandler& event) { event.HackAddLevels(999); }});
