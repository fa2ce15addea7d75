#include "ui/menus/ButtonWindowToggle.h"

#include "engine/scene/Type.h"

using enum WGWindowPool;

static const auto described = Describe<ButtonWindowToggle, ButtonOpenWindow>("ButtonWindowToggle")
                                  .Field("toggleWindow", &ButtonWindowToggle::toggleWindow);

static constexpr std::pair<WGWindowPool, std::string_view> kDoors[] = {
    {SETTINGS_MINI, "WGSettingsMiniPopup"},
    {HELP, "WGHelpMenuPopup"},
    {STORE, "WGStoreProxy"},
    {ADS_CONTROL, "WGAdsControlPopup"},
    {LANGUAGE_SELECT, "WGLanguageSelectPopup"},
    {HOW_TO_PLAY, "WGHowToPlayPopup"},
    {MENU, "Menu"},
    {INVITE, "Invite"},
};

std::string_view ButtonWindowToggle::door() const {
  for (const auto& [listed, door] : kDoors)
    if (listed == toggleWindow) return door;
  return {};
}
