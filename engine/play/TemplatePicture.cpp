#include "engine/play/TemplatePicture.h"

#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Graphic.h"

#include <cmath>

static bool Fills(const SceneObject* object) {
  return object->anchorMin() == Vec2{0, 0} && object->anchorMax() == Vec2{1, 1};
}

static Rect Around(const Rect& a, const Rect& b) {
  const float left = std::min(a.left(), b.left()), bottom = std::min(a.bottom(), b.bottom());
  return {left, bottom, std::max(a.right(), b.right()) - left, std::max(a.top(), b.top()) - bottom};
}

// Shadows and ribbons reach beyond the object's own rectangle.
static Rect PlaceOf(SceneObject* shown) {
  Rect place = shown->worldRect();
  DrawOrder parts;
  parts.Add(shown);
  for (const auto& part : parts.items()) place = Around(place, part.graphic->object()->worldRect());
  return place;
}

static Picture Cut(const Rect& place) {
  const Vec2 upperLeft = Screen::fit().ToPixels().Apply({place.left(), place.top()});
  const Vec2 size = place.size() * Screen::fit().scale;
  return Screen::Screenshot().Crop(int(upperLeft.x), int(upperLeft.y), int(std::ceil(size.x)),
                                   int(std::ceil(size.y)));
}

bool SaveTemplatePicture(const std::string& path, const std::string& file) {
  constexpr int kSettled = 90;  // frames until whatever moves in has arrived
  SceneObject* screen = SceneObject::Make("Screen");
  screen->Stretch();
  Screen::SetBackground(Color::Hex(0x2f6f8f));  // light and dark pieces both show on it
  const Ref<SceneObject> shown = Resources::Make(path, screen);
  for (int i = 0; i < kSettled && shown; ++i) World::Frame(1.0 / 60);
  if (!shown) return false;

  Rect place = Screen::visible();
  if (!Fills(shown)) {
    shown->SetWorldPosition(place.centre());
    World::Frame(0);
    place = place.Intersection(PlaceOf(shown));
  }
  const Picture picture = Cut(place);
  return !picture.empty() && picture.SavePng(file);
}
