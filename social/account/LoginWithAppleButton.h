#pragma once
// Stands on a button that signs in with an Apple account, and covers it while that cannot be done.

#include "engine/scene/Component.h"

class LoginWithAppleButton : public Component {
 public:
  Ref<SceneObject> overlayButton;

  void UpdateState();
  void OnClick();  // for a template whose window does not take the click itself

  void OnEnabled() override { UpdateState(); }
};
