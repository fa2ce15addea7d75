/*
 * Puts the library within reach of the lobby's dock and the feature menu, and notes for tracking
 * which of them the player used. Both ways end in OpenFrom, which records the access point and
 * then opens the library. The dock element answers its base class about lock and level, while a
 * menu entry is handed the same two answers when it is built.
 */
#include "features/library/screens/UnlockableUILibrary.h"

#include "app/scenes/SceneDictator.h"
#include "common/Localization.h"
#include "features/library/TheLibraryLogic.h"
#include "features/library/screens/TheLibraryUI.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/stage/StagePart.h"
#include "words/levels/ChapterBookLogic.h"

// The point is shared and holds just the latest way in. It is set before the library opens, so
// that whatever reads it during the opening sees this tap and not the one before.
static void OpenFrom(AmplitudePluginHelper::FeatureAccessPoints point) {
  AmplitudePluginHelper::lastFeatureAccessPoint = point;
  TheLibraryUI::ShowTheLibrary();
}

// ---- the dock ----

DESCRIBE(UnlockableUILibrary, WGUnlockableUIElement) {}
static const StagePart dock(kLibraryGames, StagePart::Dock, 30, "features/library/Entry");

// The same question decides whether the menu entries are enabled, so dock and menu agree.
bool UnlockableUILibrary::FeatureLocked() const {
  return !TheLibraryUI::IsUnlocked();
}

int UnlockableUILibrary::UnlockLevel() const {
  return ChapterBookLogic::GetFirstLevelOfSecondBook();
}

void UnlockableUILibrary::OnClickUnlocked() {
  OpenFrom(AmplitudePluginHelper::FeatureAccessPoints::library_lobby_library_button);
}

// ---- the menu ----

static const FeatureMenuEntry menuEntry(kLibraryGames, FeatureMenuEntry::BookRewards,
                                        &LibraryMenuItems::SetupBookRewards);

static void AddItem(WGFeatureMenu& menu, AmplitudePluginHelper::FeatureAccessPoints point,
                    bool actionable) {
  // Runs at the tap, long after AddItem has returned. So it has its own copy of the point, while
  // the menu is held by reference and must outlive its item.
  const auto open = [&menu, point] {
    menu.Close();
    OpenFrom(point);
  };
  // Lock and level are read once, here. A book finished later shows when the menu is set up again.
  menu.getNewItem()->Setup({.onClickAction = {&menu, open},
                            .enabled = TheLibraryUI::IsUnlocked(),
                            .itemSprite = "pictures/books",
                            .featureNameText = Localization::Localize("library_upper", "LIBRARY"),
                            .featureUnlockLevel = ChapterBookLogic::GetFirstLevelOfSecondBook(),
                            .featureActionable = actionable});
}

void LibraryMenuItems::SetupBookRewards(WGFeatureMenu& menu) {
  AddItem(menu,
          SceneDictator::IsInGameScene()
              ? AmplitudePluginHelper::FeatureAccessPoints::chapters_gameplaypause_chapters_button
              : AmplitudePluginHelper::FeatureAccessPoints::chapters_lobbymenu_chapters_button,
          false);
}

// Unlike the entry for book rewards, this one can call for attention: 0 new books on offer leave
// it quiet, 1 is enough.
void LibraryMenuItems::SetupLibrary(WGFeatureMenu& menu) {
  AddItem(menu,
          SceneDictator::IsInGameScene()
              ? AmplitudePluginHelper::FeatureAccessPoints::library_gameplaypause_library_button
              : AmplitudePluginHelper::FeatureAccessPoints::library_lobbymenu_library_button,
          TheLibraryLogic::CountNewPurchasableBooks() > 0);
}
