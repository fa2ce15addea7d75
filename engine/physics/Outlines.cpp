/*
 * Cuts ears, triangles at corners that stick out, off an outline until the rest is convex and has
 * few enough corners to be kept whole. The tests for ears and convexity need counter-clockwise
 * order, so ConvexPieces sees to that first. Pieces that are too thin are dropped on the way.
 */
#include "engine/physics/Outlines.h"

#include <algorithm>

// Box2D's usual limit for the corners of a polygon.
static constexpr size_t kMostCorners = 8;
// Thinner things, in units, have no inside for the solver.
static constexpr float kLeastThickness = 1;

// Twice the area of a triangle; above 0 when it turns counter-clockwise.
static float Turn(Vec2 a, Vec2 b, Vec2 c) {
  return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

// Twice the area too, negative when clockwise, and 0 below three corners.
static float Area(const Outline& outline) {
  float area = 0;
  for (size_t i = 2; i < outline.size(); ++i) area += Turn(outline[0], outline[i - 1], outline[i]);
  return area;
}

static bool IsThick(const Outline& outline) {
  float length = 0;
  for (Vec2 a : outline) {
    for (Vec2 b : outline) length = std::max(length, a.DistanceTo(b));
  }
  // For a triangle this compares the height over its longest side with the limit: 100 long and 0.8
  // high gives 80 against 100 and is dropped.
  return Area(outline) > kLeastThickness * length;
}

// The corners around corner `i`.
struct Corner {
  Vec2 before, at, after;
  Corner(const Outline& o, size_t i)
      : before(o[(i + o.size() - 1) % o.size()]), at(o[i]), after(o[(i + 1) % o.size()]) {}
  float turn() const { return Turn(before, at, after); }
  bool Contains(Vec2 p) const {
    // Points on a side count as inside; points equal to a corner do not, so a repeated corner does
    // not block its own ear.
    return p != before && p != at && p != after && Turn(before, at, p) >= 0 &&
           Turn(at, after, p) >= 0 && Turn(after, before, p) >= 0;
  }
};

static bool IsConvex(const Outline& outline) {
  for (size_t i = 0; i < outline.size(); ++i) {
    if (Corner(outline, i).turn() < 0) return false;
  }
  return true;
}

// A corner that can be cut off without cutting into the rest.
static size_t FindEar(const Outline& outline) {
  for (size_t i = 0; i < outline.size(); ++i) {
    const Corner corner(outline, i);
    if (corner.turn() > 0 &&
        std::none_of(outline.begin(), outline.end(), [&](Vec2 p) { return corner.Contains(p); }))
      return i;
  }
  // No ear, as can happen when the outline crosses itself. Cutting some corner anyway lets the
  // loop in ConvexPieces end.
  return 0;
}

std::vector<Outline> ConvexPieces(Outline outline) {
  if (Area(outline) < 0) std::reverse(outline.begin(), outline.end());
  std::vector<Outline> pieces;
  const auto keep = [&pieces](Outline piece) {
    if (IsThick(piece)) pieces.push_back(std::move(piece));
  };
  // Each round takes one corner away: a convex outline of 10 gives two triangles and a rest of 8.
  while (outline.size() > kMostCorners || !IsConvex(outline)) {
    const size_t ear = FindEar(outline);
    const Corner corner(outline, ear);
    keep({corner.before, corner.at, corner.after});
    outline.erase(outline.begin() + static_cast<long>(ear));
  }
  keep(std::move(outline));
  return pieces;
}
