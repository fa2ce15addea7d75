/*
 * Builds one template under a fresh root object, runs the world undrawn until things have settled,
 * then takes a screenshot and cuts the template out of it. SaveTemplatePicture holds the order
 * together: start the game, make the template, settle, centre it, hide the other roots, draw, crop
 * and save. Frames go undrawn while the handlers of World::draw, which the whole game shares, are
 * swapped out, so they must be back before the one frame that is photographed.
 */
#include "engine/play/TemplatePicture.h"

#include "engine/scene/Resources.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawOrder.h"
#include "engine/ui/Screen.h"
#include "engine/ui/graphics/Graphic.h"

#include <cmath>
#include <utility>

static bool Fills(const SceneObject* object) {
  return object->anchorMin() == Vec2{0, 0} && object->anchorMax() == Vec2{1, 1};
}

// The smallest rectangle that holds both: one from 0 to 10 and one from 5 to 15 give left 0 and
// width 15.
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

// The game goes on behind the template, unseen.
static void HideAllBut(const SceneObject* screen) {
  // Only the canvas is switched off; the objects stay active and their components go on working.
  for (const Scene* scene : Scenes::all()) {
    for (SceneObject* root : scene->roots())
      if (root != screen) root->GetOrAdd<Canvas>()->SetVisible(false);
  }
}

// One picture costs as much as hundreds of frames.
static void PassUndrawn(int frames) {
  Event<> draw;
  std::swap(draw, World::draw);
  for (int i = 0; i < frames; ++i) World::Frame(1.0 / 60);
  std::swap(draw, World::draw);
}

static void RemoveBehaviour(SceneObject* root) {
  // This runs while the screen is still inactive, and one more frame passes before the caller
  // activates it.
  for (Component* component : root->GetAllBelow<Component>(true))
    if (!dynamic_cast<Seen*>(component)) SceneObject::Destroy(component);
}

bool SaveTemplatePicture(const std::string& path, const std::string& file, TemplateState state) {
  constexpr int kStarted = 120;  // frames until a game stands in its first scene
  constexpr int kSettled = 90;   // and until whatever moves in has arrived
  PassUndrawn(kStarted);
  SceneObject* screen = SceneObject::Make("Screen");
  screen->Stretch();
  screen->Survive();
  screen->SetActive(state == TemplateState::kAlive);
  Screen::SetBackground(Color::Hex(0x2f6f8f));  // light and dark pieces both show on it
  const Ref<SceneObject> shown = Resources::Make(path, screen);
  if (shown && state == TemplateState::kAsWritten) {
    RemoveBehaviour(shown);
    PassUndrawn(1);
    screen->SetActive(true);
    shown->SetActive(true);
  }
  PassUndrawn(kSettled);
  // The Ref is empty once the template has destroyed itself, which can happen in any frame, so it
  // is tested again after the last one.
  if (!shown || !shown->active()) return false;

  Rect place = Screen::visible();
  if (!Fills(shown)) shown->SetWorldPosition(place.centre());
  HideAllBut(screen);
  World::Frame(0);
  if (!shown) return false;
  if (!Fills(shown)) place = place.Intersection(PlaceOf(shown));
  const Picture picture = Cut(place);
  return !picture.empty() && picture.SavePng(file);
}
