/*
 * Builds indexed triangles by appending to two shared arrays, vertices and indices. Whatever adds
 * vertices takes the old vertex count as its base, so earlier indices stay valid.
 */
#include "engine/draw/Mesh.h"

void Mesh::Clear() {
  vertices.clear();
  indices.clear();
}

void Mesh::AddTriangle(int a, int b, int c) {
  indices.insert(indices.end(), {a, b, c});
}

// Position y points up but texture y down, so the lower corners get `uv.y + uv.h`. Behind four
// existing vertices the indices are 4, 5, 6 and 4, 6, 7.
void Mesh::AddQuad(const Rect& place, const Rect& uv, Rgba color) {
  const int first = static_cast<int>(vertices.size());
  vertices.insert(vertices.end(), {{{place.x, place.y}, color, {uv.x, uv.y + uv.h}},
                                   {{place.right(), place.y}, color, {uv.x + uv.w, uv.y + uv.h}},
                                   {{place.right(), place.top()}, color, {uv.x + uv.w, uv.y}},
                                   {{place.x, place.top()}, color, {uv.x, uv.y}}});
  indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void Mesh::Append(const Mesh& other, const Matrix& matrix) {
  const int first = static_cast<int>(vertices.size());
  for (Vertex vertex : other.vertices) {
    vertex.position = matrix.Apply(vertex.position);
    vertices.push_back(vertex);
  }
  for (const int index : other.indices) indices.push_back(first + index);
}

// Overwrites every vertex's uv. Points outside `bounds` take the region's edge; `bounds` must have
// a width and height.
void Mesh::MapTexture(const Rect& bounds, const Rect& uv) {
  for (Vertex& vertex : vertices) {
    const Vec2 part = {(vertex.position.x - bounds.x) / bounds.w,
                       (bounds.top() - vertex.position.y) / bounds.h};
    vertex.uv = {uv.x + std::clamp(part.x, 0.f, 1.f) * uv.w,
                 uv.y + std::clamp(part.y, 0.f, 1.f) * uv.h};
  }
}
