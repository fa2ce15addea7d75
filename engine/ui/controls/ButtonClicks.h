#pragma once
// Tells of each click on any button, before the button's own listeners hear of it.

#include "engine/scene/Callback.h"

class Button;

struct ButtonClicks {
  static Event<Button*>& any;
};
