#include "events/spinking/SpinKingSlotMachine.h"

#include "common/RandomSet.h"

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

static This::SpinKingSymbol AnyFrom(This::SpinKingSymbol first, This::SpinKingSymbol except) {
  for (;;)
    if (const int drawn = RandomSet::singleInRange(first, This::FOOD); drawn != except)
      return static_cast<This::SpinKingSymbol>(drawn);
}

This::SpinKingSymbol This::GetRandomSymbol(SpinKingSymbol except) {
  return AnyFrom(BIG_COIN, except);
}

This::SpinKingSymbol This::GetNonCoinRandomSymbol(SpinKingSymbol except) {
  return AnyFrom(APPLE, except);
}

This::SpinKingSymbol This::SymbolOf(SpinType type) {
  constexpr SpinKingSymbol kSymbols[] = {NON,        BIG_COIN,   BIG_COIN,   BIG_COIN,
                                         SMALL_COIN, SMALL_COIN, SMALL_COIN, APPLE,
                                         CARD,       FOOD,       GEM};
  return kSymbols[type];
}

SpinKingOutCome This::CreateSpinOutCome() {
  RandomSet spinRandomSet;
  for (const SpinKingOutCome& row : outComesConfig) spinRandomSet.add(row.SType, row.Weight);
  if (hackSpinType != Gems)
    SpinResult = outComesConfig[hackSpinType == NoReward ? spinRandomSet.roll() : hackSpinType];

  for (auto& reel : ReelData)
    for (SpinKingSymbol& symbol : reel) symbol = GetRandomSymbol();
  constexpr int kWinningReels[] = {0, 1, 2, 3, 1, 2, 3, 3, 3, 3, 3};
  const SpinType type = SpinResult.SType;
  for (int reel = 0; reel < NumberOfReel; ++reel) {
    const SpinKingSymbol except =
        type == NoReward && reel > 0 ? ReelData[reel - 1][middleRow] : NON;
    ReelData[reel][middleRow] =
        reel < kWinningReels[type] ? SymbolOf(type) : GetNonCoinRandomSymbol(except);
  }
  for (auto& reel : ReelData)
    std::swap(reel[middleRow], ReelData[RandomSet::singleInRange(0, NumberOfReel - 1)][middleRow]);
  return SpinResult;
}
