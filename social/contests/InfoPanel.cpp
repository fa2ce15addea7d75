#include "social/contests/InfoPanel.h"

#include "engine/scene/Type.h"
#include "engine/ui/touch/Input.h"

DESCRIBE(InfoPanel, Component) {
  FUNCTIONS(Hide);
}

// Holds the keys only while the panel is enabled. Answering false leaves other keys unhandled
// here.
void InfoPanel::OnEnabled() {
  Input::TakeKeys(this, [this](const KeyPress& press) {
    if (press.key != "Back") return false;
    Hide();
    return true;
  });
}

void InfoPanel::OnDisabled() {
  Input::LeaveKeys(this);
}
