/*
 * Builds the mesh for one of three forms and lets Shade finish it over the same rectangle. Circle
 * and ring take half the shorter side as their radius, in Build as in Contains, so the two must
 * change together.
 */
#include "engine/ui/graphics/Shape.h"

#include "engine/draw/Shapes.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

const bool Shape::described_ = [] {
  Describe<Shape, Surface>("Shape")
      .Field("form", &Shape::form_)
      .Field("radius", &Shape::radius_)
      .Field("thickness", &Shape::thickness_);
  return true;
}();

void Shape::Build(Mesh& mesh, const Rect& rect) {
  const float radius = std::min(rect.w, rect.h) / 2;
  switch (form_) {
    case ShapeForm::Round:
      Shapes::AddRoundedRect(mesh, rect, radius_);
      break;
    case ShapeForm::Circle:
      Shapes::AddCircle(mesh, rect.centre(), radius);
      break;
    case ShapeForm::Ring:
      // Passes the middle of the band: in a square of 100 with thickness 8 that is 46, so the
      // outer edge stays at 50.
      Shapes::AddRing(mesh, rect.centre(), radius - thickness_ / 2, thickness_);
  }
  Shade(mesh, rect);
}

bool Shape::Contains(Vec2 own) const {
  const Rect rect = object()->rect();
  if (form_ == ShapeForm::Round) return rect.Contains(own);
  return own.DistanceTo(rect.centre()) <= std::min(rect.w, rect.h) / 2;
}
