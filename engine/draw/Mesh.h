#pragma once
// Triangles in the local space of whatever owns them (design units, y up). Sprites, texts and
// shapes fill meshes once and keep them; a `DrawList` places them on the screen.

#include "engine/data/Geometry.h"
#include "engine/draw/Picture.h"

#include <vector>

struct Vertex {
  Vec2 position;
  Rgba color;
  Vec2 uv;  // (0, 0) is the texture's upper left corner, (1, 1) its lower right one
};

struct Mesh {
  std::vector<Vertex> vertices;
  std::vector<int> indices;  // three a triangle

  bool empty() const { return indices.empty(); }
  void Clear();  // keeps the memory
  void AddTriangle(int a, int b, int c);
  // `uv` starts at the region's upper left corner and reaches down, as textures do.
  void AddQuad(const Rect& place, const Rect& uv = {0, 0, 1, 1}, Rgba color = {});
  void Append(const Mesh& other, const Matrix& matrix = {});
  // Lays a texture's region over the mesh, stretched to `bounds`: a photo in a round frame.
  void MapTexture(const Rect& bounds, const Rect& uv = {0, 0, 1, 1});
};
