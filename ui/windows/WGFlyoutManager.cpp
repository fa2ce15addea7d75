#include "ui/windows/WGFlyoutManager.h"

#include "ui/windows/DescribeWindowManager.h"

static const auto described =
    DescribeWindowManager<WGFlyoutManager, WGFlyoutWindow>("WGFlyoutManager", "WGFlyoutWindow");

static const WindowRoute route(kAllGames, WindowRoutes::Flyouts(), WindowRoutes::kMain,
                               []() -> WindowHost* { return WGFlyoutManager::Instance(); });
