#pragma once
// The heart of the engine: game time and the order of a frame. The program calls `Frame` once for
// each picture; tests call it as often as they like, with even steps. Game code uses `Time` and the
// callbacks of its components, and `World` only to hook a service into the frame.

#include "engine/scene/Callback.h"

#include <cstdint>

struct Time {
  static float delta();      // game seconds since the last frame
  static float realDelta();  // the same, not slowed, not paused
  static double now();       // game seconds since the start
  static double realNow();   // real (unscaled) seconds since the start
  static int64_t frame();
  static float scale();
  static void SetScale(float scale);  // 0 pauses game time
  static float fixedStep();           // 0.02 unless set
  static void SetFixedStep(float seconds);
};

class World {
 public:
  // One frame of `seconds` real time: (1) input, (2) starts, (3) fixed steps, updates, routines,
  // tweens and delayed calls, late updates, (4) destruction, (5) layout and drawing, (6)
  // end-of-frame routines, then the flush of the settings.
  static void Frame(double seconds);

  // Hooks for services below game code, run in the frame at their place, in the order added.
  static Event<> input;    // 1: hand out pointer events and answers from outside
  static Event<> physics;  // in each fixed step, after the components' fixed steps
  static Event<> layout;   // 5a
  static Event<> draw;     // 5b
  static Event<> flush;    // after 6

  static void Pause(bool paused);  // the application went to the background, or came back
  static void Focus(bool focused);
  // Tells everyone, then destroys all scenes. Nothing self-made appears from here on.
  static void Quit();
  static bool quitting();

  // A fresh world in the same process, for tests: everything destroyed, time at zero, statics that
  // registered with `onReset` emptied.
  static void Reset();
  static void OnReset(void (*reset)());
};

// Static state that must not leak from one test into the next:
//   static ResetWith reset([] { Cache().clear(); });
struct ResetWith {
  explicit ResetWith(void (*reset)()) { World::OnReset(reset); }
};
