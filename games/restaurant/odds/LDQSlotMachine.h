#pragma once
// Spins are not drawn one by one. The machine rolls twenty sessions ahead and serves the one that
// brings the player closest to finishing the restaurant without getting there. LDQManager says
// when.

#include "app/KestrelSingleton.h"
#include "games/restaurant/odds/LDQSpin.h"

namespace Larderlux {

class LDQSlotMachine : public KestrelSingleton<LDQSlotMachine> {
 public:
  static constexpr int kCandidates = 20;

  // For the debug pages: every spin wins this.
  static std::optional<LDQPayout> HackType();
  static void SetHackType(std::optional<LDQPayout> type);

  void Init() { LDQSpin::initAliasMethod(); }
  // `levelProgress`: coins that count as spent on this restaurant already.
  void CalculateSessionOutcome(int spinBet, int spinBalance, const Decimal& coinBalance,
                               int shieldBalance, const LDQLevelDef& currentLevel,
                               const Decimal& levelProgress);
  // The first of the highest winnings from `low` to `need`; none when all lie outside.
  static std::optional<int> BestOf(std::span<const Decimal> winnings, const Decimal& low,
                                   const Decimal& need);

  int getSpinsRemaining() const { return spinSeries.count(); }  // Nothing calls this yet.
  std::optional<LDQSpin> getNextSpin();
  std::optional<LDQSpin> getNextSpinByType(LDQPayout payoutType) { return Serve(payoutType); }

  LDQSpinSeries spinSeries;
  int nextSpinIndex = 0;
  std::optional<LDQPayout> forcedOnce;  // for scripts: what the next free spin wins

 protected:
  void InitKestrelSingleton() override { Init(); }

 private:
  std::optional<LDQSpin> Serve(std::optional<LDQPayout> forced);
};

}  // namespace Larderlux
