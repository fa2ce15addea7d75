#pragma once
// The steps of the tutorial. Each number is a bit in the player's stored mask; 1 to 9 are the
// opening.

#include "engine/data/Names.h"

namespace Larderlux {

enum class LDQFTUXType {
  None,
  RestaurantWelcome_1,
  StarInfo_2,
  NameAvatar_3,
  FinalRestaurantStep_4,
  SlotSpin_5,
  Attack_6,
  Shield_7,
  Raid_8,
  complete_ftux_9,
  AutoSpin,
  WatchAd,
  BetMultiplier,
  ExtraShield,
  IncreaseRechargeable,
  Revenge,
  WelcomeBonus_16,
  KeepBuilding_17,
  OutOfSpins_18,
};

}  // namespace Larderlux

ENUM_NAMES(Larderlux::LDQFTUXType, None, RestaurantWelcome_1, StarInfo_2, NameAvatar_3,
           FinalRestaurantStep_4, SlotSpin_5, Attack_6, Shield_7, Raid_8, complete_ftux_9, AutoSpin,
           WatchAd, BetMultiplier, ExtraShield, IncreaseRechargeable, Revenge, WelcomeBonus_16,
           KeepBuilding_17, OutOfSpins_18)
