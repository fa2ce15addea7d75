#pragma once
// A speech bubble that points at a place on the screen and stays inside its area. Tutorials of
// features place it and say what is in it.

#include "engine/scene/Component.h"

#include <string_view>

class Button;
class Label;

class FtuxTooltip : public Component {
 public:
  void SetText(std::string_view description);
  // The action replaces those before; without one they stay.
  void SetupButton(std::string_view text, Action action = {});
  void Reposition(Vec2 worldPos, Vec2 anchoredOffset = {});

  Ref<SceneObject> parentRectTransform;   // the area
  Ref<SceneObject> tooltipRectTransform;  // the bubble
  float left = 0, right = 0, top = 0, bottom = 0;  // room kept to the area's edges
  Ref<SceneObject> bubbleTipImage;
  Ref<Label> tooltipText;
  Ref<Button> button;
  Ref<Label> buttonText;
};
