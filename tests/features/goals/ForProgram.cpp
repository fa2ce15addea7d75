/*
 * Wins the hint goal by reaching its first target of 3, then expects its Collect button to pay 60
 * after two days.
 */
#include "features/goals/WGChallengeController.h"
#include "tests/program/WonAndPaid.h"

static const WonPlace goalsWon({
    "features/goals",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kTwoDays,
    [](WonAndPaidTest&) {
      WGChallengeController::Instance()->gainProgress(ChallengeType::UseAnyHint, 3);
    },
    [](WonAndPaidTest& player) { return player.CollectIn("WGChallengeWindow", "Middle/Collect"); },
    "60",
});
