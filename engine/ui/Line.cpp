/*
 * Builds the mesh of a line, as a plain shape or as copies of a sprite, and tests whether a point
 * lies on it. Changed points ask for a rebuild, which goes through all of them.
 */
#include "engine/ui/Line.h"

#include "engine/draw/Shapes.h"
#include "engine/scene/Type.h"

const bool Line::described_ = [] {
  Describe<Line, Graphic>("Line")
      .Field("points", &Line::points_)
      .Field("width", &Line::width_)
      .Field("sprite", &Line::sprite_);
  return true;
}();

void Line::SetPoint(size_t index, Vec2 point) {
  if (index < points_.size()) ChangeShape(points_[index], point);
}

void Line::AddPoint(Vec2 point) {
  points_.push_back(point);
  Rebuild();
}

void Line::Build(Mesh& mesh, const Rect&) {
  if (sprite_) {
    BuildOfSprites(mesh);
  } else {
    Shapes::AddLine(mesh, points_, width_, {});
  }
}

void Line::BuildOfSprites(Mesh& mesh) const {
  constexpr float kMost = 5000;  // a long line of specks would take all memory
  float length = 0;
  for (size_t i = 1; i < points_.size(); ++i) length += points_[i - 1].DistanceTo(points_[i]);
  // The length of a sprite scaled to the line's width: 40 by 20 at width 10 becomes 20 long.
  const float natural = sprite_->size.y > 0 ? width_ * sprite_->size.x / sprite_->size.y : 0;
  if (natural <= 0 || length > natural * kMost) return;

  Mesh one;
  sprite_->AddPlain(one, {-natural / 2, -width_ / 2, natural, width_});
  // Stretches the gaps to fit whole copies: length 110 with natural 20 gives 6 copies, about 18.3
  // apart. The minimum of 1 keeps a short line from dividing by zero.
  const float step = length / std::max(std::round(length / natural), 1.f);
  float next = step / 2;  // to the middle of the next one
  for (size_t i = 1; i < points_.size(); ++i) {
    const float part = points_[i - 1].DistanceTo(points_[i]);
    const Vec2 along = (points_[i] - points_[i - 1]).Normalised();
    for (; next < part; next += step) {
      const Vec2 middle = points_[i - 1] + along * next;
      mesh.Append(one, {along.x, along.y, -along.y, along.x, middle.x, middle.y});
    }
    // The rest carries over, so the spacing runs on around corners: 25 after a part of 20 becomes
    // 5 on the following part.
    next -= part;
  }
}

bool Line::Contains(Vec2 own) const {
  for (size_t i = 0; i < points_.size(); ++i) {
    // At index 0 both ends are the same point, so a line of a single point can be hit as a dot.
    const Vec2 from = points_[i > 0 ? i - 1 : 0], along = points_[i] - from, to = own - from;
    const float length = along.Length();
    const float part =
        length > 0 ? std::clamp((to.x * along.x + to.y * along.y) / (length * length), 0.f, 1.f)
                   : 0;
    if ((to - along * part).Length() <= width_ / 2) return true;
  }
  return false;
}
