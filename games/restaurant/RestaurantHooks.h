#pragma once
// What the rules of the slot restaurant game tell its screens, its tutorial, its rivals and its
// events, and ask of them. Each plugs itself in from its own file (app/Steps.h).

#include "app/Steps.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/model/LDQFTUXType.h"

namespace Larderlux {

struct RestaurantHooks {
  static inline Lasting<RestaurantHooks> Get;

  // ---- screens ----
  Steps<int, bool> spinsGained;  // how many; true: they recharged. They are paid already
  Steps<> raidPaid;              // time for another rival
  Steps<> restaurantCompletedByHand;

  // ---- the tutorial ----
  // Shows a step and calls back when it is used. False when it cannot: then nobody may wait for it.
  Question<bool, LDQFTUXType, Action> showFTUX{"RestaurantHooks.showFTUX"};
  Question<LDQFTUXType> currentFTUX{"RestaurantHooks.currentFTUX"};
  Steps<bool> ftuxUsed;  // ends the step that shows, if any; true: and marks it done
  // The opening begins again: whoever keeps progress of this game forgets it.
  Steps<> openingRestarts;

  // ---- rivals ----
  Question<bool> raidScreenPresent{"RestaurantHooks.raidScreenPresent"};
  Steps<> resetServerProfile;
  Steps<> sendProfile;  // level, map, stars, shields, name and avatar
  Steps<> sendMap;      // the map alone

  // ---- events ----
  // For three event symbols; 0 while no such event runs.
  Question<int> eventSymbolPoints{"RestaurantHooks.eventSymbolPoints"};
};

}  // namespace Larderlux
