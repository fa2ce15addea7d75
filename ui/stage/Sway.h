#pragma once
// Lets its object swing slowly about its place: a boat at anchor, a cloud, light on the water. Like
// Drift it depends on the time alone.

#include "engine/scene/Component.h"

class Sway : public Component {
 public:
  float seconds = 8;  // there and back
  float phase = 0;    // how much of the way it is ahead, 0 to 1
  Vec2 place;         // from its anchor
  Vec2 reach;         // to each side; up and down it goes twice as fast
  float turn = 0;     // degrees to each side

  void OnCreated() override { OnUpdate(); }
  void OnUpdate() override;
};
