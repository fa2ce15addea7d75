#include "engine/ui/Surface.h"

#include "engine/scene/Type.h"

const bool Surface::described_ = [] {
  Describe<Surface, Graphic>("Surface")
      .Field("colorTop", &Surface::colorTop_)
      .Field("colorBottom", &Surface::colorBottom_);
  return true;
}();

void Surface::SetGradient(const Color& top, const Color& bottom) {
  ChangeShape(colorTop_, top);
  ChangeShape(colorBottom_, bottom);
}

void Surface::Shade(Mesh& mesh, const Rect& rect) const {
  if (rect.h <= 0 || (colorTop_ == Color{} && colorBottom_ == Color{})) return;
  for (Vertex& vertex : mesh.vertices) {
    const float height = std::clamp((vertex.position.y - rect.y) / rect.h, 0.f, 1.f);
    const Color shade = Lerp(colorBottom_, colorTop_, height);
    const Rgba& own = vertex.color;
    vertex.color = Color{own.r / 255.f, own.g / 255.f, own.b / 255.f, own.a / 255.f} * shade;
  }
}
