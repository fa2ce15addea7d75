#include "tests/program/WonEvent.h"

// Its first reward is open from the start.
static const WonEvent seasonPassWon({"events/season", GameId::Lexomire, "SeasonPass",
                                     [](WGEventHandler&) {}, WonEvent::Comes::kByNotice});
