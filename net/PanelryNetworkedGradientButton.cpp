#include "net/PanelryNetworkedGradientButton.h"

#include "common/pictures/UIGradient.h"
#include "engine/scene/Type.h"

static const auto described =
    StateGradients::AddFields(Describe<PanelryNetworkedGradientButton, PanelryNetworkedButton>(
        "PanelryNetworkedGradientButton"));

void PanelryNetworkedGradientButton::DoStateTransition(ButtonState state, bool instant) {
  ShowGradient(state, instant);
  PanelryNetworkedButton::DoStateTransition(state, instant);
}
