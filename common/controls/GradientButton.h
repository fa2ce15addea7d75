#pragma once
// A button whose colours run from one gradient to another when its state changes.

#include "common/controls/StateButton.h"

#include <string>
#include <string_view>

class Surface;

// In templates "#top #bottom".
struct GradientInfo {
  Color m_color1, m_color2;  // top and bottom

  friend std::string ToText(const GradientInfo& gradient);
  friend bool FromText(std::string_view text, GradientInfo& gradient);
};

class GradientButton : public StateButton {
 public:
  GradientInfo gradient_default, gradient_pressed, gradient_hover, gradient_disabled;
  float duration = 0.1f;        // seconds
  Ref<Surface> targetGradient;  // the image or shape that shows them

  void CrossfadeGradient(const GradientInfo& to, float seconds);

 protected:
  void DoStateTransition(ButtonState state, bool instant) override;
};
