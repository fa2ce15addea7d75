/*
 * Chooses a whole series of spins in advance and then hands it out one by one.
 * CalculateSessionOutcome must run before there is anything to serve; until then, and after the
 * last spin, getNextSpin returns nothing. A forced payout replaces the result of a spin as it is
 * served, without changing the chosen series.
 */
#include "games/restaurant/odds/LDQSlotMachine.h"

#include "app/SceneManagers.h"
#include "engine/data/Log.h"
#include "engine/scene/World.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/model/LDQLevelDef.h"

namespace Larderlux {

static const GameManager<LDQSlotMachine> slotMachineManager(kRestaurantGame, "LDQSlotMachine", 1);

static std::optional<LDQPayout>& hackType = PerWorld();

std::optional<LDQPayout> LDQSlotMachine::HackType() {
  return hackType;
}

void LDQSlotMachine::SetHackType(std::optional<LDQPayout> type) {
  hackType = type;
  Log::Error(type ? ToText(*type) : "Clear Hack");
}

// A series that has won too much is out, so it is not played on: the work is bounded by what the
// restaurant costs, however many spins the player holds.
void LDQSlotMachine::CalculateSessionOutcome(int spinBet, int spinBalance,
                                             const Decimal& coinBalance, int shieldBalance,
                                             const LDQLevelDef& currentLevel,
                                             const Decimal& levelProgress) {
  const Decimal total = currentLevel.TotalBuildCost();
  // What the player still has to win to pay for the rest. It is negative when his coins already
  // suffice; every series then counts as 0, which lies above it, and the choice falls to chance.
  const Decimal need = total - levelProgress - coinBalance;
  LDQSpinSeries candidates[kCandidates];
  Decimal winnings[kCandidates];
  for (int i = 0; i < kCandidates; ++i) {
    candidates[i] =
        LDQSpin::RunSpinSeries(spinBet, spinBalance, coinBalance, shieldBalance, currentLevel);
    winnings[i] = candidates[i].totalCoinGain(need);
  }
  // The window is a tenth of the total cost wide. With a total of 1000, progress of 300 and 200
  // coins, the need is 500 and the window 400 to 500: of winnings of 380, 450, 470 and 510, the
  // 470 is taken.
  const std::optional<int> best = BestOf(winnings, need - total / 10, need);
  spinSeries = candidates[best ? *best : Random().Below(kCandidates)];
  nextSpinIndex = 0;
}

std::optional<int> LDQSlotMachine::BestOf(std::span<const Decimal> winnings, const Decimal& low,
                                          const Decimal& need) {
  std::optional<int> best;
  // The strict comparison keeps the earlier of two equal winnings.
  for (int i = 0; i < std::ssize(winnings); ++i)
    if (winnings[i] >= low && winnings[i] <= need && (!best || winnings[i] > winnings[*best]))
      best = i;
  return best;
}

std::optional<LDQSpin> LDQSlotMachine::getNextSpin() {
  // A result forced once goes before the lasting one and is cleared by being read. With neither
  // set, the spin keeps what it rolled.
  return Serve(forcedOnce ? std::exchange(forcedOnce, std::nullopt) : hackType);
}

std::optional<LDQSpin> LDQSlotMachine::Serve(std::optional<LDQPayout> forced) {
  std::optional<LDQSpin> spin = spinSeries.Next();
  if (!spin) return {};
  ++nextSpinIndex;
  // Next has already prepared the following spin from the rolled result, so the forced one changes
  // only the copy that is served.
  spin->SetSpin(forced);
  return spin;
}

}  // namespace Larderlux
