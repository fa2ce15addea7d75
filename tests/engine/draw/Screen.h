#pragma once
// A hidden screen with one pixel a design unit, for tests that look at what was really drawn.

#include "engine/draw/Renderer.h"

#include <gtest/gtest.h>

// How far apart the parts of two colours may be: the card rounds differently from us.
inline bool IsNear(Rgba a, Rgba b, int most = 3) {
  return std::abs(a.r - b.r) <= most && std::abs(a.g - b.g) <= most &&
         std::abs(a.b - b.b) <= most && std::abs(a.a - b.a) <= most;
}
inline void PrintTo(const Rgba& c, std::ostream* out) {
  *out << '(' << int(c.r) << ' ' << int(c.g) << ' ' << int(c.b) << ' ' << int(c.a) << ')';
}
#define EXPECT_COLOR(actual, ...) \
  EXPECT_PRED2([](Rgba a, Rgba b) { return IsNear(a, b); }, actual, (Rgba(__VA_ARGS__)))

class Screen : public testing::Test {
 protected:
  Screen() : renderer(Renderer::Open({.width = 1080, .height = 1920, .hidden = true})) {
    if (!renderer) throw std::runtime_error("no renderer");
    list.Begin(renderer->fit());
  }

  void Fill(const Rect& place, const Color& color, Blend blend = Blend::Normal,
            const TextureRef& texture = nullptr) {
    Mesh mesh;
    mesh.AddQuad(place);
    list.Add(mesh, {}, color, texture, blend);
  }
  // Draws the list and takes the picture.
  void Show(const Color& background = {0, 0, 0, 1}) {
    renderer->Begin(background);
    renderer->Draw(list);
    picture = renderer->Screenshot();
    renderer->Present();
  }
  // In design units.
  Rgba At(float x, float y) const {
    return picture.At(static_cast<int>(x), picture.height() - 1 - static_cast<int>(y));
  }

  std::unique_ptr<Renderer> renderer;
  DrawList list;
  Picture picture;
};
