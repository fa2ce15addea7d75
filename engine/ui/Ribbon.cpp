/*
 * Adds bands to a mesh: a coloured one with soft edges, whose width and colour can differ from
 * point to point, and one of sprite copies set along a line. Both append, so their indices count
 * from the vertices that the mesh already holds.
 */
#include "engine/ui/Ribbon.h"

namespace {

constexpr float kSoftEdge = 1.5f;

Vec2 NormalOf(Vec2 from, Vec2 to) {
  const Vec2 along = (to - from).Normalised();
  return {-along.y, along.x};
}

// From the middle to the edge of a band 2 units wide, so that both pieces that meet at a point
// share their corners. Sharp turns are cut off instead of growing a spike.
Vec2 SideAt(Vec2 before, Vec2 at, Vec2 after) {
  const Vec2 in = NormalOf(before, at), out = NormalOf(at, after);
  // A zero normal means no piece on that side, as at the ends, where AddRibbon passes the point
  // itself as its neighbour.
  if (in == Vec2{}) return out;
  if (out == Vec2{}) return in;
  const float turn = in.x * out.x + in.y * out.y;
  // At a right angle, turn is 0 and the side is in + out, about 1.41 long, which keeps the band's
  // width. As turn nears -1 the divisor nears 0, hence the limit.
  return turn < -0.5f ? in : (in + out) / (1 + turn);
}

}  // namespace

void AddRibbon(Mesh& mesh, std::span<const RibbonPoint> points) {
  if (points.size() < 2) return;
  const int first = static_cast<int>(mesh.vertices.size());
  for (size_t i = 0; i < points.size(); ++i) {
    const RibbonPoint& point = points[i];
    const Vec2 side = SideAt(points[i > 0 ? i - 1 : 0].at, point.at,
                             points[std::min(i + 1, points.size() - 1)].at);
    // The soft edge lies half inside the width: width 20 is solid up to 9.25 from the middle and
    // clear at 10.75. A very thin band has no solid part.
    const float inner = std::max(point.width / 2 - kSoftEdge / 2, 0.f);
    const Color clear = point.color.WithAlpha(0);
    mesh.vertices.push_back({point.at + side * (inner + kSoftEdge), clear, {}});
    mesh.vertices.push_back({point.at + side * inner, point.color, {}});
    mesh.vertices.push_back({point.at - side * inner, point.color, {}});
    mesh.vertices.push_back({point.at - side * (inner + kSoftEdge), clear, {}});
  }
  const int end = static_cast<int>(mesh.vertices.size()) - 4;
  // Four vertices a point make three strips between two points. From row 0 these are triangles 0 1
  // 5 and 0 5 4, up to 2 3 7 and 2 7 6.
  for (int row = first; row < end; row += 4) {
    for (int i = row; i < row + 3; ++i) {
      mesh.AddTriangle(i, i + 1, i + 5);
      mesh.AddTriangle(i, i + 5, i + 4);
    }
  }
}

void AddSpriteLine(Mesh& mesh, std::span<const Vec2> points, float width, const Sprite& sprite) {
  constexpr float kMost = 5000;  // a long line of specks would take all memory
  float length = 0;
  for (size_t i = 1; i < points.size(); ++i) length += points[i - 1].DistanceTo(points[i]);
  const float natural = sprite.size.y > 0 ? width * sprite.size.x / sprite.size.y : 0;
  if (natural <= 0 || length > natural * kMost) return;

  // Length 50 with natural 20 gives 3 copies, with middles near 8.3, 25 and 41.7.
  const float step = length / std::max(std::round(length / natural), 1.f);
  float next = step / 2;  // to the middle of the next one
  for (size_t i = 1; i < points.size(); ++i) {
    const float part = points[i - 1].DistanceTo(points[i]);
    const Vec2 along = (points[i] - points[i - 1]).Normalised();
    for (; next < part; next += step) {
      const Vec2 middle = points[i - 1] + along * next;
      // Just the vertices from here on are turned and moved; earlier ones are in place already.
      const size_t first = mesh.vertices.size();
      sprite.AddPlain(mesh, {-natural / 2, -width / 2, natural, width});
      const Matrix place{along.x, along.y, -along.y, along.x, middle.x, middle.y};
      for (size_t v = first; v < mesh.vertices.size(); ++v) {
        mesh.vertices[v].position = place.Apply(mesh.vertices[v].position);
      }
    }
    next -= part;
  }
}
