#pragma once
// An eye on the object's rectangle, as if that filled the screen: it maps places both ways and
// takes snapshots. One on an object that fills the screen maps every place to itself, so two that
// see the same map to the same point. What the player sees does not depend on cameras.

#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"

class Camera : public Component {
 public:
  Vec2 ToScreen(Vec2 world) const;
  Vec2 ToWorld(Vec2 screen) const;

  // What the object with everything below it looks like from here, on nothing. None without a
  // Renderer.
  TextureRef Snapshot(SceneObject* object, int width, int height) const;
};
