#pragma once
// Let a button or a clip show and hide several objects at once: clicked="Group.ToggleActive".

#include "engine/scene/Component.h"

namespace Pawlexa {

// Nothing uses this yet.
class ToggleActiveMessageHelper : public Component {
 public:
  std::vector<Ref<SceneObject>> targetObject;

  void ToggleActive() { ToggleState(true); }
  void ToggleInactive() { ToggleState(false); }
  void ToggleState(bool isVisible);
};

// Nothing uses this yet.
class ToggleCanvasAlphaMessageHelper : public Component {
 public:
  std::vector<Ref<FadeGroup>> targetObject;

  void ToggleVisible() { ToggleState(true); }
  void ToggleInvisible() { ToggleState(false); }
  void ToggleState(bool isVisible);
};

}  // namespace Pawlexa
