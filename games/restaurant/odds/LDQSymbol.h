#pragma once
// The symbols on the reels, and what three of them can win.

#include "engine/data/Names.h"

#include <span>
#include <string>
#include <string_view>

namespace Larderlux {

enum class LDQPayout {
  None,
  Coin1,
  Coin2,
  Coin3,
  Bag1,
  Bag2,
  Bag3,
  Attack,
  Raid,
  Shield,
  Spins,
  EventSymbol,
};

class LDQSymbol {
 public:
  static constexpr std::string_view Coin = "coin", Bag = "bag", Attack = "attack", Raid = "raid",
                                    Shield = "shield", Spin = "spin", EventSymbol = "evtsym";
  // Reel code k names the symbol at k - 1.
  static constexpr std::string_view ordered_WithEventSymbol[] = {Coin,   Bag,  Attack,     Raid,
                                                                 Shield, Spin, EventSymbol};
  static constexpr std::span<const std::string_view> ordered_Default{ordered_WithEventSymbol, 6};
  static constexpr std::string_view debugTxt = "$&/#)~%";  // a letter each, in the same order

  static std::span<const std::string_view> ordered();  // those in play
  static std::string GetRandomSymbol();
  static void IncludeEventSymbols(bool includeSymbols);
};

}  // namespace Larderlux

ENUM_NAMES(Larderlux::LDQPayout, None, Coin1, Coin2, Coin3, Bag1, Bag2, Bag3, Attack, Raid, Shield,
           Spins, EventSymbol)
