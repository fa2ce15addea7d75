#pragma once
// A theme that was played rests for a while. This draws the next one.

#include <string>
#include <vector>

namespace KVQ::Minigames {

// One of `names` that is not in `history` (oldest first). When all are, one of the half that has
// rested longest. `names` must not be empty.
std::string DrawRested(const std::vector<std::string>& names,
                       const std::vector<std::string>& history);

}  // namespace KVQ::Minigames
