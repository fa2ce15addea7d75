/*
 * Tints the vertices of an ordinary image by their place along a direction, and turns that
 * direction in steps. Build lets Image make its mesh first and then multiplies the colours in it.
 * The spinner's routine changes the angle through SetAngle.
 */
#include "common/pictures/UIGradient.h"

#include "engine/data/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

#include <numbers>

const bool UIGradient::described_ = [] {
  Describe<UIGradient, Image>("UIGradient")
      .Field("m_color1", &UIGradient::m_color1_)
      .Field("m_color2", &UIGradient::m_color2_)
      .Field("m_angle", &UIGradient::m_angle_)
      .Field("m_ignoreRatio", &UIGradient::m_ignoreRatio_);
  return true;
}();
DESCRIBE(UIGradientSpinner, Component) {
  FIELDS(angleIncrement);
}

void UIGradient::Build(Mesh& mesh, const Rect& rect) {
  Image::Build(mesh, rect);
  // Both sides are divisors below.
  if (rect.w <= 0 || rect.h <= 0) return;
  const float angle = m_angle_ * std::numbers::pi_v<float> / 180;
  Vec2 up{std::sin(angle), std::cos(angle)};
  // At 45 degrees on 200 by 100, up becomes about (0.89, 0.45). Divided by width and height, both
  // weigh 0.0045 a unit, which is a true diagonal on the screen.
  if (!m_ignoreRatio_) up = Vec2{up.x, up.y * rect.h / rect.w}.Normalised();
  for (Vertex& vertex : mesh.vertices) {
    const Vec2 fromCentre = vertex.position - rect.centre();
    // At angle 0 this is 0 at the bottom edge, 0.5 in the centre and 1 at the top. Slanted angles
    // can pass these ends at the corners, hence the clamp.
    const float height = 0.5f + fromCentre.x / rect.w * up.x + fromCentre.y / rect.h * up.y;
    const Rgba own = vertex.color;
    vertex.color = Color{own.r / 255.f, own.g / 255.f, own.b / 255.f, own.a / 255.f} *
                   Lerp(m_color2_, m_color1_, std::clamp(height, 0.f, 1.f));
  }
}

void UIGradientSpinner::OnEnabled() {
  StartRoutine(Spin());
}

void UIGradientSpinner::OnDisabled() {
  StopAllRoutines();
}

Routine UIGradientSpinner::Spin() {
  co_await Seconds(Random().FloatBelowOne());  // so that neighbours do not turn in step
  while (auto* const gradient = Get<UIGradient>()) {
    const float angle = gradient->angle() + angleIncrement;
    // Keeps the angle from growing without end: 175 and 10 more become -175.
    gradient->SetAngle(angle >= 180 ? angle - 360 : angle);
    co_await Seconds(0.15);
  }
}
