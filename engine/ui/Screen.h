#pragma once
// The picture the player sees: the root objects of all scenes fill it, and each frame it is drawn
// from the tree, or shown again as it was when nothing changed. Pointers ask here what they hit,
// layouts and safe areas where the edges are. All lengths are design units.

#include "engine/data/Geometry.h"
#include "engine/draw/Picture.h"
#include "engine/draw/ScreenFit.h"
#include "engine/scene/Callback.h"

#include <vector>

class Graphic;
class SceneObject;

class Screen {
 public:
  // Takes its places in the frame (World::layout and World::draw). The program calls it once a
  // Renderer is open, tests after World::Reset; what lays out children hooks itself in afterwards.
  static void Start();

  // Without a Renderer: the design space, 1080 x 1920.
  static const ScreenFit& fit();
  static Rect visible() { return fit().visible; }
  static Rect safe() { return fit().safe; }  // clear of notches and system bars

  // The window changed its shape or its safe area; root objects fill it already. Comes before rows
  // and grids are laid out.
  static Event<>& resized;

  // Every touchable graphic under a point, the one in front first, as masks, canvases and fade
  // groups let it through. Ask FadeGroup::TakesInput whether a button there may answer.
  static std::vector<Graphic*> HitAll(Vec2 point);
  static Graphic* Hit(Vec2 point);  // the one in front, or none
  // Whether the player had that one before him when he did what the next input tells. That comes a
  // frame late, and on a slow phone a new picture is long in coming. Always so out of real time.
  static bool HadShown(Vec2 point);

  // What is on the screen now.
  static Picture Screenshot();
  static void SetBackground(const Color& color);
};
