#pragma once
// Lets its object pop up when it appears, the later the further it lies from the upper left corner
// of the screen. The empty places of a word board arrive like that, as a wave.

#include "engine/scene/Component.h"

class Arrives : public Component {
 public:
  void OnStart() override;
  void OnDisabled() override;  // it is there, also when that was on the way

 private:
  Routine PopUp();
};
