/*
 * Rebuilds a mesh's index list so that each triangle in it stays within a limit on area times
 * texture reach. The constructor hands triangles to Add, which keeps one or halves it and
 * recurses. New corners go behind the given vertices, so old indices stay valid.
 */
#include "engine/draw/CutTriangles.h"

#include <algorithm>
#include <cmath>

static Vertex Middle(const Vertex& a, const Vertex& b) {
  // The sum is an int, so 255 + 255 does not wrap; halves round down.
  const auto mean = [](uint8_t one, uint8_t other) { return uint8_t((one + other) / 2); };
  return {(a.position + b.position) * 0.5f,
          {mean(a.color.r, b.color.r), mean(a.color.g, b.color.g), mean(a.color.b, b.color.b),
           mean(a.color.a, b.color.a)},
          (a.uv + b.uv) * 0.5f};
}

static bool IsTooLarge(const Vertex& a, const Vertex& b, const Vertex& c, Vec2 texture) {
  constexpr double kMost = 1 << 28;  // SDL counts in half pixels: its areas are four times as large
  const Vec2 ab = b.position - a.position, ac = c.position - a.position;
  // Either winding gives the same result. With legs of 1000 pixels this is 1,000,000, so reaching
  // texel 269 is too large, 268 is not.
  const double twiceTheArea = std::abs(double(ab.x) * ac.y - double(ab.y) * ac.x);
  const float farthest = std::max(std::max({a.uv.x, b.uv.x, c.uv.x}) * texture.x,
                                  std::max({a.uv.y, b.uv.y, c.uv.y}) * texture.y);
  return twiceTheArea * farthest > kMost;
}

CutTriangles::CutTriangles(std::span<const Vertex> given, std::span<const int> corners,
                           Vec2 texture)
    : vertices(given.begin(), given.end()), texture_(texture) {
  indices.reserve(corners.size());
  for (size_t i = 0; i + 2 < corners.size(); i += 3)
    Add(corners[i], corners[i + 1], corners[i + 2]);
}

// Each cut goes across the longest side.
void CutTriangles::Add(int a, int b, int c, int cuts) {
  constexpr int kMostCuts = 10;  // what is still too large then is far larger than any screen
  if (!IsTooLarge(vertices[a], vertices[b], vertices[c], texture_)) {
    indices.insert(indices.end(), {a, b, c});
    return;
  }
  const auto length = [&](int from, int to) {
    return vertices[from].position.DistanceTo(vertices[to].position);
  };
  // Turns the corners, keeping their winding, until a-b is longest; equal sides end it.
  if (length(a, b) < std::max(length(b, c), length(c, a))) return Add(b, c, a, cuts);
  // Adds no indices: this part stays undrawn.
  if (cuts == kMostCuts) return;
  const int middle = int(vertices.size());
  vertices.push_back(Middle(vertices[a], vertices[b]));
  Add(a, middle, c, cuts + 1);
  Add(middle, b, c, cuts + 1);
}
