#pragma once
// Looks for a good next move: one that leaves room for the other pieces of the tray, clears lines
// and serves the goals. Or for a bad one. The driver's `solve` and `blunder` play what it finds.

#include <optional>

namespace Tessarock {

struct PlannedMove {
  int slot = 0;
  int heading = 0;
  int row = 0, column = 0;  // of the upper left corner of the box around all its blocks
};

// For the game on the screen. Nothing when no piece fits.
std::optional<PlannedMove> PlanMove();
std::optional<PlannedMove> PlanBlunder();

}  // namespace Tessarock
