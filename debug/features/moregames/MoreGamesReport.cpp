/*
 * Makes the more games manager's debug data available as a named report.
 */
#include "debug/panel/DebugText.h"
#include "features/moregames/WGMoreGamesManager.h"

static const DebugText text("GetMoreGamesInfo", WGMoreGamesManager::GetDebugData);
