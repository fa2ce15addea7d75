/*
 * Adds triangles to a caller's mesh for a region of a texture: whole, cut into nine, repeated,
 * continued past its sides or partly filled. Places count upwards but texture coordinates
 * downwards, so the helpers at the top turn v around for the methods that cut the region. The
 * methods append to the mesh and leave the sprite as it is. `AddSides` changes a copy of `sides`
 * and sends it strip by strip through `AddSliced`.
 */
#include "engine/draw/Sprite.h"

#include <array>
#include <numbers>

namespace {

// Part of a region of a texture, from its lower left corner; `w` and `h` from 0 to 1.
Rect UvPart(const Rect& uv, float w, float h) {
  // v grows downwards, so the lower part starts (1 - h) of the way down: in a region from 0 to 1,
  // h = 0.25 covers v from 0.75 to 1.
  return {uv.x, uv.y + (1 - h) * uv.h, w * uv.w, h * uv.h};
}

Vec2 UvAt(const Rect& uv, Vec2 part) {
  return {uv.x + part.x * uv.w, uv.y + (1 - part.y) * uv.h};
}

// Where a ray from the centre of the unit square leaves it; `angle` from the top, clockwise.
Vec2 OnEdge(float angle) {
  const Vec2 direction{std::sin(angle), std::cos(angle)};
  // The larger component is at least 0.7, so nothing is divided by zero. At 45 degrees both are
  // 0.707, the factor is 0.707 too, and the point is the corner (1, 1).
  return Vec2{0.5f, 0.5f} +
         direction * (0.5f / std::max(std::abs(direction.x), std::abs(direction.y)));
}

void AddRing(Mesh& mesh, const Rect& place, const Rect& uv, float amount) {
  constexpr float kPi = std::numbers::pi_v<float>;
  const int first = static_cast<int>(mesh.vertices.size());
  const auto add = [&](Vec2 part) {
    mesh.vertices.push_back({place.position() + part * place.size(), {}, UvAt(uv, part)});
  };
  add({0.5f, 0.5f});
  add({0.5f, 1});
  const float end = amount * 2 * kPi;
  // Corners that the sweep has passed need points of their own, or the fan would cut them off.
  // Amount 0.5 takes those at 45 and 135 degrees before its end at 180: five vertices, three
  // triangles.
  for (float corner = kPi / 4; corner < end; corner += kPi / 2) add(OnEdge(corner));
  add(OnEdge(end));
  const int count = static_cast<int>(mesh.vertices.size()) - first;
  for (int i = 2; i < count; ++i) mesh.AddTriangle(first, first + i - 1, first + i);
}

}  // namespace

SpriteRef Sprite::Of(TextureRef texture, float pixelsPerUnit) {
  if (!texture) return nullptr;
  Sprite sprite;
  sprite.size = {texture->width() / pixelsPerUnit, texture->height() / pixelsPerUnit};
  sprite.texture = std::move(texture);
  return std::make_shared<const Sprite>(std::move(sprite));
}

void Sprite::AddPlain(Mesh& mesh, const Rect& place, Rgba color) const {
  mesh.AddQuad(place, uv, color);
}

void Sprite::AddSliced(Mesh& mesh, const Rect& place) const {
  if (size.x <= 0 || size.y <= 0) return;
  // Borders of 20 and 20 in a place 30 wide give 0.75: both become 15 and the middle column is
  // empty. One factor serves both directions, so corners keep their shape.
  const float shrink = std::min({1.f, place.w / std::max(borders.left + borders.right, 0.001f),
                                 place.h / std::max(borders.bottom + borders.top, 0.001f)});
  const std::array xs = {place.x, place.x + borders.left * shrink,
                         place.right() - borders.right * shrink, place.right()};
  const std::array ys = {place.y, place.y + borders.bottom * shrink,
                         place.top() - borders.top * shrink, place.top()};
  // Not shrunk: a smaller corner still shows its whole picture.
  const std::array us = {0.f, borders.left / size.x, 1 - borders.right / size.x, 1.f};
  const std::array vs = {0.f, borders.bottom / size.y, 1 - borders.top / size.y, 1.f};

  const int first = static_cast<int>(mesh.vertices.size());
  for (int y = 0; y < 4; ++y) {
    for (int x = 0; x < 4; ++x) {
      mesh.vertices.push_back({{xs[x], ys[y]}, {}, UvAt(uv, {us[x], vs[y]})});
    }
  }
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) {
      if (xs[x] >= xs[x + 1] || ys[y] >= ys[y + 1]) continue;
      const int corner = first + y * 4 + x;
      mesh.AddTriangle(corner, corner + 1, corner + 5);
      mesh.AddTriangle(corner, corner + 5, corner + 4);
    }
  }
}

void Sprite::AddTiled(Mesh& mesh, const Rect& place) const {
  // A tiny tile on a big place would make a mesh without end.
  constexpr float kMostTiles = 10000;
  if (size.x <= 0 || size.y <= 0 || place.w * place.h > kMostTiles * size.x * size.y) return;
  for (float y = 0; y < place.h; y += size.y) {
    for (float x = 0; x < place.w; x += size.x) {
      const float w = std::min(size.x, place.w - x), h = std::min(size.y, place.h - y);
      mesh.AddQuad({place.x + x, place.y + y, w, h}, UvPart(uv, w / size.x, h / size.y));
    }
  }
}

void Sprite::AddSides(Mesh& mesh, const Rect& place, float left, float right) const {
  constexpr int kMost = 100;  // strips; one that is on its way in may still be tiny
  // Half of `sides`, stretched as `place` stretches the sprite: a sprite of 400 shown 200 wide,
  // with `sides` of 100, gives strips of 25.
  const float width = place.w * sides->size.x / 2 / size.x;
  if (!(width > 0)) return;
  Sprite strip = *sides;
  strip.borders = {0, borders.bottom, 0, borders.top};
  const auto add = [&](float x, float from, float to) {
    strip.uv.x = from;
    strip.uv.w = to - from;
    strip.AddSliced(mesh, {x, place.y, width, place.h});
  };
  // Between the two parts, smoothing must not mix them.
  const float half = sides->uv.w / 2 - 0.5f / float(sides->texture->width());
  const float outerLeft = sides->uv.x, innerLeft = outerLeft + half;
  const float outerRight = sides->uv.right(), innerRight = outerRight - half;
  for (int i = 0; i < kMost && place.x - float(i) * width > left; ++i) {
    const float x = place.x - float(i + 1) * width;
    // The texture's outer edge touches the sprite, so the first strip at the left runs backwards,
    // with a negative uv width.
    i % 2 == 0 ? add(x, innerLeft, outerLeft) : add(x, outerLeft, innerLeft);
  }
  for (int i = 0; i < kMost && place.right() + float(i) * width < right; ++i) {
    const float x = place.right() + float(i) * width;
    i % 2 == 0 ? add(x, outerRight, innerRight) : add(x, innerRight, outerRight);
  }
}

void Sprite::AddFilled(Mesh& mesh, const Rect& place, Fill fill, float amount) const {
  // Written so that a NaN ends here too.
  if (!(amount > 0)) return;
  amount = std::min(amount, 1.f);
  if (fill == Fill::Clockwise) return AddRing(mesh, place, uv, amount);
  const float w = fill == Fill::FromLeft ? amount : 1, h = fill == Fill::FromBottom ? amount : 1;
  mesh.AddQuad({place.x, place.y, w * place.w, h * place.h}, UvPart(uv, w, h));
}
