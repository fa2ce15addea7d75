#pragma once
// Nothing uses this yet. A button that needs the network, and changes its gradient with its state
// as GradientButton does.

#include "common/controls/GradientButton.h"
#include "net/PanelryNetworkedButton.h"

class PanelryNetworkedGradientButton : public PanelryNetworkedButton, public StateGradients {
 protected:
  void DoStateTransition(ButtonState state, bool instant) override;
};
