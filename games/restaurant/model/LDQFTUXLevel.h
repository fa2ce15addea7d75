#pragma once
// One of the first ninety spins, which are the same for every player: what it wins, and for an
// attack or raid whom it meets and how it ends.

#include "engine/data/Decimal.h"
#include "games/restaurant/odds/LDQSymbol.h"

#include <string>

namespace Larderlux {

struct LDQFTUXLevel {
  int SpinNum = 0;  // from 1
  LDQPayout Payout = LDQPayout::None;
  bool AttackResult = false;  // true: it hits
  Decimal RaidTreasureAmount;
  std::string RaidResult;  // the share of the treasure that is found: "6/6", "5/6" or "1/3"
  int OpponentLevel = 0;
  int OpponentObjects = 0;
};

}  // namespace Larderlux
