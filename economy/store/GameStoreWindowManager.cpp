/*
 * Registers the store's window manager and its window type under their names, and adds its host to
 * the window routes.
 */
#include "economy/store/GameStoreWindowManager.h"

#include "ui/windows/DescribeWindowManager.h"

static const auto described = DescribeWindowManager<GameStoreWindowManager, WGStoreWindow>(
    "GameStoreWindowManager", "WGStoreWindow");
static const WindowRoute route(kAllGames, WindowRoutes::Windows(), 30,
                               GameStoreWindowManager::Host);
