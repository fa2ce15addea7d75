#include "events/spinking/SpinKingSlotMachine.h"

#include "engine/data/Random.h"
#include "engine/scene/World.h"

using This = SpinKingSlotMachine;

const std::array<SpinKingOutCome, 10> This::outComesConfig{{{NoReward, 0, 10},
                                                            {BigCoin1, 5, 20},
                                                            {BigCoin2, 10, 8},
                                                            {BigCoin3, 20, 3},
                                                            {SmallCoin1, 2, 20},
                                                            {SmallCoin2, 3, 10},
                                                            {SmallCoin3, 4, 4},
                                                            {Apples, 15, 10},
                                                            {Cards, 1, 3},
                                                            {Food, 1, 1}}};
SpinKingOutCome This::SpinResult;

static const ResetWith reset([] {
  This::hackSpinType = This::NoReward;
  This::SpinResult = {};
});

static This::SpinKingSymbol AnyOf(const auto& symbols, This::SpinKingSymbol except) {
  for (;;)
    if (const This::SpinKingSymbol drawn = Random().Pick(symbols); drawn != except) return drawn;
}

This::SpinKingSymbol This::GetRandomSymbol(SpinKingSymbol except) {
  return AnyOf(allSymbolTypes, except);
}

This::SpinKingSymbol This::GetNonCoinRandomSymbol(SpinKingSymbol except) {
  return AnyOf(allNonCoinSymbolTypes, except);
}

int This::ReelsOf(SpinType type) {
  constexpr int kReels[] = {0, 1, 2, 3, 1, 2, 3, 3, 3, 3, 3};
  return kReels[type];
}

This::SpinKingSymbol This::SymbolOf(SpinType type) {
  constexpr SpinKingSymbol kSymbols[] = {NON,        BIG_COIN,   BIG_COIN,   BIG_COIN,
                                         SMALL_COIN, SMALL_COIN, SMALL_COIN, APPLE,
                                         CARD,       FOOD,       GEM};
  return kSymbols[type];
}

SpinKingOutCome This::CreateSpinOutCome() {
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
    const SpinKingSymbol except =
        type == NoReward && reel > 0 ? ReelData[reel - 1][middleRow] : NON;
    ReelData[reel][middleRow] =
        reel < ReelsOf(type) ? SymbolOf(type) : GetNonCoinRandomSymbol(except);
  }
  for (auto& reel : ReelData)
    std::swap(reel[middleRow], ReelData[RandomSet::singleInRange(0, NumberOfReel - 1)][middleRow]);
  return SpinResult;
}
