/*
 * Registers the window manager for raids and its route during static initialization, so that both
 * are known before a window is asked for. The route is limited to the two games it lists.
 */
#include "features/raids/RaidAttackWindowManager.h"

#include "ui/windows/DescribeWindowManager.h"

static const auto described = DescribeWindowManager<RaidAttackWindowManager, RaidAttackWindow>(
    "RaidAttackWindowManager", "RaidAttackWindow");
static const WindowRoute route({GameId::Groveline, GameId::Larderlux}, WindowRoutes::Windows(), 70,
                               RaidAttackWindowManager::Host);
