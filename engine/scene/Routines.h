#pragma once
// Runs the routines of all components: goes on with each when what it waits for has come. Game code
// starts and stops them through its component.

#include "engine/data/Lasting.h"
#include "engine/scene/Routine.h"

class Routines {
 public:
  enum class Moment { kFrame, kFixedStep, kEndOfFrame };

  static RoutineHandle Start(Component* owner, Routine routine);
  static void StopAll(Component* owner);
  static void Stop(RunningRoutine& routine);

  // ---- called by World ----
  static void Continue(Moment moment);
  static void Reset();

 private:
  struct State;
  static inline Lasting<State> state;
  static bool IsDue(RunningRoutine& routine, Moment moment);
  static void Step(RunningRoutine& routine);
  static void End(RunningRoutine& routine);
};
