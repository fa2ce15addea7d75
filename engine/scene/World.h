#pragma once
// The heart of the engine: game time and the order of a frame. The program calls `Frame` once for
// each picture; tests call it as often as they like, with even steps. Game code uses `Time` and the
// callbacks of its components, and `World` only to hook a service into the frame.

#include "engine/data/Lasting.h"
#include "engine/scene/Callback.h"

#include <cstdint>
#include <tuple>
#include <utility>
#include <vector>

class Component;
class SceneObject;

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

// Sixty frames of 1/60 s add up to a second only roughly: what is due so soon is due now.
inline constexpr double kTimeSlack = 1e-6;

class World {
 public:
  // One frame of `seconds` real time: (1) input, scene changes, (2) starts, (3) fixed steps,
  // updates, routines, tweens and delayed calls, late updates, starts of what was made meanwhile
  // (so that nothing is drawn before its start), (4) destruction, (5) layout and drawing, (6)
  // end-of-frame routines, then the flush of the settings.
  static void Frame(double seconds);

  // Hooks for services below game code, run in the frame at their place, in the order added.
  static Event<> input;    // 1: hand out pointer events and answers from outside
  static Event<> physics;  // in each fixed step, after the components' fixed steps
  static Event<> tweens;   // 3: after the routines, before delayed calls and late updates
  // Between the parts of a frame that is too long for one picture, as when a scene comes to life.
  // A program that runs in real time waits here for the next picture; time stands still meanwhile.
  static Event<> rest;
  static Event<> layout;  // 5a: again in the same frame when OnResized changed places
  static Event<> draw;    // 5b
  static Event<> flush;   // after 6, and at pause and quit

  static void Pause(bool paused);  // the application went to the background, or came back
  static void Focus(bool focused);
  // Tells everyone, then destroys all scenes. Nothing self-made appears from here on.
  static void Quit();
  static bool quitting();
  static bool away();  // in the background, or quitting: after the last frame, and all touches

  // A fresh world in the same process, for tests: everything destroyed, time at zero, no listener
  // left on these hooks and on the events of Scenes, then each function given to OnReset called.
  // Not from inside a frame.
  static void Reset();
  static void OnReset(Action reset);

 private:
  friend struct Time;
  friend class Component;
  friend class SceneObject;
  friend class Scenes;
  struct CallList;
  struct State;
  static inline Lasting<State> state;

  static void Enlist(Component* component);  // just enabled: for its start, or for its updates
  static void StartAll();
  static void Start(Component* component);
  static void FixedSteps();
  static void Layout();
  static bool Resize();
  static void TellEveryone(auto tell);

  // Destroyed objects wait for their last callbacks, then for the end of the frame.
  struct Grave;
  static void Bury(SceneObject* object);
  static void Bury(Component* component);
  static void BuryNow(SceneObject* object);  // callbacks at once
  static void LastCallbacks();
  static void LastCallbacks(const std::vector<Grave>& graves);
  static void FreeMemory();  // never while code of any component may be running
};

// A static variable that begins anew with each world, so that no test leaves it to the next. What
// another file needs before `main` is a static inside a function instead.
//   static int& lives = PerWorld(3);
template <class... First>
class PerWorld {
 public:
  explicit PerWorld(First... first) : first_(std::move(first)...) {}

  template <class T>
  operator T&() const {
    const auto begin = [first = first_] { return std::make_from_tuple<T>(first); };
    T* const value = new T(begin());
    World::OnReset([=] { *value = begin(); });
    return *value;
  }

 private:
  std::tuple<First...> first_;
};

// What else must not leak from one test into the next:
//   static const ResetWith reset([] { AllTemplates().clear(); });
struct ResetWith {
  explicit ResetWith(void (*reset)()) { World::OnReset(reset); }
};
