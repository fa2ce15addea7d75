#pragma once
// A shield that the reels have brought shines, and then flies to its place in the top bar. The spin
// waits for it, and books it afterwards.

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace Larderlux {

class LDQShieldGettingPopup : public Component {
 public:
  Ref<SceneObject> shieldObject;
  Ref<SceneObject> shine;  // behind it; stays and fades

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Routine ShowShield();

  Vec2 originalPosition;
};

}  // namespace Larderlux
