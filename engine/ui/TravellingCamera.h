#pragma once
// Shows, in its object's rectangle, a part of a scenery that is larger than the screen. There is
// only one space, so it is the scenery that moves: keep places in the scenery's own coordinates.

#include "engine/scene/Component.h"

class TravellingCamera : public Component {
 public:
  Ref<SceneObject> scenery;  // a child of the camera's object; a wider screen shows more of it

  Vec2 place() const { return place_; }
  void LookAt(Vec2 place);  // of the scenery; it comes to the middle

  void OnStart() override { LookAt(place_); }
  void OnResized() override { LookAt(place_); }

 private:
  Vec2 place_;
};
