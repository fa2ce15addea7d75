#include "engine/ui/graphics/Line.h"

#include "engine/draw/Shapes.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

const bool Line::described_ = [] {
  Describe<Line, Graphic>("Line")
      .Field("points", &Line::points_)
      .Field("width", &Line::width_)
      .Field("widthEnd", &Line::widthEnd_)
      .Field("colorStart", &Line::colorStart_)
      .Field("colorEnd", &Line::colorEnd_)
      .Field("sprite", &Line::sprite_)
      .Field("offset", &Line::offset_)
      .Field("scroll", &Line::scroll);
  return true;
}();

void Line::AddPoint(Vec2 point) {
  points_.push_back(point);
  Rebuild();
}

void Line::SetWidths(float start, float end) {
  ChangeShape(width_, start);
  ChangeShape(widthEnd_, end);
}

void Line::SetColors(const Color& start, const Color& end) {
  ChangeShape(colorStart_, start);
  ChangeShape(colorEnd_, end);
}

void Line::OnUpdate() {
  if (scroll != 0) SetOffset(std::fmod(offset_ + scroll * Time::delta(), 1.f));
}

void Line::Build(Mesh& mesh, const Rect&) {
  if (sprite_) {
    BuildOfSprites(mesh);
  } else {
    Shapes::AddLine(mesh, points_, {width_, colorStart_}, {widthEnd(), colorEnd_});
  }
}

// To the left edge of a band of width 2, where two parts meet; sharp corners get no long spike.
static Vec2 Across(Vec2 before, Vec2 after) {
  const Vec2 middle = before + after;
  const float length = middle.Length();  // twice the cosine of half the turn
  const Vec2 forward = length > 0.01f ? middle * (2 / length / std::max(length, 1.f)) : after;
  return {-forward.y, forward.x};
}

// A band of quads, cut at each point and wherever the sprite begins anew: it is only a part of its
// texture, so the card cannot repeat it.
void Line::BuildOfSprites(Mesh& mesh) const {
  constexpr float kMost = 5000;  // a long line of specks would take all memory
  std::vector<Vec2> path = points_;
  path.erase(std::unique(path.begin(), path.end()), path.end());
  float length = 0;
  for (size_t i = 1; i < path.size(); ++i) length += path[i - 1].DistanceTo(path[i]);
  const Vec2 size = sprite_->size;
  const float natural = size.y > 0 ? std::max(width_, widthEnd()) * size.x / size.y : 0;
  if (!(natural > 0 && length > 0 && length <= natural * kMost)) return;

  // From here on, ways are counted in sprites. A whole number of them fills the line.
  const float count = std::max(std::round(length / natural), 1.f);
  const float first = std::ceil(offset_) - offset_;
  const auto forward = [&](size_t i) {
    i = std::min(i, path.size() - 2);
    return (path[i + 1] - path[i]).Normalised();
  };
  const Rect& uv = sprite_->uv;
  float from = first;
  for (size_t i = 0; i + 1 < path.size(); ++i) {
    const float to = from + path[i].DistanceTo(path[i + 1]) / length * count;
    const Vec2 across = Across(forward(i), forward(i));
    const Vec2 acrossFrom = Across(forward(i ? i - 1 : 0), forward(i));
    const Vec2 acrossTo = Across(forward(i), forward(i + 1));
    const auto addRib = [&](float way, float sprite) {
      const float here = (way - from) / (to - from), whole = (way - first) / count;
      const Vec2 middle = Lerp(path[i], path[i + 1], here);
      // Only the sprites beside a corner bend with it.
      const auto near = [&](float apart) {
        return std::max(1 - apart / std::min(to - from, 1.f), 0.f);
      };
      const Vec2 bent =
          across + (acrossFrom - across) * near(way - from) + (acrossTo - across) * near(to - way);
      const Vec2 left = bent * (Lerp(width_, widthEnd(), whole) / 2);
      const Rgba color = Lerp(colorStart_, colorEnd_, whole);
      const float u = uv.x + (way - sprite) * uv.w;
      mesh.vertices.push_back({middle + left, color, {u, uv.y}});
      mesh.vertices.push_back({middle - left, color, {u, uv.y + uv.h}});
    };
    for (float sprite = std::floor(from); sprite < to && from < to; ++sprite) {
      const int corner = static_cast<int>(mesh.vertices.size());
      addRib(std::max(from, sprite), sprite);
      addRib(std::min(to, sprite + 1), sprite);
      mesh.AddTriangle(corner, corner + 1, corner + 2);
      mesh.AddTriangle(corner + 1, corner + 3, corner + 2);
    }
    from = to;
  }
}

bool Line::Contains(Vec2 own) const {
  for (size_t i = 0; i < points_.size(); ++i) {
    const Vec2 from = points_[i > 0 ? i - 1 : 0], along = points_[i] - from, to = own - from;
    const float length = along.Length();
    const float part =
        length > 0 ? std::clamp((to.x * along.x + to.y * along.y) / (length * length), 0.f, 1.f)
                   : 0;
    if ((to - along * part).Length() <= std::max(width_, widthEnd()) / 2) return true;
  }
  return false;
}
