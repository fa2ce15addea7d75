/*
 * Builds the menu from entries that features have registered and from what overflowed on the
 * stage, sizes the list to fit, and connects the buttons. Registered entries wait in one shared
 * collection until OnEnabled() goes through them by place. Leaving for another window passes
 * through Reopen(), which moves OnNonHomeCloseAction into the way back; it has to be called before
 * the menu closes, as OnDisabled() would otherwise run the action too early.
 */
#include "ui/menus/WGFeatureMenu.h"

#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
#include "common/resources/MoldkitLoader.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Layout.h"
#include "net/NetworkConnectivityPinger.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/stage/StageEntry.h"
#include "ui/stage/StagePlace.h"
#include "ui/windows/Doors.h"

#include <algorithm>
#include <set>

DESCRIBE(WGFeatureMenu, Popup) {
  REQUIRED(closeButton, homeButton, settingsButton, helpButton);
  FIELDS(menuItemParent, restoreButton, homeButtonText, highestList);
}

static constexpr std::string_view kRestoreWindow = "WGRestoreProgressionPopup";

// ---- entries ----

using Place = FeatureMenuEntry::Place;

static Lasting<Plugs<FeatureMenuEntry::Add>> MenuEntries;

// Stores the place as the order of the plug, which is what SetupMenuItems() and SetupItem() go by.
FeatureMenuEntry::FeatureMenuEntry(Games games, Place place, Add add, std::source_location from) {
  MenuEntries().Add({games, place, {}, from}, add);
}

void WGFeatureMenu::SetupMenuItems() {
  // The set drops duplicates and sorts by number: with two entries at Pets (40) and one at Events
  // (20), SetupItem() is called for 20 and then once for 40, where it runs both.
  std::set<Place> places;
  MenuEntries().ForEach(
      [&](FeatureMenuEntry::Add, const Plug& entry) { places.insert(Place(entry.order)); });
  // SetupItem() is virtual, so a derived menu can leave out a place or fill it differently.
  for (const Place place : places) SetupItem(place);
}

void WGFeatureMenu::SetupItem(Place place) {
  MenuEntries().ForEach([&](FeatureMenuEntry::Add add, const Plug& entry) {
    if (entry.order == place) add(*this);
  });
}

FeatureMenuItem* WGFeatureMenu::getNewItem() {
  const auto* const moldkit = MoldkitLoader::LoadMoldkit<FeatureMenuItem>("FeatureMenu");
  return SceneObject::Copy(moldkit->object(), menuItemParent)->Get<FeatureMenuItem>();
}

void WGFeatureMenu::SetupOverflow() {
  for (const StagePlace* const place : Scenes::FindAll<StagePlace>())
    for (const Ref<StageEntry>& entry : place->overflow()) {
      if (!entry || !entry->overflowsToMenu) continue;
      // Holds its own copy of the reference, as the stage entry may be gone by the time of the
      // click. A click here acts as one on the entry's own button, and then the menu closes.
      const auto open = [this, entry] {
        if (entry) entry->Get<Button>()->clicked();
        Close();
      };
      getNewItem()->Setup({.onClickAction = {this, open},
                           .enabled = !entry->locked(),
                           .itemSprite = Sprites::NameOf(entry->ownPicture()),
                           .featureNameText = entry->title ? entry->title->text() : entry->name(),
                           .featureUnlockLevel = entry->state().unlockLevel,
                           .featureActionable = !entry->state().badge.empty()});
    }
}

void WGFeatureMenu::AddWay(SceneObject* entry) {
  SceneObject* const ways = settingsButton->object()->parent();
  entry->SetParent(ways, false);
  entry->MoveToBack();
  constexpr float kFourInLine = 30;
  for (SceneObject* const way : ways->children())
    if (auto* const name = way->GetBelow<Label>()) name->SetSize(kFourInLine);
}

