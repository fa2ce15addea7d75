/*
 * Lists its openers with sorts 0 to 4 under the empty category, which stays current until the
 * caller's next In.
 */
#include "debug/pages/HomeRows.h"

#include "debug/panel/DebugRows.h"

void ListHomeRows(DebugRows& rows) {
  rows.In({});
  rows.Opens("General", "General", 0, "DebugOptions_General");
  rows.Opens("PlayerCheats", "Player", 1, "DebugOptions_Player");
  rows.Opens("DateTime", "Date & Time", 2, "DebugOptions_DateTime");
  rows.Opens("Store", "Store", 3, "DebugOptions_Store");
  rows.Opens("Ads", "Ads", 4, "DebugOptions_Ads");
}
