#pragma once
// The track of Word Snake as a grid, four spaces wide, and how it is made: a section of hedges and
// fruit for each level, closed by a row of words.

#include "engine/data/Names.h"

#include <array>
#include <vector>

namespace KVQ::Minigames::SnackBlock {

enum class SnakeGridSpaceType {
  blank,
  obstacle,
  wordBlockadeValid,
  wordBlockadeInvalid,
  foodSpace,
  finishLine,
  wordBlockadeValidFTUX,
  wordBlockadeInvalidFTUX,
  blankFtuxMessage,
};

inline constexpr int kColumns = 4;
inline constexpr float kTrackWidth = 6.1875f;       // in rows, as all lengths of this game
inline constexpr float kUnit = 1080 / kTrackWidth;  // design units of a row

using Row = std::array<SnakeGridSpaceType, kColumns>;
using Track = std::vector<Row>;  // from the bottom

bool IsWordRow(const Row& row);

Track MakeTrack(int sections, bool ftux);  // at least one

void AppendBlankRow(Track& level);
void AppendWordRowSection(Track& level, bool ftux);
void AppendFinshLineRow(Track& level);
int AppendBlockerRow(Track& level, int index);  // into that row; how many it drew
void AppendFoodRow(Track& level, std::vector<int> validRows, int foods);
void AppendWordRow(Track& level, bool ftux);
void AppendFtuxMessageRow(Track& level);

}  // namespace KVQ::Minigames::SnackBlock

ENUM_NAMES(KVQ::Minigames::SnackBlock::SnakeGridSpaceType, blank, obstacle, wordBlockadeValid,
           wordBlockadeInvalid, foodSpace, finishLine, wordBlockadeValidFTUX,
           wordBlockadeInvalidFTUX, blankFtuxMessage)
