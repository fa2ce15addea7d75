#pragma once
// For drawing without a graphics card. SDL then finds the point of the texture that a pixel shows
// in 32 bits: where a large triangle shows a place far into its texture, that overflows, and other
// memory is read. The renderer has such triangles cut into smaller ones first.

#include "engine/draw/Mesh.h"

#include <span>

class CutTriangles {
 public:
  // `texture` is its size in pixels.
  CutTriangles(std::span<const Vertex> vertices, std::span<const int> indices, Vec2 texture);

  std::vector<Vertex> vertices;  // those given, and then the new ones
  std::vector<int> indices;

 private:
  void Add(int a, int b, int c, int cuts = 0);

  const Vec2 texture_;
};
