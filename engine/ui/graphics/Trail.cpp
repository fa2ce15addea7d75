/*
 * Records where the object has been and draws a ribbon through those places. OnLateUpdate adds
 * places at the end and drops old ones, so places_ stays sorted by time; Build derives width and
 * colour from each one's age and adds a round cap at the object. The places are in world
 * coordinates, which is why place() leaves out the object's own matrix.
 */
#include "engine/ui/graphics/Trail.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

const bool Trail::described_ = [] {
  Describe<Trail, Graphic>("Trail")
      .Field("width", &Trail::width_)
      .Field("seconds", &Trail::seconds_)
      .Field("colorEnd", &Trail::colorEnd_);
  return true;
}();

namespace {

struct RibbonPoint {
  Vec2 at;
  float width;
  Color color;
};

constexpr float kSoftEdge = 1.5f;

// Gives zero when both points are the same, which SideAt takes as a missing neighbour at either
// end of the band.
Vec2 NormalOf(Vec2 from, Vec2 to) {
  const Vec2 along = (to - from).Normalised();
  return {-along.y, along.x};
}

// From the middle to the edge of a band 2 units wide, so that both pieces that meet at a point
// share their corners. Sharp turns are cut off instead of growing a spike.
Vec2 SideAt(Vec2 before, Vec2 at, Vec2 after) {
  const Vec2 in = NormalOf(before, at), out = NormalOf(at, after);
  if (in == Vec2{}) return out;
  if (out == Vec2{}) return in;
  // The cosine of the turn. Dividing by 1 + turn lengthens the side so that the band keeps its
  // width in a bend: about 1.41 at a right angle. Beyond 120 degrees, where it would pass 2 and
  // finally divide by zero, the incoming side is used alone.
  const float turn = in.x * out.x + in.y * out.y;
  return turn < -0.5f ? in : (in + out) / (1 + turn);
}

// A band with soft edges that changes its width and colour on the way.
void AddRibbon(Mesh& mesh, const std::vector<RibbonPoint>& points) {
  if (points.size() < 2) return;
  const int first = static_cast<int>(mesh.vertices.size());
  for (size_t i = 0; i < points.size(); ++i) {
    const RibbonPoint& point = points[i];
    const Vec2 side = SideAt(points[i > 0 ? i - 1 : 0].at, point.at,
                             points[std::min(i + 1, points.size() - 1)].at);
    // The soft edge straddles the real one: a width of 20 is solid to 9.25 from the middle and
    // clear at 10.75.
    const float inner = std::max(point.width / 2 - kSoftEdge / 2, 0.f);
    const Color clear = point.color.WithAlpha(0);
    mesh.vertices.push_back({point.at + side * (inner + kSoftEdge), clear, {}});
    mesh.vertices.push_back({point.at + side * inner, point.color, {}});
    mesh.vertices.push_back({point.at - side * inner, point.color, {}});
    mesh.vertices.push_back({point.at - side * (inner + kSoftEdge), clear, {}});
  }
  // The last row has no successor to join. Rows are counted from `first`, as the mesh may already
  // hold vertices.
  const int end = static_cast<int>(mesh.vertices.size()) - 4;
  for (int row = first; row < end; row += 4) {
    // Three strips lie between two rows: soft, solid, soft. Vertex i + 4 is the same corner in the
    // next row.
    for (int i = row; i < row + 3; ++i) {
      mesh.AddTriangle(i, i + 1, i + 5);
      mesh.AddTriangle(i, i + 5, i + 4);
    }
  }
}

}  // namespace

void Trail::Clear() {
  places_.clear();
  Rebuild();
}

void Trail::OnLateUpdate() {
  const double now = Time::now();
  const Vec2 at = object()->worldPosition();
  if (places_.empty() || places_.back().at != at) places_.push_back({at, now});
  // The newest place stays fresh while the object rests, so the ribbon shrinks towards it and the
  // erase below leaves it in the list.
  places_.back().time = now;
  if (places_.size() == 1) return;  // at rest
  std::erase_if(places_, [&](const Place& place) { return now - place.time > seconds_; });
  // Also runs in the frame that leaves a single place, and so removes the last piece from the
  // screen.
  Rebuild();
}

void Trail::OnDisabled() {
  Graphic::OnDisabled();
  Clear();
}

void Trail::Build(Mesh& mesh, const Rect&) {
  if (places_.size() < 2) return;
  const double now = Time::now();
  std::vector<RibbonPoint> points;
  for (const Place& place : places_) {
    const float age = static_cast<float>((now - place.time) / seconds_);
    // With 0.4 seconds, a place 0.1 seconds old has 0.75 left, and so three quarters of the width.
    const float left = std::clamp(1 - age, 0.f, 1.f);
    points.push_back({place.at, width_ * left, Lerp(colorEnd_, {}, left)});
  }
  // The end at the object is round.
  const Vec2 tip = places_.back().at, along = (tip - places_[places_.size() - 2].at).Normalised();
  // Points on a half circle: at a width of 20, the one at 0.4 lies 4 units ahead and is about 18.3
  // wide; the last has no width.
  for (const float way : {0.4f, 0.7f, 0.9f, 1.f}) {
    points.push_back({tip + along * (way * width_ / 2), width_ * std::sqrt(1 - way * way), {}});
  }
  AddRibbon(mesh, points);
}
