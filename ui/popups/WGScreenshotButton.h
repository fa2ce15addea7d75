#pragma once
// The share button of the game screen, beside a PanelryNetworkedButton: a picture of the screen
// goes to the share sheet.

#include "common/controls/MyButton.h"

class WGScreenshotButton : public MyButton {
 public:
  void HandleConnectionClick(bool connected);

  void OnCreated() override;
};
