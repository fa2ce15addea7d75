/*
 * Ties reward types to data keys, sprites and payout names through one table, kKinds, which
 * reading, paying and drawing share. A type without a row, such as None, pays nothing and has no
 * picture.
 */
#include "events/frame/kit/EventReward.h"

#include "app/due/Winnings.h"
#include "events/frame/kit/EventData.h"

#include <algorithm>

using enum GameEventRewardType;

// The order of the rows decides which reward Read takes, so moving one can change what an event
// gives.
static constexpr struct PaidKind {
  GameEventRewardType type;
  std::string_view key, picture;
  std::string_view name;  // as Rewards knows it
} kKinds[] = {
    {Coins, "coins", "ui/currencies/coin", "credits"},
    {GoldenCurrency, "golden_currency", "ui/currencies/apple", "golden_won"},
    {BonusWheel, "bonus_wheel", "events/frame/wheel", "bonus_wheel"},
    {BonusSlots, "bonus_spin", "pictures/slot-machine", "bonus_spin"},
    {Food, "food", "ui/currencies/food", "pets_food"},
    {Spins, "spins", "pictures/slot-machine", "spins"},
};

static const PaidKind* PaidKindOf(GameEventRewardType type) {
  const auto* const kind = std::ranges::find(kKinds, type, &PaidKind::type);
  return kind == std::end(kKinds) ? nullptr : kind;
}

EventReward EventReward::Read(const EventData& data, const EventReward& fallback) {
  for (const auto& kind : kKinds)
    if (const Decimal amount = data.Get(kind.key, Decimal()); amount > Decimal())
      return {kind.type, amount};
  return fallback;
}

// Goes by the order of the data, not of the table. Only the comparison with the key ignores case
// and outer spaces; the amount is read by the member's exact name. {"Food": 5, " Coins ": 20}
// gives 20 coins, as food is not accepted here.
EventReward EventReward::ReadFirstPrize(const EventData& data, const EventReward& fallback) {
  for (const JsonMember& member : data.json().Members()) {
    for (const auto& kind : kKinds) {
      const EventReward prize{kind.type, data.Get(member.name, 0)};
      if (kind.key == ToLower(Trim(member.name)) && prize.amount > Decimal() &&
          (prize.type == Coins || prize.isBonusGame()))
        return prize;
    }
  }
  return fallback;
}

bool EventReward::isBonusGame() const {
  return type == BonusWheel || type == BonusSlots;
}

void EventReward::AddTo(WonPrize& prize) const {
  // A bonus game counts once whatever its amount: a wheel of 50 adds 1.
  if (const PaidKind* const kind = PaidKindOf(type))
    prize.Add(kind->name, isBonusGame() ? 1 : amount);
}

std::string EventReward::picture() const {
  const PaidKind* const kind = PaidKindOf(type);
  return kind ? std::string(kind->picture) : "";
}

// Converts by name because the numbers differ: Spins is 2 in one enum and 6 in the other.
GameEventRewardType ToGameEventRewardType(LDQEventRewardType type) {
  return ValueOf<GameEventRewardType>(NameOf(type)).value_or(None);
}
