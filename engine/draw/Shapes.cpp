/*
 * Builds meshes whose edges fade from the full colour to the same colour at alpha 0. Rounded
 * rectangles and circles are fans around a centre with a fading rim. Rings and lines go through
 * `Ribbon`, which joins each rib of four vertices to the one before, so caps, joints and straight
 * parts are all just ribs in the right order. `StepsFor` decides how finely arcs are cut.
 */
#include "engine/draw/Shapes.h"

#include <numbers>

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

float Cross(Vec2 a, Vec2 b) {
  return a.x * b.y - a.y * b.x;
}
float Dot(Vec2 a, Vec2 b) {
  return a.x * b.x + a.y * b.y;
}
Vec2 Direction(float angle) {
  return {std::cos(angle), std::sin(angle)};
}
Vec2 Left(Vec2 direction) {
  return {-direction.y, direction.x};
}

// Enough steps that the corners of an arc lie within a fifth of a unit of the true circle.
int StepsFor(float radius, float angle) {
  // A chord over this angle strays from the arc by radius * (1 - cos(step / 2)), here set to 0.2.
  // Radius 20 gives a step of about 0.283, so a full circle takes 23. Radii up to 0.2 end at a
  // step of half a turn.
  const float step = 2 * std::acos(1 - std::min(0.2f / std::max(radius, 0.2f), 1.f));
  return std::clamp(static_cast<int>(std::ceil(std::abs(angle) / step)), 1, 256);
}

// A band of any width along a path. Each rib crosses it: the band's two edges lie at `left` and
// `right` times the half width from the middle. Edges fade out.
class Ribbon {
 public:
  Ribbon(Mesh& mesh, float width, const Color& color) : mesh_(mesh) { SetLook(width, color); }

  // Of the ribs from here on.
  void SetLook(float width, const Color& color) {
    // Width 10 gives 4.25 and 5.75: full colour up to the first, gone at the second. Lines thinner
    // than the soft edge have no solid core.
    inner_ = std::max((width - Shapes::kSoftEdge) / 2, 0.f);
    outer_ = (std::max(width, 0.f) + Shapes::kSoftEdge) / 2;
    color_ = color;
    clear_ = color.WithAlpha(0);
  }

  void AddRib(Vec2 middle, Vec2 left, Vec2 right) {
    const int next = static_cast<int>(mesh_.vertices.size());
    const Vec2 places[] = {middle + left * outer_, middle + left * inner_, middle + right * inner_,
                           middle + right * outer_};
    for (int i = 0; i < 4; ++i) {
      mesh_.vertices.push_back({places[i], i == 0 || i == 3 ? clear_ : color_, {}});
    }
    // The first rib has nothing to join. Later ones reach back four indices, so nothing else may
    // add vertices to the mesh while a ribbon is being built.
    for (int i = 0; started_ && i < 3; ++i) {
      mesh_.AddTriangle(next - 4 + i, next - 3 + i, next + i);
      mesh_.AddTriangle(next - 3 + i, next + 1 + i, next + i);
    }
    started_ = true;
  }

  // Half a disc at the start (before the first rib) or the end.
  void AddCap(Vec2 middle, Vec2 forward, bool atEnd) {
    const int steps = StepsFor(outer_, kPi / 2);
    for (int i = 0; i <= steps; ++i) {
      // The ribs share one middle and swing from a single point at the tip to the full width
      // across the path, or the other way round at the end. The rib at full width is the one that
      // joins the straight part.
      const float angle = kPi / 2 * (atEnd ? i : steps - i) / steps;
      const Vec2 along = forward * (atEnd ? std::sin(angle) : -std::sin(angle));
      const Vec2 across = Left(forward) * std::cos(angle);
      AddRib(middle, along + across, along - across);
    }
  }

  float outer() const { return outer_; }

 private:
  Mesh& mesh_;
  float inner_, outer_;
  Rgba color_, clear_;
  bool started_ = false;
};

void AddJoint(Ribbon& ribbon, Vec2 at, Vec2 before, Vec2 after, float room) {
  // Signed: positive turns left, so the inner side of the bend is then the left one.
  const float turn = std::atan2(Cross(before, after), Dot(before, after));
  const float half = std::cos(turn / 2);
  const bool leftTurn = turn > 0;
  // The inner edges of both parts meet in one point, if the parts are long enough to reach it.
  const bool meet = half > 0.01f && ribbon.outer() * std::abs(std::tan(turn / 2)) < room;
  const Vec2 inner = Left((before + after).Normalised()) * ((leftTurn ? 1 : -1) / half);
  const int steps = StepsFor(ribbon.outer(), turn);
  const float start = std::atan2(before.y, before.x);
  // Swings the ribs around the outside of the bend; if the edges meet, the inner end stands still.
  for (int i = 0; i <= steps; ++i) {
    const Vec2 side = Left(Direction(start + turn * i / steps));
    const Vec2 left = meet && leftTurn ? inner : side;
    const Vec2 right = meet && !leftTurn ? inner : -side;
    ribbon.AddRib(at, left, right);
  }
}

}  // namespace

