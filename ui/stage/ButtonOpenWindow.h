#pragma once
// A button that opens a window of the game by the name of its type, such as "WGSettingsPopup".

#include "common/controls/MyButton.h"

#include <string>

class ButtonOpenWindow : public MyButton {
 public:
  std::string window;

  void OnButtonClick() override;
};
