/*
 * Cuts a prize down to what neither the ledger nor the waiting winnings cover.
 */
#include "events/frame/kit/RunResult.h"

#include "app/due/Winnings.h"
#include "app/player/Ledger.h"

std::string RunResult::Once(std::string_view run) {
  return Concat(run, " result");
}

WonPrize RunResult::StillDue(WonPrize prize) {
  if (prize.things.empty()) return prize;
  const Json had = Ledger::Had(prize.once)[prize.once];
  // Of 500 due, 200 in the ledger leave 300; if 300 more wait below, nothing stays due.
  for (auto& [type, amount] : prize.things)
    for (const auto& [balance, reward, good] : Ledger::kBalances)
      if (type == reward) amount -= had[balance].Decimal();
  for (const WonPrize& other : Winnings::All())
    if (other.id == Winnings::CameAlong(prize.once))
      for (auto& [type, amount] : prize.things) amount -= other.AmountOf(type);
  // Amounts below 0 go too, so an earlier, larger payment takes nothing back.
  std::erase_if(prize.things, [](const auto& thing) { return thing.second <= 0; });
  return prize;
}
