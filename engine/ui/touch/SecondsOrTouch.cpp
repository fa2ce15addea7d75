#include "engine/ui/touch/SecondsOrTouch.h"

#include "engine/scene/World.h"
#include "engine/ui/touch/Input.h"

// Once the finger is lifted, so that it presses nothing which only now comes into sight.
Routine SecondsOrTouch(float seconds) {
  const double end = Time::now() + seconds;
  co_await NextFrame();  // the touch that has led here is none
  co_await While([end] { return Time::now() < end && !Input::released(); });
}
