#include "ui/menus/WGHowToPlayPopup.h"

#include "common/lists/PanelryPageDisplay.h"
#include "engine/scene/Type.h"
#include "ui/windows/Doors.h"
#include "ui/windows/KVQWindow.h"

static const auto described = Describe<WGHowToPlayPopup, Component>("WGHowToPlayPopup")
                                  .Field("pageDisplay", &WGHowToPlayPopup::pageDisplay)
                                  .Function("CloseWindow", &WGHowToPlayPopup::CloseWindow);

static const Door secondPage(kAllGames, "HowToPlay2", [](const Visit& visit) {
  if (auto* const popup = visit.Show<WGHowToPlayPopup>()) popup->OpenToPageIndex(1);
});

void WGHowToPlayPopup::OpenToPageIndex(int index) {
  page_ = index;
  if (pageDisplay && running()) pageDisplay->SetToPage(index);
}

void WGHowToPlayPopup::CloseWindow() {
  KVQWindow::CloseWindow(object());
}
