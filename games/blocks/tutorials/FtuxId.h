#pragma once
// The steps in which the block puzzle teaches its rules. The numbers are bits of the player's
// record, so they never change.

namespace Tessarock {

enum class FtuxId {
  NONE = 0,
  PLAY_LEVEL_1 = 1,
  PLAY_LEVEL_2 = 2,
  PLAY_LEVEL_3 = 3,
  POWERUP_BOMB = 4,
  POWERUP_FILL = 5,
  POWERUP_TRASH = 6,
  BLOCKS_DOT = 7,
  BLOCKS_STONE = 8,
  BLOCKS_STONE_CRACKED = 9,
  GOAL_COLUMNS = 10,
  GOAL_ROWS = 11,
  GOAL_REMOVEBLOCK = 12,
  HOWTOPLAY_POPUP = 13,
  SHAPE_ROTATE = 14,
};

}  // namespace Tessarock
