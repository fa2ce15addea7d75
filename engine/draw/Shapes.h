#pragma once
// Shapes made in code, with soft edges: bars, rings, the line that follows the finger, trails.
// Each adds its triangles to a mesh in design units, to be drawn without a texture (or with one
// laid over it by `Mesh::MapTexture`).

#include "engine/draw/Mesh.h"

#include <span>

namespace Shapes {

// Over how many units an edge fades, half of them outside. Much larger values make shadows and
// glows.
inline constexpr float kSoftEdge = 1.5f;

// A vertical gradient from `top` to `bottom`. The radius is held to half the shorter side.
void AddRoundedRect(Mesh& mesh, const Rect& place, float radius, const Color& top,
                    const Color& bottom, float softness = kSoftEdge);

void AddCircle(Mesh& mesh, Vec2 centre, float radius, const Color& color,
               float softness = kSoftEdge);

// Part of a ring with round ends: `from` and `sweep` in degrees against the clock, 0 is to the
// right. A sweep of 360 or more either way is the whole ring. `radius` reaches to the middle of
// the line.
void AddArc(Mesh& mesh, Vec2 centre, float radius, float width, float from, float sweep,
            const Color& color, float softness = kSoftEdge);

// Round joints and ends; a single point gives a dot. Nothing is covered twice, so the colour may
// be translucent, unless the line crosses itself.
void AddLine(Mesh& mesh, std::span<const Vec2> points, float width, const Color& color,
             float softness = kSoftEdge);

// The same, changing evenly along its way from one width and colour to the other.
struct LineLook {
  float width;
  Color color;
};
void AddLine(Mesh& mesh, std::span<const Vec2> points, const LineLook& start, const LineLook& end,
             float softness = kSoftEdge);

}  // namespace Shapes
