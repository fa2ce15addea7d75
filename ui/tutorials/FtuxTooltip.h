#pragma once
// A speech bubble that points at a place on the screen and stays inside its area. Tutorials of
// features have it in their templates, place it and say what is in it.

#include "engine/scene/Component.h"

#include <string_view>

class ToolTipBubble;

class FtuxTooltip : public Component {
 public:
  void SetText(std::string_view description);
  // Shows the button. An action replaces those before.
  void SetupButton(std::string_view text, const Action& action = {});
  // The tail's tip comes to that place; the offset moves the box alone.
  void Reposition(Vec2 worldPos, Vec2 anchoredOffset = {});

  Ref<ToolTipBubble> bubble;
  Ref<SceneObject> area;
  float left = 0, right = 0, top = 0, bottom = 0;  // room kept between the box and the area's edges
};
