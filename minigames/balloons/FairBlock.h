#pragma once
// Whether a block can be popped with a light heart. The generator asks it of each one that it
// makes.

#include "minigames/balloons/WordBalloonLevelData.h"

namespace KVQ::Minigames::WordBalloon {

// In whatever order its words are popped, what is left never reads as something ugly, and no word
// stands there a second time, which would leave balloons that nothing pops.
bool IsFair(const WordBalloonLevelData& level);

}  // namespace KVQ::Minigames::WordBalloon
