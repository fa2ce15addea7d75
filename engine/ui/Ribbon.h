#pragma once
// Bands along a row of points, for what `Shapes::AddLine` cannot do: width and colour that change
// on the way, or a sprite that repeats.

#include "engine/draw/Sprite.h"

#include <span>

struct RibbonPoint {
  Vec2 at;
  float width;
  Color color;
};

// With soft edges and blunt ends.
void AddRibbon(Mesh& mesh, std::span<const RibbonPoint> points);

// The sprite as high as the line is wide, as often as it fits, each turned along the line.
void AddSpriteLine(Mesh& mesh, std::span<const Vec2> points, float width, const Sprite& sprite);
