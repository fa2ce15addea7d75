#pragma once
// Shapes made in code, with soft edges: bars, rings, the line that follows the finger.
// Each adds its triangles to a mesh in design units, to be drawn without a texture (or with one
// laid over it by `Mesh::MapTexture`).

#include "engine/draw/Mesh.h"

#include <span>

namespace Shapes {

// Over how many units an edge fades, half of them outside.
inline constexpr float kSoftEdge = 1.5f;

// The radius is held to half the shorter side.
void AddRoundedRect(Mesh& mesh, const Rect& place, float radius, const Color& color = {});
void AddCircle(Mesh& mesh, Vec2 centre, float radius, const Color& color = {});
// `radius` reaches to the middle of the line.
void AddRing(Mesh& mesh, Vec2 centre, float radius, float width);

// Round joints and ends; a single point gives a dot. It changes evenly along its way from one width
// and colour to the other. Nothing is covered twice, so the colour may be translucent, unless the
// line crosses itself.
struct LineLook {
  float width;
  Color color;
};
void AddLine(Mesh& mesh, std::span<const Vec2> points, const LineLook& start, const LineLook& end);

}  // namespace Shapes
