/*
 * Describes the flyout manager with its window type, and registers a route for all games that
 * looks up the manager's instance whenever it is asked.
 */
#include "ui/windows/WGFlyoutManager.h"

#include "ui/windows/DescribeWindowManager.h"

static const auto flyoutDescribed =
    DescribeWindowManager<WGFlyoutManager, WGFlyoutWindow>("WGFlyoutManager", "WGFlyoutWindow");

static const WindowRoute flyoutRoute(kAllGames, WindowRoutes::Flyouts(), WindowRoutes::kMain,
                                     []() -> WindowHost* { return WGFlyoutManager::Instance(); });
