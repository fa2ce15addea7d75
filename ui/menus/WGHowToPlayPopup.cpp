#include "ui/menus/WGHowToPlayPopup.h"

#include "common/lists/PanelryPageDisplay.h"
#include "engine/scene/Type.h"
#include "ui/menus/MenuScreens.h"
#include "ui/windows/KVQWindow.h"

static const auto described = Describe<WGHowToPlayPopup, Component>("WGHowToPlayPopup")
                                  .Field("pageDisplay", &WGHowToPlayPopup::pageDisplay)
                                  .Function("CloseWindow", &WGHowToPlayPopup::CloseWindow);

static const MenuScreenEntry entry(MenuScreen::HowToPlay,
                                   [](const Visit& visit) { visit.Show<WGHowToPlayPopup>(); });

void WGHowToPlayPopup::OpenToPageIndex(int index) {
  page_ = index;
  if (pageDisplay && running()) pageDisplay->SetToPage(index);
}

void WGHowToPlayPopup::CloseWindow() {
  KVQWindow::CloseWindow(object());
}
