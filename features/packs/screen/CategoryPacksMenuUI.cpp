/*
 * Registers the ways into the scene of the category packs, and opens and closes it. While static
 * objects are set up, it describes the window classes and adds a window route and an entry for the
 * feature menu. A click on that entry notes where the player came from, opens the overlay scene
 * and then closes the menu. The reward popup is raised here too, and carries the caller's next
 * step as its close action.
 */
#include "features/packs/screen/CategoryPacksMenuUI.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPackCompletionRewardPopup.h"
#include "features/packs/screen/CategoryPacksScreenMain.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/DescribeWindowManager.h"

static const auto described = DescribeWindowManager<CategoriesWindowManager, CategoriesWindow>(
    "CategoriesWindowManager", "CategoriesWindow");
static const WindowRoute route(kPackGames, WindowRoutes::Windows(), 50,
                               CategoriesWindowManager::Host);

// ---- the ways in ----

static const FeatureMenuEntry entry(
    kPackGames, FeatureMenuEntry::Categories, [](WGFeatureMenu& menu) {
      if (!CategoryPacksMenuUI::IsOffered()) return;
      // One menu serves lobby and level, so the scene at the moment of the click decides which
      // access point is noted.
      const auto open = [&menu] {
        using enum AmplitudePluginHelper::FeatureAccessPoints;
        AmplitudePluginHelper::lastFeatureAccessPoint = SceneDictator::IsInGameScene()
                                                            ? categories_pause_categories_button
                                                            : categories_lobby_categories_button;
        CategoryPacksMenuUI::ShowMainScreen();
        menu.Close();
      };
      // Below this level the entry is still set up, but disabled: with a level of 20, a player at
      // 19 sees it greyed and one at 20 can use it.
      const int level = App::getGameEcon()->categoryUnlockLevel;
      menu.getNewItem()->Setup(
          {.onClickAction = {&menu, open},
           .enabled = MetaGame().PlayerLevel() >= level,
           .itemSprite = "features/packs/deck",
           .featureNameText = Localization::Localize("categories_upper", "CATEGORIES"),
           .featureUnlockLevel = level,
           .featureActionable = CategoryPacksManager::Instance()->HasNewlyDiscoveredPacks()});
    });

// The menu entry and the dock use the manager's instance only after this was true, so the test for
// it must stay. A level of -1 switches the feature off.
bool CategoryPacksMenuUI::IsOffered() {
  return CategoryPacksManager::Instance() && CategoryPacksManager::FeatureAvailable() &&
         App::getGameEcon()->categoryUnlockLevel != -1;
}

void CategoryPacksMenuUI::ShowMainScreen() {
  OverlayScene::Open(SceneType::CategoryPacks,
                     [](OverlayScene& scene) { scene.ShowScreen<CategoryPacksScreenMain>(); });
}

void CategoryPacksMenuUI::Exit() {
  OverlayScene::Close(SceneType::CategoryPacks);
}

// ---- windows ----

void CategoryPacksMenuUI::ShowPopupReward(const CategoryCompletionReward& reward,
                                          int categoriesCleared, Action whenClosed) {
  auto* const popup = MetaGame().ShowPanelryMonolith<CategoryPackCompletionRewardPopup>();
  if (!popup) return;
  popup->Initialize(reward, categoriesCleared);
  // whenClosed hangs on the popup, so it runs only if one was made.
  popup->GetOrAdd<KVQWindow>()->Action_OnClose = std::move(whenClosed);
}

void CategoryPacksMenuUI::ShowPopupNoNetwork() {
  WGMessagePopup::TellOfflineNext();
}
