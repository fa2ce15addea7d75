#pragma once
// A few words for the player before a question, which go away by themselves.

#include "engine/scene/Component.h"

class QZRFlyout : public Component {
 public:
  Ref<SceneObject> flyoutObject;
  Ref<Label> flyoutText;

  Routine DisplayFlyout(std::string text, float seconds);
};
