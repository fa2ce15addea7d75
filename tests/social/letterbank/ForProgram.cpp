/*
 * Registers a case that feeds the letter bank an eligible club with a total of 1500 and a first
 * tier paying 25.
 */
#include "tests/program/WonEvent.h"

static const WonEvent letterBankWon({
    "social/letterbank",
    GameId::Lexomire,
    "LetterBank",
    [](WGEventHandler& event) {
      WonEvent::Hear(event,
                     R"({"eligible": true, "club_total": 1500, "reward_req": {"eligible": true},
                       "economy": {"rew": {"t_1": {"c_ch": 100, "c_amt_ch": [{"amt": 25, "ch": 1}]}}}})");
    },
    WonEvent::Comes::kAnew,
});
