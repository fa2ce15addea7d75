#include "ui/menus/ButtonWindowToggle.h"

#include "engine/scene/Type.h"

DESCRIBE(ButtonWindowToggle, ButtonOpenWindow) {
  FIELDS(toggleWindow);
}

static constexpr std::pair<WGWindowPool, std::string_view> kButtonWindowToggleDoors[] = {
    {WGWindowPool::SETTINGS_MINI, "WGSettingsMiniPopup"},
    {WGWindowPool::HELP, "WGHelpMenuPopup"},
    {WGWindowPool::STORE, "WGStoreProxy"},
    {WGWindowPool::ADS_CONTROL, "WGAdsControlPopup"},
    {WGWindowPool::LANGUAGE_SELECT, "WGLanguageSelectPopup"},
    {WGWindowPool::HOW_TO_PLAY, "WGHowToPlayPopup"},
    {WGWindowPool::MENU, "Menu"},
    {WGWindowPool::INVITE, "Invite"},
};

std::string_view ButtonWindowToggle::door() const {
  for (const auto& [listed, door] : kButtonWindowToggleDoors)
    if (listed == toggleWindow) return door;
  return {};
}
