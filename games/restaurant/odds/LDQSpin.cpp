/*
 * Plays spins and strings them into series. A spin takes its bet, draws a row from its outcome
 * table and works out the winnings; the next one is a copy with those winnings added to the
 * balances. Since the dice are copied too, playing a copy of a series gives the same results as
 * the series itself, which is how it can be counted or summed up without being used up. The active
 * table is shared state, but each spin keeps the one it was created with.
 */
#include "games/restaurant/odds/LDQSpin.h"

#include "engine/scene/World.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQGameEcon.h"
#include "games/restaurant/odds/BetLadder.h"

#include <algorithm>

namespace Larderlux {

// ---- the odds in force ----

static LDQSpin::PackedResultsId& activeId = PerWorld();

LDQSpin::PackedResultsId LDQSpin::currentPackedResultsId() {
  return activeId;
}

const std::vector<LDQSpin::Result>& LDQSpin::packedResults() {
  return OutcomeTable::Of(activeId).rows;
}

void LDQSpin::SwapSlotOutcomeResults(PackedResultsId resultsId) {
  // Spins that exist already go on with their old table, which is why a series has to be rolled
  // anew to follow the change.
  activeId = resultsId;
  LDQSymbol::IncludeEventSymbols(resultsId == PackedResultsId::HotNSpicyDefault ||
                                 resultsId == PackedResultsId::HotNSpicyAlternate);
}

void LDQSpin::initAliasMethod() {
  OutcomeTable::Of(activeId);
}

int LDQSpin::rollResultIndex() {
  return OutcomeTable::Of(activeId).Draw(Random());
}

// ---- one spin ----

LDQSpin::LDQSpin(int rSpinBet, int rSpinBalance, const Decimal& rCoinBalance, int rShieldBalance,
                 const LDQLevelDef& rLevelDef, bool rSpinToEmpty)
    : spinBet(rSpinBet),
      spinToEmpty(rSpinToEmpty),
      spinBalance(rSpinBalance),
      coinBalance(rCoinBalance),
      shieldBalance(rShieldBalance),
      levelDef(&rLevelDef),
      table_(&OutcomeTable::Of(activeId)),
      dice_(Random().Next()),
      maxShields_(LDQGameEcon::Instance()->MaxShieldCount()),
      spinsPerContainer_(LDQGameEcon::Instance()->spinsPerSpinContainerOutcome),
      eventPoints_(RestaurantHooks::Get().eventSymbolPoints()) {}

std::optional<LDQSpin> LDQSpin::Spin() {
  Play();
  // Looks at the balance after the bet and before the winnings. With 3 spins and a bet of 3
  // nothing is left, so the series ends here even if this spin wins more spins.
  if (isLast()) return {};
  // The copy takes over the dice as they stand after this draw. Until it is played, it still shows
  // this spin's reels and winnings.
  LDQSpin next = *this;
  next.BecomeNext();
  return next;
}

void LDQSpin::Play() {
  DeductBet();
  RollSpin();
  GivePayout();
}

void LDQSpin::BecomeNext() {
  ++spinNumber;
  spinBalance += spinGain;
  coinBalance += coinGain;
  shieldBalance += shieldGain;
}

void LDQSpin::DeductBet() {
  // A bet that the balance cannot cover drops to a lower rung. At level 12 with 4 spins, a bet of
  // 5 becomes 3: the rung of 5 needs a balance of 51. One spin is left, so the next bet is 1. The
  // lowered bet is passed on and does not rise again when spins are won.
  if (spinBalance < spinBet)
    spinBet =
        BetLadder::betOptions[BetLadder::HighestRung(levelDef->levelNumber, spinBalance, spinBet)];
  spinBalance -= spinBet;
}

void LDQSpin::RollSpin() {
  // Draws from the spin's own dice, not from the shared Random; otherwise two copies would play
  // differently.
  Show(table_->rows[table_->Draw(dice_)]);
}

void LDQSpin::Show(const Result& result) {
  reelsPacked = result.reelsPacked;
  payout = result.payout;
  anticipateReel3 = result.anticipateReel3;
}

void LDQSpin::GivePayout() {
  // Depends on the payout, the bet and the balances before the winnings, none of which it changes,
  // so SetSpin can call it a second time for another result.
  coinGain = levelDef->CoinsPerBet(payout) * spinBet;
  attackOrRaidPotentialCoins =
      payout == LDQPayout::Attack || payout == LDQPayout::Raid ? coinGain : Decimal();
  // Cleared first, because a spin copied from its predecessor still carries the old gains.
  shieldGain = spinGain = 0;
  eventSymbolGain = payout == LDQPayout::EventSymbol ? eventPoints_ : 0;
  if (payout == LDQPayout::Spins) spinGain = spinBet * spinsPerContainer_;
  if (payout == LDQPayout::Shield) {
    // Shields fill the free places and the rest of the bet comes back as spins. With a limit of 3,
    // one shield held and a bet of 5, that is 2 shields and 3 spins; with all places taken it is 5
    // spins.
    shieldGain = std::clamp(maxShields_ - shieldBalance, 0, spinBet);
    spinGain = spinBet - shieldGain;
  }
}

void LDQSpin::SetSpin(std::optional<LDQPayout> hackSpinType) {
  if (!hackSpinType) return;
  static const Result kForced[] = {
      {COIN, ATTACK, SPIN, 1, LDQPayout::Coin1, false},
      {COIN, ATTACK, COIN, 1, LDQPayout::Coin2, false},
      {COIN, COIN, COIN, 1, LDQPayout::Coin3, false},
      {BAG, ATTACK, SHIELD, 1, LDQPayout::Bag1, false},
      {BAG, ATTACK, BAG, 1, LDQPayout::Bag2, false},
      {BAG, BAG, BAG, 1, LDQPayout::Bag3, false},
      {ATTACK, ATTACK, ATTACK, 1, LDQPayout::Attack, true},
      {RAID, RAID, RAID, 1, LDQPayout::Raid, true},
      {SHIELD, SHIELD, SHIELD, 1, LDQPayout::Shield, false},
      {SPIN, SPIN, SPIN, 1, LDQPayout::Spins, false},
      {EVENTSYMBOL, EVENTSYMBOL, EVENTSYMBOL, 1, LDQPayout::EventSymbol, false}};
  std::span<const Result> candidates = kForced;
  // The list above has no losing row, so those are looked up in the spin's own table. Should it
  // have none either, the fixed row below is shown.
  if (hackSpinType == LDQPayout::None) candidates = table_->rows;
  std::vector<Result> fitting;
  for (const Result& result : candidates)
    if (result.payout == hackSpinType) fitting.push_back(result);
  // The pick uses the shared Random, which leaves the spin's own dice as they were.
  Show(fitting.empty() ? Result(ATTACK, RAID, SPIN, 1, LDQPayout::None, false)
                       : Random().Pick(fitting));
  GivePayout();
}

Decimal LDQSpin::SetRaidAttackResults(const Decimal& winnings) {
  // Replaces the provisional coins and returns the difference: 500 expected and 800 won gives 300,
  // a loss of 200 against the estimate gives -200. The earlier amount stays in
  // attackOrRaidPotentialCoins.
  return winnings - std::exchange(coinGain, winnings);
}

// From the full list: an event may end while its symbol is still on the reels.
std::string LDQSpin::ReelResult(int reel) const {
  // Symbol codes start at 1, positions in the list at 0.
  return std::string(LDQSymbol::ordered_WithEventSymbol[CodeOf(reelsPacked, reel) - 1]);
}

std::string LDQSpin::ToString() const {
  const auto letter = [&](int reel) { return LDQSymbol::debugTxt[CodeOf(reelsPacked, reel) - 1]; };
  return Concat("[#", spinNumber, "  bet:", spinBet, "  spins:", spinBalance,
                "  coins:", coinBalance, "  shields:", shieldBalance, "  reels:<", letter(0),
                letter(1), letter(2), ">--", NameOf(payout), "  coins +", coinGain, "  shields +",
                shieldGain, "  spins +", spinGain, "]");
}

// ---- series ----

LDQSpinSeries LDQSpin::RunSpinSeries(int startSpinBet, int startSpinBalance,
                                     const Decimal& startCoinBalance, int startShieldBalance,
                                     const LDQLevelDef& levelDef) {
  // Nothing is played yet. The spin keeps a pointer to the level, so levelDef must outlive the
  // series.
  return LDQSpinSeries(LDQSpin(startSpinBet, startSpinBalance, startCoinBalance, startShieldBalance,
                               levelDef, true));
}

std::optional<LDQSpin> LDQSpinSeries::Next() {
  std::optional<LDQSpin> spin = upcoming_;
  // Spin plays the copy in place and returns its successor, or nothing after the last, so from
  // then on Next returns nothing as well.
  if (spin) upcoming_ = spin->Spin();
  return spin;
}

void LDQSpinSeries::AddCoins(const Decimal& difference) {
  if (upcoming_) upcoming_->coinBalance += difference;
}

int LDQSpinSeries::count() const {
  int count = 0;
  for (LDQSpinSeries rest = *this; rest.Next();) ++count;
  return count;
}

Decimal LDQSpinSeries::totalCoinGain(const Decimal& most) const {
  if (!upcoming_) return 0;
  Decimal total;
  // The limit is checked before each spin, so the result may exceed it: with a limit of 500 and
  // wins of 300 and 250 it stops at 550. A negative limit plays nothing and gives 0. Attacks and
  // raids count with their provisional coins.
  for (LDQSpin spin = *upcoming_; total <= most; spin.BecomeNext()) {
    spin.Play();
    total += spin.coinGain;
    if (spin.isLast()) break;
  }
  return total;
}

std::string LDQSpinSeries::PrintSeries() const {
  std::string text;
  for (LDQSpinSeries rest = *this; rest.upcoming_;) text += rest.Next()->ToString() + "\n";
  return Concat(text, totalCoinGain(), " total coins");
}

}  // namespace Larderlux
