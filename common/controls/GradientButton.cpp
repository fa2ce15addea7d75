/*
 * Shows the gradient of a button's state by running both colours and the angle of a UIGradient
 * together. ShowGradient picks the gradient for the state, and CrossfadeGradient leads there from
 * whatever the target shows at that moment. The text conversions let templates write a gradient as
 * one short value.
 */
#include "common/controls/GradientButton.h"

#include "common/pictures/UIGradient.h"
#include "engine/scene/Type.h"

static const auto described =
    StateGradients::AddFields(Describe<GradientButton, StateButton>("GradientButton"));

std::string ToText(const GradientInfo& gradient) {
  const std::string colors = Concat(gradient.m_color1, " ", gradient.m_color2);
  return gradient.m_angle == 0 ? colors : Concat(colors, " ", gradient.m_angle);
}

// Takes two colours and an optional angle; one part or four fail. The result is written only when
// all of it could be read, so a bad text leaves the gradient as it was.
bool FromText(std::string_view text, GradientInfo& gradient) {
  std::vector<std::string> parts = Split(text, " ", EmptyParts::Drop);
  if (parts.size() == 2) parts.push_back("0");
  GradientInfo read;
  if (parts.size() != 3 || !FromText(parts[0], read.m_color1) ||
      !FromText(parts[1], read.m_color2) || !FromText(parts[2], read.m_angle))
    return false;
  gradient = read;
  return true;
}

void StateGradients::ShowGradient(ButtonState state, bool instant) const {
  const GradientInfo& gradient = state == ButtonState::Disabled      ? gradient_disabled
                                 : state == ButtonState::Pressed     ? gradient_pressed
                                 : state == ButtonState::Highlighted ? gradient_hover
                                                                     : gradient_default;
  CrossfadeGradient(gradient, instant ? 0 : duration);
}

void StateGradients::CrossfadeGradient(const GradientInfo& to, float seconds) const {
  static constexpr std::string_view kName = "gradient";
  UIGradient* const target = targetGradient;
  if (!target) return;
  // Before the colours are read: the old fade would go on writing over the new one. A button
  // released halfway turns back from the mixed colours without a jump.
  Tween::KillAll(target, kName);

  const GradientInfo from{target->color1(), target->color2(), target->angle()};
  const auto blend = [target, from, to](float part) {
    target->SetColor1(Lerp(from.m_color1, to.m_color1, part));
    target->SetColor2(Lerp(from.m_color2, to.m_color2, part));
    target->SetAngle(Lerp(from.m_angle, to.m_angle, part));
  };
  if (seconds <= 0) return blend(1);
  Tween::Number(target, 0, 1, seconds, {target, blend}).SetEase(Ease::kLinear).SetName(kName);
}
