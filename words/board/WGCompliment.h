#pragma once
// The word of praise that pops up over the board after good play.

#include "engine/scene/Component.h"

class WGCompliment : public Component {
 public:
  void ShowRandom();  // unless one is still showing
  bool IsAvailable2Show() const { return IsEnabled && !showing_; }

  Ref<Label> displayText;  // on an object of its own, hidden at first
  bool IsEnabled = true;

 private:
  bool showing_ = false;
};
