#pragma once
// Sparks on the letters of a found word, one letter a frame. The LineDrawer plays it.

#include "engine/scene/Component.h"

#include <vector>

class LineDrawerParticles : public Component {
 public:
  void Play(std::vector<Vec2> positions);  // on the screen

 private:
  Routine PlayInSequence(std::vector<Vec2> positions);
};
