#pragma once
// Where events take part in mystery chests. They hear of the end of the opening through
// WGEventHandler::OnMysteryChestCollected.

#include "app/Steps.h"
#include "games/forest/model/GVQRewardData.h"

namespace Groveline {

struct ChestHooks {
  static inline Lasting<ChestHooks> Get;

  // The run of an event that counts such cards, raids or attacks; empty: none does.
  Question<std::string, GVQRewardType> countingRun{"ChestHooks.countingRun"};

  // ---- Island Paradise ----
  // It runs, and has rewards left.
  Question<bool> islandSymbolsWanted{"ChestHooks.islandSymbolsWanted"};
  // How many one chest holds, which may be none. In the frame in which the chest is paid.
  Steps<int> islandSymbolsFound;
  // It runs, and this level brought it nothing: its button leaves the chests' screen.
  Question<bool> islandCameUpEmpty{"ChestHooks.islandCameUpEmpty"};
};

}  // namespace Groveline
