/*
 * Moves the visible area of a texture a little in each update and builds the mesh from as many
 * pieces as that area touches. The repeats are thus made of separate quads, each within one whole
 * picture.
 */
#include "common/pictures/TextureScrollUV.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(TextureScrollUV, TextureImage) {
  FIELDS(scrollSpeed, resetOnEnable);
}

void TextureScrollUV::OnCreated() {
  originalUV_ = area().position();
}

void TextureScrollUV::OnEnabled() {
  TextureImage::OnEnabled();
  if (resetOnEnable) SynchronizeUVs();
}

void TextureScrollUV::OnUpdate() {
  // A shift by a whole picture looks like none, so 1 and -1 both start over at 0.
  const auto wrapped = [](float uv) { return std::abs(uv) >= 1 ? 0 : uv; };
  const Vec2 uv = area().position() + scrollSpeed * Time::delta();
  MoveTo({wrapped(uv.x), wrapped(uv.y)});
}

void TextureScrollUV::MoveTo(Vec2 uv) {
  SetArea({uv.x, uv.y, area().w, area().h});
}

// One piece for each time that the picture shows.
void TextureScrollUV::Build(Mesh& mesh, const Rect& rect) {
  if (!picture()) return;
  // If the area is 2 pictures wide on a rectangle of 200, one picture measures 100.
  const Vec2 size = rect.size() * Vec2{1 / area().w, 1 / area().h};  // of one whole picture
  for (float y = std::floor(area().y); y < area().top(); ++y) {
    for (float x = std::floor(area().x); x < area().right(); ++x) {
      // An area from 0.25 to 1.25 on a width of 200 gives two pieces: 150 wide at 0, and 50 wide
      // at 150.
      const Rect part = area().Intersection({x, y, 1, 1});
      if (part.w <= 0 || part.h <= 0) continue;
      const Vec2 place = rect.position() + (part.position() - area().position()) * size;
      const Vec2 measure = part.size() * size;
      mesh.AddQuad({place.x, place.y, measure.x, measure.y},
                   {part.x - x, 1 - (part.top() - y), part.w, part.h});
    }
  }
}
