#include "engine/ui/Trail.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Ribbon.h"

const bool Trail::described_ = [] {
  Describe<Trail, Graphic>("Trail")
      .Field("width", &Trail::width_)
      .Field("seconds", &Trail::seconds_)
      .Field("colorEnd", &Trail::colorEnd_);
  return true;
}();

void Trail::Clear() {
  places_.clear();
  Rebuild();
}

void Trail::OnLateUpdate() {
  const double now = Time::now();
  const Vec2 at = object()->worldPosition();
  if (places_.empty() || places_.back().at != at) places_.push_back({at, now});
  places_.back().time = now;
  if (places_.size() == 1) return;  // at rest
  std::erase_if(places_, [&](const Place& place) { return now - place.time > seconds_; });
  Rebuild();
}

void Trail::OnDisabled() {
  Graphic::OnDisabled();
  Clear();
}

void Trail::Build(Mesh& mesh, const Rect&) {
  const double now = Time::now();
  std::vector<RibbonPoint> points;
  for (const Place& place : places_) {
    const float age = static_cast<float>((now - place.time) / seconds_);
    const float left = std::clamp(1 - age, 0.f, 1.f);
    points.push_back({place.at, width_ * left, Lerp(colorEnd_, {}, left)});
  }
  AddRibbon(mesh, points);
}
