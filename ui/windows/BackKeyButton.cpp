// <BackKeyButton/> on a button: while that is in sight, the back key is a tap on it, and before it
// comes the key does nothing. For windows that have more to do than close, and so say
// <KVQWindowSetting backButtonCanClose="false"/>. At the end of a level it stands on the way on,
// or on the one home where the next level has a price.

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/touch/Input.h"

namespace {

class BackKeyButton : public Component {
  void OnEnabled() override { Input::TakeKeys(this, {this, &BackKeyButton::OnKey}); }
  void OnDisabled() override { Input::LeaveKeys(this); }

  bool OnKey(const KeyPress& press) {
    if (press.key != "Back") return false;
    Button* const button = Get<Button>();
    if (button && button->interactable() && IsInSight()) button->clicked();
    return true;
  }

  bool IsInSight() const {
    if (object()->worldRect().w < 1) return false;  // still to pop up
    for (const SceneObject* above = object(); above; above = above->parent())
      if (const auto* const group = above->Get<FadeGroup>(); group && group->alpha() <= 0)
        return false;
    return true;
  }
};

DESCRIBE(BackKeyButton, Component) {}

}  // namespace
