#pragma once
// Nothing uses this yet. A window that fills the screen and waits for a tap, for tutorials that go
// on wherever the player touches.

#include "engine/scene/Component.h"

class Button;

class PanelryClickableMask : public Component {
 public:
  Ref<Button> button;    // covers the screen
  Action OnClickAction;  // without one, a tap does nothing

  void Close();

  void OnCreated() override;

 private:
  void OnClick();
};