// As high as its entries, but never so high that the buttons below would leave the screen. A single
// entry would be lost there, so it joins the ways below.
void WGFeatureMenu::FitList() {
  if (menuItemParent->children().size() == 1) {
    SceneObject* const only = menuItemParent->children().front();
    if (auto* const item = only->Get<FeatureMenuItem>())
      item->featureNameText->SetText(item->ownName);
    AddWay(only);
  }
  const auto* const list = menuItemParent->GetAbove<ScrollView>();
  if (!list) return;
  // Looked at after the move above: a single entry has left by now, so the list counts as empty
  // and gets hidden.
  const bool empty = menuItemParent->children().empty();
  const float wanted = empty ? 0 : Layout::Wanted(menuItemParent).value_or(Vec2()).y;
  // With highestList at 900, entries that want 1200 get 900 and scroll, while 500 stays 500.
  const float height = std::min(wanted, highestList);
  list->object()->SetActive(height > 0);
  list->object()->SetSize({list->object()->width(), height});
}

// ---- opening and closing ----

void WGFeatureMenu::OnEnabled() {
  // FitList() comes last, as it counts and measures what the two others have added.
  if (menuItemParent) {
    SetupMenuItems();
    SetupOverflow();
    FitList();
  }
  closeButton->clicked.AddOnce(this, &WGFeatureMenu::Close);
  settingsButton->clicked.AddOnce(this, &WGFeatureMenu::OnClickSettings);
  helpButton->clicked.AddOnce(this, &WGFeatureMenu::OnClickHelp);
  homeButton->clicked.AddOnce(this, &WGFeatureMenu::OnClickHome);
  if (restoreButton) {
    restoreButton->clicked.AddOnce(this, &WGFeatureMenu::OnClickRestore);
    // Shown only where the program has a type of that name.
    restoreButton->object()->SetActive(Type::Find(kRestoreWindow));
  }
  const bool inLobby = MetaGame().getActiveSceneType() == SceneType::Lobby;
  if (homeButtonText)
    homeButtonText->SetText(inLobby ? Localization::Localize("quit_upper", "QUIT")
                                    : Localization::Localize("home_upper", "HOME"));
}

// Also after the back key, but not when a scene takes the menu away.
void WGFeatureMenu::OnDisabled() {
  // Emptied before it runs, so an action runs at most once, and one left over from a scene change
  // can't run later.
  const Action then = std::exchange(OnNonHomeCloseAction, {});
  if (KVQWindow::WasClosed(this)) then();
}

void WGFeatureMenu::OnClickHome() {
  // Dropped before the window closes, so that OnDisabled() has nothing left to run.
  OnNonHomeCloseAction = {};
  MetaGame().OnClickHome();
  KVQWindow::CloseWindow(object());
}

// ---- to other windows and back ----

Action WGFeatureMenu::Reopen() {
  // Takes the name by value, since this menu may no longer exist when the way back is used. The
  // action is handed to the new menu, which runs it when it closes in turn.
  return [name = object()->name(), then = std::exchange(OnNonHomeCloseAction, {})] {
    auto* const again = dynamic_cast<WGFeatureMenu*>(MetaGame().ShowNext(name));
    if (again) again->OnNonHomeCloseAction = then;
  };
}

void WGFeatureMenu::Leave(std::string_view door) {
  Doors::Open(door, {.from = Visit::Menu, .showNext = true, .back = Reopen()});
  KVQWindow::CloseWindow(object());
}

void WGFeatureMenu::OnClickSettings() {
  Leave("WGSettingsMiniPopup");
}
void WGFeatureMenu::OnClickHelp() {
  Leave("WGHelpMenuPopup");
}
void WGFeatureMenu::OnClickRestore() {
  Leave(kRestoreWindow);
}

bool WGFeatureMenu::HasNoInternet() {
  if (NetworkConnectivityPinger::Connected()) return false;
  WGMessagePopup::TellOfflineNext(Reopen());
  KVQWindow::CloseWindow(object());
  return true;
}
