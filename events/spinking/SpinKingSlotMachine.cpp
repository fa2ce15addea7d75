/*
 * A weighted draw decides the spin, and the grid is then built to agree with it. CreateSpinOutCome
 * picks a row of outComesConfig, fills ReelData at random, overwrites the middle row and mixes it
 * across the reels. ReelsOf and SymbolOf turn a type into a count of reels and a symbol.
 * SpinResult and ReelData are static, so a new spin replaces what the last one left there.
 */
#include "events/spinking/SpinKingSlotMachine.h"

#include "engine/data/Random.h"
#include "engine/scene/World.h"

// CreateSpinOutCome uses the type as an index here, so row n must hold the type whose value is n.
// The weights add up to 89 and need not make 100: BigCoin1 comes up in 20 of 89 spins, about 22%.
const std::array<SpinKingOutCome, 10> SpinKingSlotMachine::outComesConfig{{{NoReward, 0, 10},
                                                                           {BigCoin1, 5, 20},
                                                                           {BigCoin2, 10, 8},
                                                                           {BigCoin3, 20, 3},
                                                                           {SmallCoin1, 2, 20},
                                                                           {SmallCoin2, 3, 10},
                                                                           {SmallCoin3, 4, 4},
                                                                           {Apples, 15, 10},
                                                                           {Cards, 1, 3},
                                                                           {Food, 1, 1}}};
SpinKingOutCome& SpinKingSlotMachine::SpinResult = PerWorld();

// Draws again until the symbol differs from the excluded one, so the list must hold at least one
// other symbol or this never ends. NON is in neither list, so excluding it accepts the first draw.
static SpinKingSlotMachine::SpinKingSymbol AnyOf(const auto& symbols,
                                                 SpinKingSlotMachine::SpinKingSymbol except) {
  for (;;)
    if (const SpinKingSlotMachine::SpinKingSymbol drawn = Random().Pick(symbols); drawn != except)
      return drawn;
}

SpinKingSlotMachine::SpinKingSymbol SpinKingSlotMachine::GetRandomSymbol(SpinKingSymbol except) {
  return AnyOf(allSymbolTypes, except);
}

SpinKingSlotMachine::SpinKingSymbol SpinKingSlotMachine::GetNonCoinRandomSymbol(
    SpinKingSymbol except) {
  return AnyOf(allNonCoinSymbolTypes, except);
}

int SpinKingSlotMachine::ReelsOf(SpinType type) {
  // Indexed by SpinType, as is kSymbols below: a new type needs an entry in both, at the same
  // place.
  constexpr int kReels[] = {0, 1, 2, 3, 1, 2, 3, 3, 3, 3, 3};
  return kReels[type];
}

SpinKingSlotMachine::SpinKingSymbol SpinKingSlotMachine::SymbolOf(SpinType type) {
  constexpr SpinKingSymbol kSymbols[] = {NON,        BIG_COIN,   BIG_COIN,   BIG_COIN,
                                         SMALL_COIN, SMALL_COIN, SMALL_COIN, APPLE,
                                         CARD,       FOOD,       GEM};
  return kSymbols[type];
}

SpinKingOutCome SpinKingSlotMachine::CreateSpinOutCome() {
  // Filled on the first spin and then reused; with replacement on, a rolled row stays in the set
  // for later spins.
  if (spinRandomSet.count() == 0) {
    spinRandomSet.replacement = true;
    for (const SpinKingOutCome& row : outComesConfig) spinRandomSet.add(row.SType, row.Weight);
  }
  if (hackSpinType != Gems)  // they have no row: the last outcome stays
    SpinResult = outComesConfig[hackSpinType == NoReward ? spinRandomSet.roll() : hackSpinType];

  for (auto& reel : ReelData)
    for (SpinKingSymbol& symbol : reel) symbol = GetRandomSymbol();
  const SpinType type = SpinResult.SType;
  for (int reel = 0; reel < NumberOfReel; ++reel) {
    // On a losing spin a reel may not repeat its left neighbour, so three alike cannot come up,
    // though APPLE, CARD, APPLE can. On a win the leftover reels draw from the symbols without
    // coins: BigCoin1 shows one big coin and no second coin that would promise more.
    const SpinKingSymbol except =
        type == NoReward && reel > 0 ? ReelData[reel - 1][middleRow] : NON;
    ReelData[reel][middleRow] =
        reel < ReelsOf(type) ? SymbolOf(type) : GetNonCoinRandomSymbol(except);
  }
  // The winning symbols were laid from the left; swapping within the middle row moves them about
  // without changing how many there are.
  for (auto& reel : ReelData)
    std::swap(reel[middleRow], ReelData[RandomSet::singleInRange(0, NumberOfReel - 1)][middleRow]);
  return SpinResult;
}
