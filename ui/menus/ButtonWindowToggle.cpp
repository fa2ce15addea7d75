#include "ui/menus/ButtonWindowToggle.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/SceneObject.h"
#include "ui/menus/MenuScreens.h"
#include "ui/menus/settings/WGLanguageSelectPopup.h"
#include "ui/menus/settings/WGSettingsMiniPopup.h"
#include "ui/windows/KVQWindow.h"

#include <optional>

static const auto described = Describe<ButtonWindowToggle, MyButton>("ButtonWindowToggle")
                                  .Field("selfWindow", &ButtonWindowToggle::selfWindow)
                                  .Field("closeSelf", &ButtonWindowToggle::closeSelf)
                                  .Field("toggleWindow", &ButtonWindowToggle::toggleWindow);

// None for windows that are always there.
static std::optional<MenuScreen> ScreenOf(WGWindowPool window) {
  switch (window) {
    case WGWindowPool::HELP:
      return MenuScreen::Help;
    case WGWindowPool::STORE:
      return MenuScreen::Store;
    case WGWindowPool::ADS_CONTROL:
      return MenuScreen::AdsControl;
    case WGWindowPool::HOW_TO_PLAY:
      return MenuScreen::HowToPlay;
    case WGWindowPool::INVITE:
      return MenuScreen::Invite;
    default:
      return std::nullopt;
  }
}

static void Open(WGWindowPool window, bool showNext) {
  MetaGameBehavior& game = MetaGame();
  if (const auto screen = ScreenOf(window)) return MenuScreens::Go(*screen, {.showNext = showNext});
  if (window == WGWindowPool::MENU) game.OpenPauseMenu();
  if (window == WGWindowPool::SETTINGS_MINI)
    game.ShowPanelryMonolith<WGSettingsMiniPopup>(showNext);
  if (window == WGWindowPool::LANGUAGE_SELECT)
    game.ShowPanelryMonolith<WGLanguageSelectPopup>(showNext);
}

void ButtonWindowToggle::OnStart() {
  MyButton::OnStart();
  if (!selfWindow)
    if (const auto* const above = object()->GetAbove<KVQWindow>()) selfWindow = above->object();
  const auto screen = ScreenOf(toggleWindow);
  if (screen && !MenuScreens::Offers(*screen, Visit::Button)) object()->SetActive(false);
}

void ButtonWindowToggle::OnButtonClick() {
  Open(toggleWindow, selfWindow && closeSelf);
  if (closeSelf) KVQWindow::CloseWindow(selfWindow);
  MyButton::OnButtonClick();
}
