#pragma once
// One spin: the balances before it, what the reels show and what that wins. Screens only present
// what it says. It carries its own dice, so a spin that is not played yet stands for the whole
// series that follows from it, and a series of any length takes the room of one spin.

#include "engine/data/Decimal.h"
#include "engine/data/Random.h"
#include "games/restaurant/odds/OutcomeTable.h"

#include <optional>

namespace Larderlux {

struct LDQLevelDef;
class LDQSpinSeries;

class LDQSpin : public ReelCodes {
 public:
  using Result = OutcomeTable::Result;
  using PackedResultsId = OutcomeTable::Id;

  // ---- the odds in force; not saved ----
  static PackedResultsId currentPackedResultsId();
  static const std::vector<Result>& packedResults();  // Nothing calls this yet.
  // Have LDQManager roll the session anew afterwards.
  static void SwapSlotOutcomeResults(PackedResultsId resultsId);
  static void initAliasMethod();  // ahead of the first draw
  static int rollResultIndex();   // Nothing calls this yet.

  // Until the spins are used up.
  static LDQSpinSeries RunSpinSeries(int startSpinBet, int startSpinBalance,
                                     const Decimal& startCoinBalance, int startShieldBalance,
                                     const LDQLevelDef& levelDef);

  // Takes the odds and the limits that are in force now.
  LDQSpin(int rSpinBet, int rSpinBalance, const Decimal& rCoinBalance, int rShieldBalance,
          const LDQLevelDef& rLevelDef, bool rSpinToEmpty = false);

  std::optional<LDQSpin> Spin();  // plays this one; the next is not played yet
  void Play();
  bool isLast() const { return !spinToEmpty || spinBalance < 1; }  // once played
  void BecomeNext();
  void DeductBet();
  void RollSpin();
  void GivePayout();
  void SetSpin(std::optional<LDQPayout> hackSpinType);    // another result than the rolled one
  Decimal SetRaidAttackResults(const Decimal& winnings);  // how much more that is than before

  std::string ReelResult(int reel) const;  // 0 to 2; a name of LDQSymbol
  std::string reel1Result() const { return ReelResult(0); }
  std::string reel2Result() const { return ReelResult(1); }
  std::string reel3Result() const { return ReelResult(2); }
  std::string ToString() const;

  int spinBet;
  int spinNumber = 0;
  bool spinToEmpty;
  int spinBalance;  // once played: after the bet, before the winnings
  Decimal coinBalance;
  int shieldBalance;
  const LDQLevelDef* levelDef;

  int reelsPacked = Pack(ATTACK, RAID, SPIN);
  LDQPayout payout = LDQPayout::None;
  bool anticipateReel3 = false;
  Decimal coinGain;  // of an attack or raid: provisional, until its screen knows better
  Decimal attackOrRaidPotentialCoins;
  int shieldGain = 0, spinGain = 0, eventSymbolGain = 0;

 private:
  void Show(const Result& result);

  const OutcomeTable* table_;
  StableRandom dice_;
  int maxShields_, spinsPerContainer_, eventPoints_;
};

// The spins that are still to come, in their order.
class LDQSpinSeries {
 public:
  LDQSpinSeries() = default;
  explicit LDQSpinSeries(const LDQSpin& first) : upcoming_(first) {}

  const std::optional<LDQSpin>& upcoming() const { return upcoming_; }
  std::optional<LDQSpin> Next();             // played
  void AddCoins(const Decimal& difference);  // an earlier spin won more than was thought

  // These play a copy through, so they take as long as the series is.
  int count() const;
  // Stops counting once it is above `most`.
  Decimal totalCoinGain(const Decimal& most = Decimal::Largest()) const;
  std::string PrintSeries() const;  // Nothing calls this yet.

 private:
  std::optional<LDQSpin> upcoming_;
};

}  // namespace Larderlux
