#pragma once
// A button that opens one of a fixed list of windows, and can close the one it sits in. It hides
// while there is no such window.

#include "common/controls/MyButton.h"
#include "engine/data/Names.h"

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

class ButtonWindowToggle : public MyButton {
 public:
  Ref<SceneObject> selfWindow;  // none: the window above this button
  bool closeSelf = false;       // the other window then comes right behind this one
  WGWindowPool toggleWindow = WGWindowPool::NONE;

  void OnButtonClick() override;
  void OnStart() override;
};
