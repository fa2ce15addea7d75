#pragma once
// Nothing uses this yet. A window that fills the screen and waits for a tap, for tutorials that go
// on wherever the player touches.

#include "ui/windows/Popup.h"

class PanelryClickableMask : public Popup {
 public:
  Ref<Button> button;    // covers the screen
  Action OnClickAction;  // without one, a tap does nothing

  void OnCreated() override;

 private:
  void OnClick();
};
