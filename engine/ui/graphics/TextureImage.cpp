/*
 * Shows the chosen area of a texture, as a plain quad or with rounded corners, and asks for that
 * area's size in pixels.
 */
#include "engine/ui/graphics/TextureImage.h"

#include "engine/draw/Shapes.h"
#include "engine/scene/Type.h"

const bool TextureImage::described_ = [] {
  Describe<TextureImage, Graphic>("TextureImage")
      .Field("area", &TextureImage::area_)
      .Field("radius", &TextureImage::radius_);
  return true;
}();

Vec2 TextureImage::wantedSize(float) const {
  if (!picture_) return {};
  return {picture_->width() * area_.w, picture_->height() * area_.h};
}

void TextureImage::Build(Mesh& mesh, const Rect& rect) {
  if (!picture_) return;
  // The area counts from below, texture coordinates from the top: the upper half, y 0.5 and height
  // 0.5, starts at 0.
  const Rect uv{area_.x, 1 - area_.top(), area_.w, area_.h};
  if (radius_ > 0) {
    Shapes::AddRoundedRect(mesh, rect, radius_);
    mesh.MapTexture(rect, uv);
  } else {
    mesh.AddQuad(rect, uv);
  }
}
