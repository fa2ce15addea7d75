#pragma once
// A ButtonOpenWindow that takes its door from a fixed list: the windows of the settings screens.

#include "engine/data/Names.h"
#include "ui/windows/ButtonOpenWindow.h"

enum class WGWindowPool {
  NONE,
  SETTINGS_MINI,
  HELP,
  STORE,
  ADS_CONTROL,
  LANGUAGE_SELECT,
  HOW_TO_PLAY,
  MENU,
  INVITE,
};
ENUM_NAMES(WGWindowPool, NONE, SETTINGS_MINI, HELP, STORE, ADS_CONTROL, LANGUAGE_SELECT,
           HOW_TO_PLAY, MENU, INVITE)

class ButtonWindowToggle : public ButtonOpenWindow {
 public:
  WGWindowPool toggleWindow = WGWindowPool::NONE;

 protected:
  std::string_view door() const override;
};
