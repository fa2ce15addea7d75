#pragma once
// The two ways to play the block puzzle: endless for points, or numbered levels with goals.

#include "games/blocks/board/EnumText.h"

namespace Tessarock {
enum class GameMode { None = 0, Zen = 1, Challenge = 2 };
}
ENUM_NAMES(Tessarock::GameMode, None, Zen, Challenge)
