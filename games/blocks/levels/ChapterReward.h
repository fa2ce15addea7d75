#pragma once
// The coins for a finished chapter: won with its last level, and given where the player collects
// them.

#include "engine/data/Decimal.h"

namespace Tessarock::ChapterReward {

void Owe();
Decimal Pay();  // what was paid; 0 when nothing was owed

}  // namespace Tessarock::ChapterReward
