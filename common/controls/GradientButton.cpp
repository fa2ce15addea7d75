#include "common/controls/GradientButton.h"

#include "engine/scene/Type.h"
#include "engine/ui/Surface.h"

static const auto described = Describe<GradientButton, StateButton>("GradientButton")
                                  .Field("gradient_default", &GradientButton::gradient_default)
                                  .Field("gradient_pressed", &GradientButton::gradient_pressed)
                                  .Field("gradient_hover", &GradientButton::gradient_hover)
                                  .Field("gradient_disabled", &GradientButton::gradient_disabled)
                                  .Field("duration", &GradientButton::duration)
                                  .Required("targetGradient", &GradientButton::targetGradient);

std::string ToText(const GradientInfo& gradient) {
  return Concat(gradient.m_color1, " ", gradient.m_color2);
}

bool FromText(std::string_view text, GradientInfo& gradient) {
  const std::vector<std::string> colors = Split(text, " ", EmptyParts::Drop);
  GradientInfo read;
  if (colors.size() != 2 || !FromText(colors[0], read.m_color1) ||
      !FromText(colors[1], read.m_color2))
    return false;
  gradient = read;
  return true;
}

void GradientButton::DoStateTransition(ButtonState state, bool instant) {
  const GradientInfo& gradient = state == ButtonState::Disabled      ? gradient_disabled
                                 : state == ButtonState::Pressed     ? gradient_pressed
                                 : state == ButtonState::Highlighted ? gradient_hover
                                                                     : gradient_default;
  CrossfadeGradient(gradient, instant ? 0 : duration);
}

void GradientButton::CrossfadeGradient(const GradientInfo& to, float seconds) {
  if (!targetGradient) return;
  static constexpr std::string_view kName = "gradient";
  Tween::KillAll(this, kName);
  if (seconds <= 0) return targetGradient->SetGradient(to.m_color1, to.m_color2);

  const GradientInfo from{targetGradient->colorTop(), targetGradient->colorBottom()};
  const auto blend = [this, from, to](float part) {
    targetGradient->SetGradient(Lerp(from.m_color1, to.m_color1, part),
                                Lerp(from.m_color2, to.m_color2, part));
  };
  Tween::Number(this, 0, 1, seconds, {this, blend}).SetEase(Ease::kLinear).SetName(kName);
}
