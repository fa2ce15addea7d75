#pragma once
// A button whose colours run from one gradient to another when its state changes.

#include "common/controls/StateButton.h"

#include <string>
#include <string_view>

class UIGradient;

// In templates "#first #second", and the angle behind them unless it is 0. See UIGradient.
struct GradientInfo {
  Color m_color1, m_color2;
  float m_angle = 0;

  friend std::string ToText(const GradientInfo& gradient);
  friend bool FromText(std::string_view text, GradientInfo& gradient);
};

// What any kind of button needs to be one.
class StateGradients {
 public:
  GradientInfo gradient_default, gradient_pressed, gradient_hover, gradient_disabled;
  float duration = 0.1f;  // seconds
  Ref<UIGradient> targetGradient;

  void CrossfadeGradient(const GradientInfo& to, float seconds) const;

  template <class Description>
  static Description AddFields(Description button) {
    return button.Field("gradient_default", &StateGradients::gradient_default)
        .Field("gradient_pressed", &StateGradients::gradient_pressed)
        .Field("gradient_hover", &StateGradients::gradient_hover)
        .Field("gradient_disabled", &StateGradients::gradient_disabled)
        .Field("duration", &StateGradients::duration)
        .Field("targetGradient", &StateGradients::targetGradient);
  }

 protected:
  void ShowGradient(ButtonState state, bool instant) const;
};

// Nothing uses this yet.
class GradientButton : public StateButton, public StateGradients {
 protected:
  void DoStateTransition(ButtonState state, bool instant) override { ShowGradient(state, instant); }
};
