#pragma once
// The way in which a button opens a window: it names a door (see Doors.h), in the simplest case the
// window's type, such as "WGSettingsPopup". It can close the window that it sits in, and it hides
// when its door leads nowhere.

#include "common/controls/MyButton.h"

#include <string>

class ButtonOpenWindow : public MyButton {
 public:
  std::string window;
  Ref<SceneObject> selfWindow;  // none: the window above this button
  bool closeSelf = false;       // the other window then comes right behind this one

  void OnStart() override;
  void OnButtonClick() override;

 protected:
  virtual std::string_view door() const { return window; }  // empty: none
};
