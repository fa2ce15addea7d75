#pragma once
// The few things that all rooms of the block puzzle share.

#include "app/Games.h"

#include <string_view>

namespace Tessarock {

inline constexpr Games kTimberlyn{GameId::Timberlyn};

}  // namespace Tessarock
