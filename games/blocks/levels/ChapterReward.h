#pragma once
// The coins for a finished chapter. They are owed from the moment of the win, and paid once: when
// the player collects them, or at the next level or lobby if it never came to that.

#include "engine/data/Decimal.h"

namespace Tessarock::ChapterReward {

void Owe();
Decimal Pay();  // what was paid; 0 when nothing was owed

}  // namespace Tessarock::ChapterReward
