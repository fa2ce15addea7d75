/*
 * Draws from a kept mesh, which is built again when it was voided or the rectangle differs from
 * the last one built for. Colour and alpha are applied as the mesh joins the list, so fading
 * builds no triangles.
 */
#include "engine/ui/graphics/Graphic.h"

#include "engine/draw/DrawList.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

const bool Graphic::described_ = [] {
  Describe<Graphic>("Graphic").Field("color", &Graphic::color_).Field("touch", &Graphic::touch_);
  return true;
}();

bool Graphic::Contains(Vec2 own) const {
  return object()->rect().Contains(own);
}

Vec2 Graphic::wantedSize(float) const {
  return {};
}

Matrix Graphic::place() const {
  return object()->world();
}

void Graphic::Draw(DrawList& list, float alpha) {
  if (const Rect rect = object()->rect(); !built_ || rect != builtFor_) {
    mesh_.Clear();
    Build(mesh_, rect);
    builtFor_ = rect;
    built_ = true;
  }
  list.Add(mesh_, place(), color_.WithAlpha(color_.a * alpha), texture());
}
