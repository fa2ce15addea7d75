#pragma once
// Calls that come later, once or again and again, in game time. Components offer them as After and
// Every; scene objects use them to destroy themselves after a while. No other owners: a timer
// relies on memory that outlives its owner's end until the end of the frame.

#include "engine/data/Lasting.h"
#include "engine/scene/Callback.h"

#include <string_view>

class Timers {
 public:
  // A timer of the same owner and name is replaced, unless the name is empty.
  static void Add(Object* owner, std::string_view name, double seconds, bool repeats,
                  Action action);
  static void Cancel(const Object* owner, std::string_view name);
  static void CancelAll(const Object* owner);
  static bool Has(const Object* owner, std::string_view name);

  // ---- called by World ----
  static void RunDue();
  static void ForgetDead();  // before the memory of their owners goes
  static void Reset();

 private:
  struct Timer;
  struct State;
  static inline Lasting<State> state;
};
