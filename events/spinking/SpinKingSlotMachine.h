#pragma once
// Draws what a spin wins, and only then lays out symbols whose middle row shows it.

#include "common/RandomSet.h"
#include "engine/data/Names.h"
#include "engine/scene/World.h"

#include <array>

struct SpinKingOutCome;

class SpinKingSlotMachine {
 public:
  enum SpinKingSymbol { NON, BIG_COIN, SMALL_COIN, APPLE, CARD, FOOD, GEM };
  enum SpinType {
    NoReward,
    BigCoin1,
    BigCoin2,
    BigCoin3,
    SmallCoin1,
    SmallCoin2,
    SmallCoin3,
    Apples,
    Cards,
    Food,
    Gems
  };
  static constexpr int NumberOfReel = 3, NumberOfRow = 5, middleRow = 2;
  using Grid = std::array<std::array<SpinKingSymbol, NumberOfRow>, NumberOfReel>;

  static const std::array<SpinKingOutCome, 10> outComesConfig;  // in the order of the types
  static inline SpinType& hackSpinType = PerWorld(NoReward);    // any other is forced
  static inline Grid ReelData{};
  static SpinKingOutCome& SpinResult;

  static SpinKingOutCome CreateSpinOutCome();
  // What the pay line of such an outcome shows, and on how many reels.
  static SpinKingSymbol SymbolOf(SpinType type);
  static int ReelsOf(SpinType type);
  static SpinKingSymbol GetRandomSymbol(SpinKingSymbol except = NON);
  static SpinKingSymbol GetNonCoinRandomSymbol(SpinKingSymbol except = NON);

 private:
  static constexpr std::array allSymbolTypes{BIG_COIN, SMALL_COIN, APPLE, CARD, FOOD};
  static constexpr std::array allNonCoinSymbolTypes{APPLE, CARD, FOOD};
  static inline RandomSet spinRandomSet;
};

ENUM_NAMES(SpinKingSlotMachine::SpinType, NoReward, BigCoin1, BigCoin2, BigCoin3, SmallCoin1,
           SmallCoin2, SmallCoin3, Apples, Cards, Food, Gems)

struct SpinKingOutCome {
  SpinKingSlotMachine::SpinType SType = SpinKingSlotMachine::NoReward;
  int Reward = 0;
  float Weight = 0;
};
