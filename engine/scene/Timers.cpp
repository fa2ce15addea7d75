/*
 * Holds one shared list of pending calls, each tied to an owner, and runs those whose game time
 * has come. Cancelling merely clears the owner, so entries keep their place while RunDue walks
 * them by index; Tidy erases them later. ForgetDead has to come before dead owners' memory goes,
 * because Tidy still asks them whether they are alive.
 */
#include "engine/scene/Timers.h"

#include "engine/scene/World.h"

#include <algorithm>
#include <limits>
#include <string>
#include <vector>

struct Timers::Timer {
  Object* owner;  // none: over
  std::string name;
  double due;
  double interval;  // below 0: once
  Action action;

  bool Is(const Object* who, std::string_view called) const {
    return owner && owner == who && name == called;
  }
};

struct Timers::State {
  std::vector<Timer> timers;
  double earliest = std::numeric_limits<double>::infinity();  // none is due before

  void Tidy() {
    std::erase_if(timers, [](const Timer& t) { return !t.owner || !t.owner->alive(); });
  }
};

void Timers::Add(Object* owner, std::string_view name, double seconds, bool repeats,
                 Action action) {
  if (!owner->alive()) return;
  if (!name.empty()) Cancel(owner, name);
  const double due = Time::now() + std::max(seconds, 0.0);
  const double interval = repeats ? std::max(seconds, 0.0) : -1;
  state().timers.push_back({owner, std::string(name), due, interval, std::move(action)});
  // Cancelling never raises this again, so it may be too early; that costs one needless walk,
  // never a late call.
  state().earliest = std::min(state().earliest, due);
}

void Timers::Cancel(const Object* owner, std::string_view name) {
  for (Timer& timer : state().timers)
    if (timer.Is(owner, name)) timer.owner = nullptr;
}

void Timers::CancelAll(const Object* owner) {
  for (Timer& timer : state().timers)
    if (timer.owner == owner) timer.owner = nullptr;
}

bool Timers::Has(const Object* owner, std::string_view name) {
  return std::any_of(state().timers.begin(), state().timers.end(),
                     [&](const Timer& timer) { return timer.Is(owner, name); });
}

void Timers::RunDue() {
  const double now = Time::now() + kTimeSlack;
  std::vector<Timer>& timers = state().timers;
  if (now < state().earliest) return;

  // The vector may grow and move in each call; what is added now is for the next frame.
  for (size_t i = 0, count = timers.size(); i < count; ++i) {
    Object* const owner = timers[i].owner;
    if (!owner || !owner->alive() || now < timers[i].due) continue;
    // A copy, because the action may add timers and so move the vector while it runs.
    const Action action = timers[i].action;
    // Over before the call, so that Has already says no inside the action.
    if (timers[i].interval < 0) {
      timers[i].owner = nullptr;
    } else {
      // Counts from the due time, so small delays do not add up: with interval 1, due 10 becomes
      // 11; at 12.5 that has passed, so 13.5.
      timers[i].due += timers[i].interval;
      // What a long frame missed is not made up for.
      if (timers[i].due < Time::now()) timers[i].due = Time::now() + timers[i].interval;
    }
    Guard::Run(owner, [&] { action(); });
  }

  state().Tidy();
  state().earliest = std::numeric_limits<double>::infinity();
  for (const Timer& timer : timers) state().earliest = std::min(state().earliest, timer.due);
}

void Timers::ForgetDead() {
  state().Tidy();
}

void Timers::Reset() {
  state() = {};
}
