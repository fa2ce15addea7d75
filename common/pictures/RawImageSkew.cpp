/*
 * Draws a texture on a unit square that hangs down and right from the origin, shifting the texture
 * coordinates of its corners.
 */
#include "common/pictures/RawImageSkew.h"

#include "engine/scene/Type.h"

DESCRIBE(RawImageSkew, TextureImage) {
  FIELDS(skewAmount);
}

void RawImageSkew::Build(Mesh& mesh, const Rect&) {
  const Rect& uv = area();
  const Vec2 s = skewAmount;
  const auto add = [&](Vec2 place, float u, float v) {
    mesh.vertices.push_back({place, {}, {u, 1 - v}});  // textures count from above
  };
  // With x at 0.1, the upper corners read 0.1 further right and the lower ones 0.1 further left; y
  // shifts the right and left sides against each other.
  add({1, 0}, uv.right() + s.x, uv.top() + s.y);
  add({1, -1}, uv.right() - s.x, uv.bottom() + s.y);
  add({0, -1}, uv.left() - s.x, uv.bottom() - s.y);
  add({0, 0}, uv.left() + s.x, uv.top() - s.y);
  mesh.AddTriangle(0, 1, 2);
  mesh.AddTriangle(2, 3, 0);
}