void Shapes::AddRoundedRect(Mesh& mesh, const Rect& place, float radius, const Color& color) {
  if (place.w <= 0 || place.h <= 0) return;
  const float most = std::min(place.w, place.h) / 2;
  radius = std::clamp(radius, 0.f, most);
  // The fading edge needs corners of its own, also where the shape is square.
  const float outset = kSoftEdge / 2, inset = std::min(outset, most);
  const int steps = StepsFor(radius + outset, kPi / 2);
  const int first = static_cast<int>(mesh.vertices.size());
  const Rgba inside = color, edge = color.WithAlpha(0);
  mesh.vertices.push_back({place.centre(), inside, {}});
  // For a square corner this is 0: the inner points fall together 0.75 inside both sides, while
  // the rim still runs in an arc around the corner itself.
  const float innerRadius = std::max(radius - inset, 0.f);
  for (int corner = 0; corner < 4; ++corner) {
    // Upper right, upper left, lower left, lower right: the same order in which the angles below
    // run.
    const Vec2 sign{corner == 0 || corner == 3 ? 1.f : -1.f, corner < 2 ? 1.f : -1.f};
    const auto centre = [&](float from) {
      return place.centre() + sign * Vec2{place.w / 2 - from, place.h / 2 - from};
    };
    const Vec2 inner = centre(inset + innerRadius), outer = centre(radius);
    for (int i = 0; i <= steps; ++i) {
      const Vec2 direction = Direction(kPi / 2 * (corner + float(i) / steps));
      mesh.vertices.push_back({inner + direction * innerRadius, inside, {}});
      mesh.vertices.push_back({outer + direction * (radius + outset), edge, {}});
    }
  }
  const int count = (static_cast<int>(mesh.vertices.size()) - first - 1) / 2;
  for (int i = 0; i < count; ++i) {
    // Inner points and rim points alternate after the centre, so `a + 1` is the rim beside `a`.
    // The modulo joins the last pair to the first.
    const int a = first + 1 + 2 * i, b = first + 1 + 2 * ((i + 1) % count);
    mesh.AddTriangle(first, a, b);
    mesh.AddTriangle(a, a + 1, b + 1);
    mesh.AddTriangle(a, b + 1, b);
  }
}

void Shapes::AddCircle(Mesh& mesh, Vec2 centre, float radius, const Color& color) {
  const Rect place{centre.x - radius, centre.y - radius, 2 * radius, 2 * radius};
  AddRoundedRect(mesh, place, radius, color);
}

void Shapes::AddRing(Mesh& mesh, Vec2 centre, float radius, float width) {
  if (radius <= 0 || width <= 0) return;
  Ribbon ribbon(mesh, width, {});
  const int steps = StepsFor(radius + width / 2, 2 * kPi);
  // The last rib lies on the first one and closes the ring, since a ribbon joins only neighbours.
  for (int i = 0; i <= steps; ++i) {
    const Vec2 out = Direction(kPi / 2 + 2 * kPi * i / steps);
    ribbon.AddRib(centre + out * radius, -out, out);
  }
}

void Shapes::AddLine(Mesh& mesh, std::span<const Vec2> points, const LineLook& start,
                     const LineLook& end) {
  std::vector<Vec2> path;
  float length = 0;
  for (const Vec2 point : points) {
    const float step = path.empty() ? 0 : path.back().DistanceTo(point);
    // Points this close to the last one kept give no reliable direction, and dropping them keeps
    // `length` above zero for any path of two points or more.
    if (!path.empty() && step <= 0.01f) continue;
    path.push_back(point);
    length += step;
  }
  if (path.empty() || std::max(start.width, end.width) <= 0) return;
  if (path.size() == 1) return AddCircle(mesh, path[0], start.width / 2, start.color);

  Ribbon ribbon(mesh, start.width, start.color);
  const size_t last = path.size() - 1;
  const auto forward = [&](size_t i) { return (path[i + 1] - path[i]).Normalised(); };
  ribbon.AddCap(path[0], forward(0), false);
  float part = 0;  // of the whole way
  for (size_t i = 1; i < last; ++i) {
    const float before = path[i].DistanceTo(path[i - 1]), after = path[i].DistanceTo(path[i + 1]);
    // With parts of 30 and 70, the joint lies at 0.3, so a width going from 10 to 20 is 13 there.
    // Between joints the vertices blend evenly.
    part += before / length;
    ribbon.SetLook(Lerp(start.width, end.width, part), Lerp(start.color, end.color, part));
    AddJoint(ribbon, path[i], forward(i - 1), forward(i), std::min(before, after));
  }
  ribbon.SetLook(end.width, end.color);
  ribbon.AddCap(path[last], forward(last - 1), true);
}
