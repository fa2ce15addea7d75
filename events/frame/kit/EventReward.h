#pragma once
// What events give: as their data name it, and as windows show it. Winnings pays it.

#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"

class EventData;
struct WonPrize;

enum class GameEventRewardType { None, Coins, GoldenCurrency, BonusWheel, BonusSlots, Food, Spins };
ENUM_NAMES(GameEventRewardType, None, Coins, GoldenCurrency, BonusWheel, BonusSlots, Food, Spins)

struct EventReward {
  GameEventRewardType type = GameEventRewardType::None;
  Decimal amount;

  // From {"coins": 200}; also "golden_currency", "bonus_wheel", "bonus_spin", "food" and "spins".
  // Of several, the first in this order with an amount above 0.
  static EventReward Read(const EventData& data, const EventReward& fallback);
  // Coins or a bonus game: the first that the data name with a whole amount above 0, however they
  // spell it.
  static EventReward ReadFirstPrize(const EventData& data, const EventReward& fallback);

  bool isBonusGame() const;
  void AddTo(WonPrize& prize) const;  // for WGEventHandler::Owes
  std::string picture() const;        // the name of a sprite; empty for None
};

// ---- one step on the ladder of an event of points ----

enum class LDQEventRewardType { None, Coins, Spins, GoldenCurrency, Food };
ENUM_NAMES(LDQEventRewardType, None, Coins, Spins, GoldenCurrency, Food)
GameEventRewardType ToGameEventRewardType(LDQEventRewardType type);

struct LDQEventRewardData {
  LDQEventRewardType rewardType = LDQEventRewardType::None;
  Decimal rewardQty;  // -1: still to be taken from a table of coin values
  int pointsReq = 0;  // from the step before
  Json metaData;
};
