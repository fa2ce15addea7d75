#pragma once
// What every folder of the slot restaurant game needs. Its managers all stand on the one object
// that outlives scenes, and each adds itself from its own file:
//
//   static const GameManager<LDQFTUXManager> manager(kRestaurantGame, "LDQFTUXManager", 20);

#include "app/Games.h"

#include <string_view>

class CommonEventEconDataHelper;

namespace Larderlux {

using ::CommonEventEconDataHelper;  // shared with the forest game

inline constexpr Games kRestaurantGame{GameId::Larderlux};

inline constexpr std::string_view kSlotScene = "Game";
inline constexpr std::string_view kRestaurantScene = "RestaurantScene";
inline constexpr std::string_view kRaidAttackScene = "RaidAttack";

}  // namespace Larderlux
