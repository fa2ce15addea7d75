#include "engine/ui/Line.h"

#include "engine/draw/Shapes.h"
#include "engine/scene/Type.h"
#include "engine/ui/Ribbon.h"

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
    AddSpriteLine(mesh, points_, width_, *sprite_);
  } else {
    Shapes::AddLine(mesh, points_, width_, {});
  }
}

bool Line::Contains(Vec2 own) const {
  for (size_t i = 0; i < points_.size(); ++i) {
    const Vec2 from = points_[i > 0 ? i - 1 : 0], along = points_[i] - from, to = own - from;
    const float length = along.Length();
    const float part =
        length > 0 ? std::clamp((to.x * along.x + to.y * along.y) / (length * length), 0.f, 1.f)
                   : 0;
    if ((to - along * part).Length() <= width_ / 2) return true;
  }
  return false;
}
