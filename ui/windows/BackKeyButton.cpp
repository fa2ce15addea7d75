// <BackKeyButton/> on a button: while that is in sight, the back key is a tap on it. For windows
// that have more to do than close, and so say <KVQWindowSetting backButtonCanClose="false"/>.

#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/touch/Input.h"

namespace {

class BackKeyButton : public Component {
  void OnEnabled() override { Input::TakeKeys(this, {this, &BackKeyButton::OnKey}); }
  void OnDisabled() override { Input::LeaveKeys(this); }

  bool OnKey(const KeyPress& press) {
    if (press.key != "Back") return false;
    if (Button* const button = Get<Button>(); button && button->interactable()) button->clicked();
    return true;
  }
};

DESCRIBE(BackKeyButton, Component) {}

}  // namespace
