#pragma once
// The three helpers of the block puzzle: the trash can, the bomb and the rainbow block.

#include "games/blocks/board/EnumText.h"

namespace Tessarock {
enum class PowerUpType { Trash = 0, Bomb = 1, Fill = 2 };
}
ENUM_NAMES(Tessarock::PowerUpType, Trash, Bomb, Fill)
