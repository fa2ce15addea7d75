#pragma once
// Lets its object pop up when it appears, the later the further it lies from the upper left corner
// of the screen. The empty places of a word board arrive like that, as a wave.

#include "engine/scene/Component.h"

class Arrives : public Component {
 public:
  float sweep = 0.3f;  // seconds from the upper left corner to the lower right one

  void OnStart() override;

 private:
  Routine PopUp();
};
