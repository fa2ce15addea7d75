/*
 * Checks the odds and winnings of the slot without a screen: the result tables against known
 * weights and a million draws, the arithmetic of single spins, and the choice and serving of a
 * whole session. The table in use is static state of LDQSpin, so it is swapped in before rows are
 * read or drawn.
 */
#include "tests/games/restaurant/LarderluxTest.h"

#include <cmath>

namespace Larderlux {

using OddsTest = LarderluxTest;
using Id = LDQSpin::PackedResultsId;

TEST_F(OddsTest, AMillionDrawsMatchEachTable) {
  const struct {
    Id id;
    size_t rows, symbols;
    // Indexed by the number of the payout. A list of eleven leaves the twelfth at 0, so that
    // payout must have no weight in the table.
    std::array<int, 12> weights;  // by payout
  } tables[] = {
      {Id::Default,
       158,
       6,
       {11084, 22158, 21000, 23520, 22158, 21000, 23520, 17280, 17280, 18000, 3000}},
      {Id::AttackMadness,
       158,
       6,
       {16268, 23886, 21000, 23520, 23886, 21000, 23520, 8640, 17280, 18000, 3000}},
      {Id::HotNSpicyDefault,
       267,
       7,
       {26470, 36968, 29276, 40320, 37971, 27740, 40320, 36750, 36750, 32300, 1073, 24000}},
      {Id::HotNSpicyAlternate,
       267,
       7,
       {48470, 44868, 29276, 40320, 45871, 27740, 40320, 18375, 18375, 32300, 1073, 12000}},
      {Id::RaidMadness,
       158,
       6,
       {16268, 23886, 21000, 23520, 23886, 21000, 23520, 17280, 8640, 18000, 3000}}};
  constexpr int kDraws = 1'000'000;
  for (const auto& table : tables) {
    SCOPED_TRACE(static_cast<int>(table.id));
    LDQSpin::SwapSlotOutcomeResults(table.id);
    const auto& rows = LDQSpin::packedResults();
    ASSERT_EQ(rows.size(), table.rows);
    EXPECT_EQ(LDQSymbol::ordered().size(), table.symbols);
    std::array<int, 12> weights{};
    double sum = 0;
    for (const auto& row : rows)
      weights[static_cast<int>(row.payout)] += row.weight, sum += row.weight;
    EXPECT_EQ(weights, table.weights);

    std::vector<int> drawn(rows.size());
    for (int i = 0; i < kDraws; ++i) ++drawn[LDQSpin::rollResultIndex()];
    for (size_t row = 0; row < rows.size(); ++row) {
      // The sum is a double, so the share is not cut to 0 by an integer division. The Default
      // weights add up to 200,000: a row of weight 200 is expected 1000 times and may miss by 5 *
      // 31.6, about 158.
      const double expected = kDraws * (rows[row].weight / sum);
      EXPECT_NEAR(drawn[row], expected, 5 * std::sqrt(expected)) << row;
    }
  }
}

// Four spins cannot pay a bet of 10, so it falls to 3 and one spin is left.
TEST_F(OddsTest, ABetThatTheBalanceCannotPayIsLowered) {
  LDQSpin spin(10, 4, 0, 0, LDQGameEconHelper::GetLDQLevelDef(12));
  spin.DeductBet();
  EXPECT_EQ(spin.spinBet, 3);
  EXPECT_EQ(spin.spinBalance, 1);
  EXPECT_EQ(LDQSpin::RunSpinSeries(1, 0, 0, 0, *spin.levelDef).count(), 1);
}

// A shield takes one spin of the bet and the rest comes back: 5 - 1 = 4. Spins pay ten times the
// bet, here 50.
TEST_F(OddsTest, WinningsFollowTheBet) {
  LDQSpin spin(5, 100, 0, 2, LDQGameEconHelper::GetLDQLevelDef(1));
  spin.SetSpin(LDQPayout::Shield);
  EXPECT_EQ(spin.ToString(),
            "[#0  bet:5  spins:100  coins:0  shields:2  reels:<)))>--Shield  "
            "coins +0  shields +1  spins +4]");
  spin.SetSpin(LDQPayout::Spins);
  EXPECT_EQ(spin.spinGain, 50);

  LDQSpin large(1000, 20000, 0, 0, LDQGameEconHelper::GetLDQLevelDef(60));
  large.SetSpin(LDQPayout::Attack);
  // Widened before multiplying, since the product is past what 32 bits hold.
  EXPECT_EQ(large.coinGain.ToLong(), int64_t{large.levelDef->attackHitPayout} * 1000);
  EXPECT_GT(large.coinGain, 2147483647);
}

TEST_F(OddsTest, TheBestSessionStaysJustBelowWhatIsNeeded) {
  const auto best = [](std::vector<Decimal> winnings) {
    return LDQSlotMachine::BestOf(winnings, 10000, 20000).value_or(-1);
  };
  // The highest sum within the limits wins: 21000 is over, so it is 19000 at index 4. Of two equal
  // sums the first is taken, the upper limit itself still counts, and -1 stands for no fit.
  EXPECT_EQ(best({9000, 15000, 21000, 15000, 19000}), 4);
  EXPECT_EQ(best({9000, 15000, 21000, 15000}), 1);
  EXPECT_EQ(best({10000, 20000}), 1);
  EXPECT_EQ(best({9999, 20001}), -1);

  // What is served is the very series that was weighed.
  StartRules();
  LDQSlotMachine& machine = *LDQSlotMachine::Instance();
  machine.CalculateSessionOutcome(1, 50, 2'300'000, 0, LDQGameEconHelper::GetLDQLevelDef(1), 0);
  Decimal won;
  while (const auto spin = machine.getNextSpin()) {
    // The spin carries the balance from before its own gain, so it is compared before adding.
    EXPECT_EQ(spin->coinBalance, won + 2'300'000);
    won += spin->coinGain;
  }
  EXPECT_GE(won, 1'120'000);
  EXPECT_LE(won, 1'500'000);
  EXPECT_EQ(machine.getSpinsRemaining(), 0);
}

}  // namespace Larderlux
