#include "ui/menus/WGHowToPlayPopup.h"

#include "app/App.h"
#include "common/lists/PanelryPageDisplay.h"
#include "common/resources/Shelves.h"
#include "engine/scene/Type.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(WGHowToPlayPopup, Component) {
  FIELDS(pageDisplay);
  FUNCTIONS(CloseWindow);
}

// The shared pages tell of the wheel of letters; any other game needs its own version of them.
static bool HasRules(const Visit&) {
  return kWordGames.HasRunning() ||
         !Shelves::Find("Windows/WGHowToPlayPopup", NameOf(App::Game())).empty();
}

static const Door firstPage(
    kAllGames, "WGHowToPlayPopup", [](const Visit& visit) { visit.Show<WGHowToPlayPopup>(); },
    HasRules);
static const Door secondPage(
    kAllGames, "HowToPlay2",
    [](const Visit& visit) {
      if (auto* const popup = visit.Show<WGHowToPlayPopup>()) popup->OpenToPageIndex(1);
    },
    HasRules);

void WGHowToPlayPopup::OpenToPageIndex(int index) {
  page_ = index;
  if (pageDisplay && running()) pageDisplay->SetToPage(index);
}

void WGHowToPlayPopup::CloseWindow() {
  KVQWindow::CloseWindow(object());
}
