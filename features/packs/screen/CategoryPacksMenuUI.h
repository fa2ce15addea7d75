#pragma once
// The scene of the category packs, laid over lobby or level, with windows of its own. The lobby's
// dock and both menus lead here.

#include "ui/overlay/OverlayWindowManager.h"
#include "ui/windows/KVQWindow.h"

struct CategoryCompletionReward;

class CategoriesWindow : public KVQWindow {};
class CategoriesWindowManager
    : public OverlayWindowManager<CategoriesWindowManager, CategoriesWindow> {};

class CategoryPacksMenuUI {
 public:
  static bool IsOffered();  // in this game and language, whatever the level
  static void ShowMainScreen();
  static void Exit();

  static void ShowPopupReward(const CategoryCompletionReward& reward, int categoriesCleared,
                              Action whenClosed);
  static void ShowPopupNoNetwork();  // Nothing calls this yet.
};
