/*
 * Makes the scene's two window managers known and routes the game's popups and flyouts to them.
 * Static initialisers do the work, so the constants must stay although nothing reads them.
 */
#include "social/clubscreens/scene/LeaguesWindowManager.h"

#include "app/behavior/WindowRoutes.h"
#include "ui/windows/DescribeWindowManager.h"

namespace KVQ::Social::Leagues {

static const auto described = DescribeWindowManager<LeaguesWindowManager, LeaguesWindow>(
    "LeaguesWindowManager", "LeaguesWindow");
static const auto describedFlyouts =
    DescribeWindowManager<LeaguesFlyoutManager, LeaguesFlyoutWindow>("LeaguesFlyoutManager",
                                                                     "LeaguesFlyoutWindow");

// Host is handed over, not called, as no manager need exist at load time.
static const WindowRoute popups(kAllGames, WindowRoutes::Windows(), 20, LeaguesWindowManager::Host);
static const WindowRoute flyouts(kAllGames, WindowRoutes::Flyouts(), 20,
                                 LeaguesFlyoutManager::Host);

}  // namespace KVQ::Social::Leagues
