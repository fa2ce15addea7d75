/*
 * Offers the how to play window under two door names, one for its first page and one for its
 * second. The doors for kWordGames open without a condition, while those for kAllGames also ask
 * HasOwnPages().
 */
#include "ui/menus/WGHowToPlayPopup.h"

#include "app/App.h"
#include "common/lists/PanelryPageDisplay.h"
#include "common/resources/Shelves.h"
#include "engine/scene/Type.h"
#include "ui/windows/Doors.h"

DESCRIBE(WGHowToPlayPopup, Popup) {
  FIELDS(pageDisplay);
  FUNCTIONS(CloseWindow);
}

static void OpenFirst(const Visit& visit) {
  visit.Show<WGHowToPlayPopup>();
}
static void OpenSecond(const Visit& visit) {
  if (auto* const popup = visit.Show<WGHowToPlayPopup>()) popup->OpenToPageIndex(1);
}

// The shared pages tell of the wheel of letters; any other game needs its own version of them.
static bool HasOwnPages(const Visit&) {
  return !Shelves::Find("Windows/WGHowToPlayPopup", NameOf(App::Game())).empty();
}
static const Door ofWheel[] = {{kWordGames, "WGHowToPlayPopup", OpenFirst},
                               {kWordGames, "HowToPlay2", OpenSecond}};
static const Door ofOthers[] = {{kAllGames, "WGHowToPlayPopup", OpenFirst, HasOwnPages},
                                {kAllGames, "HowToPlay2", OpenSecond, HasOwnPages}};

void WGHowToPlayPopup::OpenToPageIndex(int index) {
  // Kept even when the display can't turn yet: HowToPlay2 stores 1, and OnStart() then passes it
  // in again.
  page_ = index;
  if (pageDisplay && running()) pageDisplay->SetToPage(index);
}
