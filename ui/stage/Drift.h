#pragma once
// Lets mist, birds and clouds cross the valley: its object goes from beyond one edge of the parent
// to beyond the other, again and again. The way depends on the time alone, so that the valley of
// one scene goes on where that of the last one was. Its anchor is in the middle of the parent.

#include "engine/scene/Component.h"

class Drift : public Component {
 public:
  float seconds = 60;  // for one crossing; below 0 it goes to the left
  float phase = 0;     // how much of the way it is ahead, 0 to 1
  float sway = 0;      // up and down on the way

  void OnCreated() override;
  void OnUpdate() override;

 private:
  float height_ = 0;  // that it sways about
};
