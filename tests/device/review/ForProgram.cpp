/*
 * Registers one won-and-paid case: the review popup is tapped through to Share, and collecting
 * there must bring 250.
 */
#include "tests/program/WonAndPaid.h"

static const WonPlace reviewWon({
    "device/review",
    GameId::Lexomire,
    30,
    WonAndPaidTest::Break::kLink,
    [](WonAndPaidTest& player) {
      player.Open("WGReviewPopup");
      for (const char* button : {"Star5", "Submit", "Share"}) player.Tap(button);
    },
    [](WonAndPaidTest& player) { return player.CollectIn("WGReviewPopup", "Collect"); },
    "250",
});
